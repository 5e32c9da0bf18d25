/*
 * Follows trash from the ground into the collector's hands and on into a truck, and checks the
 * pile and the counter that display it. TryPickup moves an item into the inventory, and
 * TryUnloadOne passes one on to the load zone, the game's list of loaded trash and the avatar's
 * XP. Collecting supplies the objects that the first three tests share, while the counter is
 * tested alone.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/delivery/garbage/AvatarController.h"
#include "game/delivery/garbage/CarryCounterUI.h"
#include "game/delivery/garbage/CarryVisualStack.h"
#include "tests/game/delivery/garbage/TrashItems.h"

using namespace engine;

namespace {

/// A collector with room for six items beside a truck.
struct Collecting {
    GarbageGameController* game = SceneObject::Create("Game")->Add<GarbageGameController>();
    CarryInventory* inventory = SceneObject::Create("Inventory")->Add<CarryInventory>();
    CarryVisualStack* pile = SceneObject::Create("Pile")->Add<CarryVisualStack>();
    TruckLoadZone* truck = AddLoadZone({10, 0, 0}, 20);

    Collecting() {
        // Set here so that the tests do not depend on the default capacity or on an avatar's
        // strength.
        inventory->maxCapacity = 6;
        inventory->visualStack = pile;
    }
};

}  // namespace

TEST(Carrying, TakesWhatFitsAndUnloadsFindsFirst) {
    Collecting world;
    world.inventory->maxCapacity = 3;
    auto* avatar = SceneObject::Create("Avatar")->Add<AvatarController>();
    auto* a = AddTrash("A", {0, 0, 5});
    auto* find = AddTrash("P", {1, 0, 5}, "watch");
    auto* b = AddTrash("B", {2, 0, 5});
    auto* late = AddTrash("Late", {3, 0, 5});
    for (auto* trash : {a, find, b}) EXPECT_TRUE(world.inventory->TryPickup(trash));
    EXPECT_FALSE(world.inventory->TryPickup(late));
    EXPECT_FALSE(late->IsPicked());
    // The find leaves first although it was picked up second; the plain items follow with the
    // latest one first, so b goes before a.
    for (auto* trash : {find, b, a}) {
        EXPECT_TRUE(world.inventory->TryUnloadOne());
        // The item may stay visible for a moment after a successful unload, so it is checked half
        // a second later.
        RunFor(0.5);
        EXPECT_FALSE(trash->Host()->IsActive()) << trash->ObjectName();
    }
    EXPECT_FALSE(world.inventory->TryUnloadOne());
    EXPECT_EQ(world.truck->currentLoad, 3);
    EXPECT_EQ(world.game->LoadedTrashCount(), 3);
    // The three items bring 250 XP in all: 100 + 115 for two levels, and 35 left over.
    EXPECT_EQ(avatar->CurrentAvatarLevel(), 3);  // lifted to 2 by the first one
    EXPECT_EQ(avatar->CurrentLevelXp(), 35);
}

TEST(Carrying, RefusedItemStaysInHand) {
    Collecting world;
    world.truck->maxLoadCapacity = 2;
    auto* trash = AddTrash("A", {0, 0, 5});
    world.inventory->TryPickup(trash);
    // The game already counts this item as loaded, so the unload is refused although the truck has
    // room for two. A refusal must leave both the load and the hand as they were.
    world.game->RegisterTrashLoadedToTruck(trash);
    EXPECT_FALSE(world.inventory->TryUnloadOne());
    EXPECT_EQ(world.truck->currentLoad, 0);
    EXPECT_EQ(world.inventory->Count(), 1);
}

TEST(Carrying, PileStandsInRowsBeforeTheEyesAndGoesHome) {
    Collecting world;
    world.pile->carriedItemsScaleMultiplier = 0.4f;
    std::vector<TrashPickup*> items;
    for (int i = 0; i < 4; ++i) {
        items.push_back(AddTrash("Box" + std::to_string(i), {float(i), 0, 5}));
        items.back()->Host()->Add<MeshRenderer>()->mesh = Mesh::Box();
        world.inventory->TryPickup(items.back());
    }
    EXPECT_EQ(items[0]->Host()->layer, Layers::Number("CarryVisual"));
    RunFor(1);
    // Three items make a row, 0.32 apart around the middle. The fourth begins a new row 0.22
    // higher and, being alone there, is centred at 0.
    const float places[] = {-0.32f, 0, 0.32f, 0};
    for (int i = 0; i < 4; ++i) {
        const Vector3 place = items[size_t(i)]->Host()->LocalPosition();
        EXPECT_NEAR(place.x, places[i], 0.001f);
        EXPECT_NEAR(place.y, i < 3 ? -0.65f : -0.43f, 0.001f);
    }
    world.inventory->ReturnAllCarriedItemsToOriginalPositions();
    // Going home undoes everything the pile changed: parent offset, the 0.4 scale, the layer and
    // the picked state.
    EXPECT_EQ(items[2]->Position(), Vector3(2, 0, 5));
    EXPECT_EQ(items[2]->Host()->WorldScale(), Vector3::One);
    EXPECT_EQ(items[2]->Host()->layer, 0);
    EXPECT_FALSE(items[2]->IsPicked());
}

TEST(Carrying, CounterFillsTowardItsShare) {
    auto* counter = SceneObject::Create("Counter")->Add<CarryCounterUI>();
    counter->counterValueText = SceneObject::Create("Value")->Add<UiText>();
    counter->counterMaxText = SceneObject::Create("Max")->Add<UiText>();
    UiImage* bar = SceneObject::Create("Bar")->Add<UiImage>();
    counter->counterFillImage = bar;
    bar->fill = 0;
    counter->SetValue(3, 4);
    // One frame must move the bar without reaching its goal of 3 / 4 = 0.75.
    RunFrames(1);
    EXPECT_GT(bar->fill, 0);
    EXPECT_LT(bar->fill, 0.7f);
    RunFor(5);
    EXPECT_NEAR(bar->fill, 0.75f, 0.0001f);
    // The counter switches itself off once the bar has arrived, yet AddValue still has to work
    // from that state.
    EXPECT_FALSE(counter->IsEnabled());
    // The value is held between 0 and the maximum: 3 - 5 gives 0, and 0 + 9 gives 4.
    counter->AddValue(-5);
    EXPECT_EQ(counter->counterValueText->Text(), "0");
    counter->AddValue(9);
    EXPECT_EQ(counter->counterValueText->Text(), "4");
}
