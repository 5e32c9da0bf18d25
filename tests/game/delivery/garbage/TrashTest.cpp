/*
 * Checks the garbage game from the tap on the screen to what is stored between sessions. Taps sets
 * up a collector with a camera, an inventory and the tap controller; a tap in the middle of the
 * screen then picks up trash or unloads into a truck, depending on what lies ahead. The other
 * tests work directly on the truck's load, on the saved "TrashCleaned_" marks, on the counter sign
 * and on the barrier. Those marks go by trash id, so several objects with the same id share one.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/render/Camera.h"
#include "engine/render/Text3D.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/garbage/BarrierTrigger.h"
#include "game/delivery/garbage/FloatingJoystickInput.h"
#include "game/delivery/garbage/TapInteractionController.h"
#include "game/delivery/garbage/UpdateTrashCounterAtStart.h"
#include "tests/game/delivery/garbage/TrashItems.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// A collector at the origin that looks along z; taps in the middle of the screen meet what lies there.
struct Taps {
    Screen screen{{1000, 1000}};
    GarbageGameController* game = SceneObject::Create("Game")->Add<GarbageGameController>();
    CarryInventory* inventory = SceneObject::Create("Inventory")->Add<CarryInventory>();
    TapInteractionController* taps = nullptr;

    Taps() {
        SceneObject* collector = SceneObject::Create("Collector");
        taps = collector->Add<TapInteractionController>();
        taps->input = collector->Add<FloatingJoystickInput>();
        taps->collectionCamera = collector->Add<Camera>();
        taps->collectorRoot = collector;
        taps->inventory = inventory;
        inventory->maxCapacity = 3;
    }
    void Tap() const {
        // Finger down and up at one point makes a tap and not a drag; the frame after it lets the
        // game respond.
        Finger().At(500, 500).Down().Up();
        RunFrames(1);
    }
};

bool IsTinted(const Renderer* renderer) {
    return renderer->Materials().front()->HasKeyword("USE_TINT");
}

}  // namespace

TEST(TrashTaps, ReachEndsAtTheNearestPoint) {
    Taps world;
    // Reach is measured to the box's surface, not its centre. The box is 1 m deep, so at 4.51 its
    // face is 4.01 m away and out of reach, at 4.5 exactly 4 m and within it.
    auto* trash = AddTrash("A", {0, 0, 4.51f});
    world.Tap();
    EXPECT_FALSE(trash->IsPicked());
    trash->Host()->SetPosition({0, 0, 4.5f});
    world.Tap();
    EXPECT_TRUE(trash->IsPicked());
    trash->Host()->SetActive(false);  // out of the way: there is no pile to hold it

    // The truck can be reached from twice as far: 8.51 - 0.5 = 8.01 m is too much, 8 m is enough.
    auto* truck = AddLoadZone({0, 0, 8.51f}, 20);
    world.Tap();
    EXPECT_EQ(truck->currentLoad, 0);
    truck->Host()->SetPosition({0, 0, 8.5f});
    world.Tap();
    EXPECT_EQ(truck->currentLoad, 1);
}

TEST(TrashTaps, FullTruckSendsTheRestHome) {
    Taps world;
    auto* truck = AddLoadZone({0, 0, 6}, 1);
    auto* first = AddTrash("First", {30, 0, 0});
    auto* second = AddTrash("Second", {32, 0, 0});
    // Picked up by direct call, so the 30 m don't matter. Of the two pieces carried, the truck has
    // room for one; the second goes in, and the first is put back as not picked.
    world.inventory->TryPickup(first);
    world.inventory->TryPickup(second);
    world.Tap();
    EXPECT_TRUE(truck->IsFull());
    EXPECT_TRUE(world.inventory->IsEmpty());
    EXPECT_FALSE(first->IsPicked());
    // 2.5 m away and with empty hands, this piece would be within reach; the full truck alone
    // keeps it from being picked up.
    auto* near = AddTrash("Near", {0, 0, 3});
    world.Tap();
    EXPECT_FALSE(near->IsPicked());
}

TEST(TrashTaps, HighlightsWhatCanBeUsedNow) {
    // The shader must be provided before Shader::Find asks for it below.
    Resources::Provide("Shaders/Tinted.json",
                       R"({"asset": "Shader", "name": "Tinted", "properties": { "_TintColor": [1, 1, 1, 1] }})");
    Taps world;
    const auto dress = [](SceneObject* object) {
        auto* renderer = object->Add<MeshRenderer>();
        renderer->SetMaterial(Make<Material>(Shader::Find("Tinted")));
        return renderer;
    };
    auto* trash = AddTrash("A", {0, 0, 3});
    auto* trashSkin = dress(trash->Host());
    trash->highlightRenderers = {trashSkin};
    // Its nearest point is about 3.5 m away, well within the 8 m for trucks. It stays dark because
    // there is nothing to unload yet.
    auto* truck = AddLoadZone({3, 0, 3}, 20);
    auto* truckSkin = dress(truck->Host());
    truck->highlightRenderers = {truckSkin};
    RunFor(0.5);
    EXPECT_TRUE(IsTinted(trashSkin));
    EXPECT_FALSE(IsTinted(truckSkin));
    // One piece now fills the hands, so the highlight changes sides: no more trash can be taken,
    // but the truck can be used.
    world.inventory->maxCapacity = 1;
    world.inventory->TryPickup(AddTrash("B", {20, 0, 0}));
    RunFor(0.5);
    EXPECT_FALSE(IsTinted(trashSkin));
    EXPECT_TRUE(IsTinted(truckSkin));
    world.taps->SetEnabled(false);
    // No frame has run since: switching the controller off clears the highlight at once.
    EXPECT_FALSE(IsTinted(truckSkin));
}

TEST(TruckLoad, NeverExceedsTheCapacity) {
    auto* truck = AddLoadZone({}, 20);
    truck->SetCurrentLoad(18);
    // A negative amount is accepted but changes nothing: the load is still 18 below. Three more
    // would make 21 of 20, and they are refused as a whole instead of filling up the last two
    // places.
    EXPECT_TRUE(truck->TryAddTrash(-2));
    EXPECT_FALSE(truck->TryAddTrash(3));
    EXPECT_EQ(truck->currentLoad, 18);
    // The capacity can't fall below 1, and the load of 18 is cut down to it. Raising the capacity
    // again doesn't bring the lost load back.
    truck->SetTruckCapacity(0);
    EXPECT_EQ(truck->maxLoadCapacity, 1);
    truck->SetTruckCapacity(20);
    EXPECT_EQ(truck->currentLoad, 1);
}

TEST(Trash, DeliveredStaysAwayAndIsCountedByNoStop) {
    SettingsStore::SetInt("TrashCleaned_Gone", 1);
    AddTrash("Here", {0, 0, 5});
    EXPECT_FALSE(AddTrash("Gone", {0, 0, 6})->Host()->IsActive());
    // At 21 m from the sign this piece is too far to be counted, and the delivered one is
    // inactive, so "Here" alone makes the "1".
    AddTrash("Far", {0, 0, 21});
    SceneObject* sign = SceneObject::Create("Sign");
    auto* text = SceneObject::Create("Text", SceneObject::Create("Frame", sign))->Add<Text3D>();
    auto* counter = text->Host()->Add<UpdateTrashCounterAtStart>();
    counter->textMesh = text;
    counter->centerTransform = sign;
    RunFrames(1);
    EXPECT_EQ(text->text, "1");
    counter->DecTrashCounter();
    // At zero the whole sign disappears, not just the text on it.
    EXPECT_FALSE(sign->IsActive());
}

TEST(Trash, LiesThereAgainInTheNextPassOverTheLevels) {
    SettingsStore::SetInt("TrashCleaned_Can", 1);
    SceneObject::Create("Delivery")->Add<TrainGameManager>();
    auto* levels = SceneObject::Create("Levels")->Add<LevelSelectController>();
    EXPECT_FALSE(AddTrash("Can", {})->Host()->IsActive());
    // The stored 1 stands for the first pass. With one loop completed it no longer hides the
    // trash, until it is marked again in this pass.
    levels->SetTotalLoopCount(1);
    TrashPickup* trash = AddTrash("Can", {});
    EXPECT_TRUE(trash->Host()->IsActive());
    trash->MarkSavedAsCleaned();
    EXPECT_FALSE(AddTrash("Can", {})->Host()->IsActive());
}

// A generated id differs from what the level holds, so a mark saved under it could not be relied
// on to find the same piece again.
TEST(Trash, IdMadeOnTheSpotIsNotStored) {
    auto* trash = AddTrash("", {});
    trash->MarkSavedAsCleaned();
    EXPECT_TRUE(Journal::Has("TrashPickup has empty TrashId, generating runtime fallback: "));
    EXPECT_FALSE(trash->trashId.empty());
    EXPECT_FALSE(SettingsStore::Has("TrashCleaned_" + trash->trashId));
}

TEST(Barrier, OpensUntilTheLastOneHasLeft) {
    SceneObject* gate = Thing("Gate").Box(4, 4, 4).Trigger().Place();
    auto* barrier = gate->Add<BarrierTrigger>();
    barrier->barrierObject = SceneObject::Create("Arm", gate);
    barrier->triggerLayers = Layers::Mask({"Car"});
    const auto addCar = [] {
        return Thing("Car").At(50, 0, 0).Layer(Layers::Number("Car")).Box(1, 1, 1).Kinematic().Place();
    };
    SceneObject *one = addCar(), *other = addCar();
    // Angle in degrees between the arm and its closed position, whichever axis it turns about.
    const auto tilt = [&] { return AngleBetween(barrier->barrierObject->LocalRotation(), Quaternion::Identity); };
    // Both cars now stand inside the 4 m box, at z = 0 and z = 1. The arm has to stay up after the
    // first leaves and come down when the second does.
    one->SetPosition({});
    other->SetPosition({0, 0, 1});
    RunFor(1);
    EXPECT_NEAR(tilt(), 90, 0.1f);
    one->SetPosition({50, 0, 0});
    RunFor(1);
    EXPECT_NEAR(tilt(), 90, 0.1f);
    other->SetPosition({50, 0, 0});
    RunFor(1);
    EXPECT_NEAR(tilt(), 0, 0.1f);
}
