/*
 * Checks how the rider's rig is handed from one selected character to the next. Selecting an entry
 * starts a load that takes some frames; the loader then puts the character's parts on the rig,
 * moves shared things into the new hand and announces the result. The tests provide characters as
 * JSON resources, select them by index, run a few frames and read the names below the rig. Between
 * the choice and the announcement the catalogue reports that nobody is loaded.
 */
#include "game/characters/roster/CharacterLoader.h"

#include <gtest/gtest.h>

#include "engine/storage/Resources.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "tests/support/Boards.h"
#include "tests/support/Frames.h"

using namespace engine;
using Game::Character::CharacterLoader;
using Game::Character::CharacterManager;

namespace {

/// A rider whose rig has a backpack in its hand, which all characters share, and a hat, of which each has its own.
struct Rider {
    SceneObject* rider = SceneObject::Create("Rider");
    SceneObject* rig = SceneObject::Create("Rig", rider);
    SceneObject* hand = SceneObject::Create("Hand", rig);
    SceneObject* backpack = SceneObject::Create("Backpack", hand);
    SceneObject* hat = SceneObject::Create("Hat", hand);
    RagdollController* controller = rider->Add<RagdollController>();
    CharacterManager* catalogue;
    std::string loaded;

    // The object must stay where it was made, since the subscription below holds its address.
    explicit Rider(const std::vector<std::string>& names) {
        SceneObject::Create("Skeleton CFXM", rig);
        // The places in the hand and the scale of 2 are unusual on purpose, so the tests can tell
        // a value carried over from a default.
        backpack->SetLocalPosition({0, 0, -1});
        hat->SetLocalPosition({0, 1, 0});
        rig->SetLocalPosition({0, 2, 0});
        rig->SetLocalScale({2, 2, 2});
        catalogue = Placed<CharacterManager>(SceneObject::Create("Characters"), [&](CharacterManager& manager) {
            for (const std::string& name : names) {
                CharacterManager::CharaterParameters entry;
                entry.name = entry.prefsName = name;
                manager.characters.push_back(entry);
            }
        });
        // Subscribed before the loader exists, so the first character is noted as well.
        CharacterManager::CharacterLoadedEvent.Subscribe(
            [this](Game::Character::CharacterContaigner* container) { loaded += container->ObjectName() + " "; });
        controller->useCharacterManager = true;
        Placed<CharacterLoader>(SceneObject::Create("Loader"), [&](CharacterLoader& loader) {
            loader.animationContaigner = rig;
            loader.ragdollController = controller;
            // The hat serves as a pattern: the character's own hat takes over its parent and
            // place. The backpack itself is kept and moved from hand to hand.
            loader.transformReparentHelper = {hat};
            loader.transformReparentObjectHelper = {backpack};
        });
    }

    // The index counts in the catalogue's order and is not checked, so it must be below the number
    // of characters.
    void Select(int index) const { catalogue->SelectCharacter(catalogue->Characters()[index]); }
    std::string OnRig() const {
        std::string names;
        for (const SceneObject* part : rig->Children()) names += part->name + ", ";
        return names;
    }
};

/// One with a hand or without.
void ProvideCharacter(const std::string& name, const std::string& hand) {
    // The look is placed at 5, 5, 5 so that a test can see it being moved onto the rig. Its hand
    // bears the given name, while the second pose has a "Hand" in any case. A name other than
    // "Hand" therefore leaves the shared things without a place.
    Resources::Provide("Characters/" + name + ".json", R"({"template": ")" + name + R"(", "objects": [{"name": ")" +
                                                           name + R"(", "id": "root", "components": [
        {"type": "CharacterContaigner", "character": "#look", "characterTpos": "#tpos",
         "ragdollObject": "#ragdoll", "ragdollMainRigid": "#pelvis"}], "children": [
        {"name": "ragdoll", "children": [{"name": "pelvis", "components": [{"type": "Body"}]}]},
        {"name": "look", "at": [5, 5, 5], "children": [{"name": ")" +
                                                           name + R"( hips"}, {"name": ")" + hand +
                                                           R"("}, {"name": "Hat"}]},
        {"name": "tpos", "children": [{"name": "Hand"}]}]}]})");
}

}  // namespace

TEST(CharacterLoader, EachCharacterTakesTheRigOver) {
    ProvideCharacter("Ann", "Hand");
    ProvideCharacter("Bob", "Hook");
    Rider on({"Ann", "Bob"});
    RunFrames(5);
    EXPECT_EQ(on.loaded, "Ann(Clone) ");
    EXPECT_TRUE(on.catalogue->IsCharacterContaignerLoaded);
    EXPECT_TRUE(on.controller->ragdollMainRigid && on.controller->ragdollMainRigid->kinematic);
    // Ann's hat is missing from this list because it has gone into her hand, as the look-up of
    // "Hand/Hat" shows.
    EXPECT_EQ(on.OnRig(), "Skeleton CFXM, Ann hips, Hand, ");
    EXPECT_EQ(on.backpack->Path(), "Rider/Rig/Hand/Backpack");
    EXPECT_EQ(on.backpack->LocalPosition(), Vector3(0, 0, -1));
    EXPECT_EQ(on.rig->Find("Hand/Hat")->LocalPosition(), Vector3(0, 1, 0));
    EXPECT_EQ(on.rig->Child(1)->Position(), on.rig->Position());
    // The rig is scaled by 2, so a local scale of 0.5 gives 1 in the world.
    EXPECT_EQ(on.rig->Child(1)->LocalScale(), Vector3(0.5f, 0.5f, 0.5f)) << "a character keeps its size";

    on.Select(1);
    EXPECT_FALSE(on.catalogue->IsCharacterContaignerLoaded);
    RunFrames(5);
    // Bob has no "Hand", so his hat stays directly on the rig. The backpack waits under the loader
    // instead of going down with Ann's hand.
    EXPECT_EQ(on.OnRig(), "Skeleton CFXM, Bob hips, Hook, Hat, ");
    EXPECT_EQ(on.backpack->Path(), "Loader/Backpack") << "no place for it, but it lives on";
    // A count of 2 also shows that Ann's second pose went away with her.
    EXPECT_EQ(on.rider->ChildCount(), 2) << "the rig and the second pose";

    on.Select(0);
    RunFrames(5);
    EXPECT_EQ(on.backpack->Path(), "Rider/Rig/Hand/Backpack");
}

TEST(CharacterLoader, OnlyTheLastChoiceLoads) {
    for (const char* name : {"Ann", "Bob", "Cid"}) ProvideCharacter(name, "Hand");
    Rider on({"Ann", "Bob", "Cid"});
    RunFrames(5);
    on.loaded = "";
    on.Select(1);
    // One frame is too short for Bob to finish, so his load is still under way when Cid is chosen.
    // It must then end without an announcement.
    RunFrames(1);
    on.Select(2);
    RunFrames(5);
    EXPECT_EQ(on.loaded, "Cid(Clone) ");
}

TEST(CharacterLoader, AMissingOrBrokenCharacterLeavesNone) {
    ProvideCharacter("Ann", "Hand");
    // This one can be read but has no container component, while "Missing" has no resource at all.
    // Both failures have to end alike.
    Resources::Provide("Characters/Broken.json", R"({"template": "Broken", "objects": [{"name": "Broken"}]})");
    Rider on({"Ann", "Broken", "Missing"});
    for (int index : {1, 2}) {
        // Ann is loaded before each failure, so the flag really has to change. In the second pass
        // this also shows that loading works again after a failed attempt.
        on.Select(0);
        RunFrames(5);
        EXPECT_TRUE(on.catalogue->IsCharacterContaignerLoaded);
        on.Select(index);
        RunFrames(5);
        EXPECT_FALSE(on.catalogue->IsCharacterContaignerLoaded);
        EXPECT_EQ(on.catalogue->CurrentCharacterParameters, nullptr);
        // The backpack is shared, so a failed load must leave it usable for the next character.
        EXPECT_TRUE(on.backpack->IsActive());
    }
}
