/*
 * Checks what a copied object takes from its original. DESCRIBE lists the fields the engine knows
 * of a type; copying follows these and turns references to the original's own parts into
 * references to the copied ones, while references to outside objects stay. The later tests copy
 * hidden objects and templates, whose components must not run before the copy is shown.
 */
#include <gmock/gmock.h>

#include "engine/scene/SceneEvent.h"
#include "engine/storage/Resources.h"
#include "tests/engine/scene/Teller.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Offer {
    SceneEvent<> chosen;
};
DESCRIBE(Offer) {
    FIELD(chosen);
}

struct Price {
    int coins = 0;
    Ref<SceneObject> shelf;
};
DESCRIBE(Price) {
    FIELDS(coins, shelf);
}

struct Shop : Component {
    Ref<SceneObject> door, street;
    SceneEvent<int> bought;
    std::vector<Offer> offers;
    // Described like the rest, so a copy gets a record of its own, not a second pointer to the
    // same one.
    std::shared_ptr<Price> price;
    std::string carried, forgotten = "fresh";
};
DESCRIBE(Shop, engine::Component) {
    FIELDS(door, street, bought, offers, price);
    // The neighbour, forgotten, is left out of the description, so a copy begins with its default,
    // "fresh".
    FIELD(carried).Copied();
}

}  // namespace

TEST(Copy, RefersToItsOwnPartsAndDropsHandlersOfCode) {
    SceneObject* street = SceneObject::Create("Street");
    auto* shop = SceneObject::Create("Shop")->Add<Shop>();
    SceneObject* door = SceneObject::Create("Door", shop->Host());
    Teller* till = MakeTeller("Till", shop->Host());
    shop->door = door;
    shop->street = street;
    // A wired handler names its target and method as data, so it is copied and aimed at the copied
    // till. Handlers added by Subscribe are code and stay with the original.
    shop->bought.wired.push_back({till, "Call", {}, false});
    shop->offers.resize(1);
    shop->price = std::make_shared<Price>(Price{5, door});
    shop->carried = shop->forgotten = "run state";
    int heard = 0;
    shop->bought.Subscribe([&](int) { ++heard; });
    shop->offers[0].chosen.Subscribe([&] { ++heard; });
    Told();

    Shop* copy = Copy(shop);
    EXPECT_EQ(copy->Host()->name, "Shop(Clone)");
    // Children keep their order: the door was made first and is child 0, the till child 1.
    EXPECT_EQ(copy->door, copy->Host()->Child(0));
    EXPECT_EQ(copy->street, street);
    EXPECT_EQ(copy->price->shelf, copy->door);
    EXPECT_EQ(shop->price->shelf, door) << "the original keeps its own record";
    EXPECT_EQ(copy->carried, "run state");
    EXPECT_EQ(copy->forgotten, "fresh");

    Told();
    // Both tills have the same name; renaming this one makes the story show which of them was
    // called.
    copy->Host()->Child(1)->name = "Copied till";
    copy->bought.Raise(3);
    copy->offers[0].chosen.Raise();
    EXPECT_THAT(Told(), ElementsAre("Copied till.call"));
    EXPECT_EQ(heard, 0);
}

TEST(Copy, AHiddenOneIsSetUpBeforeItsCreation) {
    Teller* original = MakeTeller("A");
    original->Host()->SetActive(false);
    Told();
    Teller* copy = Copy(original);
    // The copy is hidden like its original, so it is not created until it is shown, and then under
    // its final name.
    EXPECT_TRUE(Told().empty());
    copy->Host()->SetActive(true);
    EXPECT_THAT(Told(), ElementsAre("A(Clone).create", "A(Clone).enable"));
}

TEST(Copy, ATemplateIsSearchedWithoutItsHiddenChildrenAndNeverFoundOrCalled) {
    Resources::Provide("Cars/Truck.json", R"({"template": "Truck", "objects": [
        {"name": "Truck", "active": false, "at": [0, 1, 0], "children": [
            {"name": "Body", "components": [{"type": "Teller"}]},
            {"name": "Spare", "active": false, "components": [{"type": "Teller"}]}]}]})");
    auto* truck = Resources::Find<SceneObject>("Cars/Truck");
    ASSERT_TRUE(truck);
    // The truck is hidden, but it is the object asked, so only the hidden Spare is left out.
    EXPECT_EQ(truck->AllBelow<Teller>().size(), 1u);
    EXPECT_EQ(truck->AllBelow<Teller>(Inactive::Include).size(), 2u);
    // Showing a template wakes nothing in it and does not put it into the scene: no callback
    // comes, and no search finds it.
    truck->SetActive(true);
    RunFrames(1);
    EXPECT_TRUE(Told().empty());
    EXPECT_EQ(FindFirst<Teller>(Inactive::Include), nullptr);

    SceneObject* parent = SceneObject::Create("Parent");
    parent->SetPosition({10, 0, 0});
    // The template's place is kept relative to the parent: (10, 0, 0) + (0, 1, 0). With
    // Keep::World it is kept in the world instead, and CopyAt takes a world place of its own.
    EXPECT_EQ(Copy(truck, parent)->Position(), Vector3(10, 1, 0));
    EXPECT_EQ(Copy(truck, parent, Keep::World)->Position(), Vector3(0, 1, 0));
    EXPECT_EQ(CopyAt(truck, {3, 0, 0}, {}, parent)->Position(), Vector3(3, 0, 0));
    // Three copies with one Teller each: the one in Spare stays hidden, and the template's own do
    // not count.
    EXPECT_EQ(FindAll<Teller>().size(), 3u);
}
