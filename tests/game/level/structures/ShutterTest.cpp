/*
 * Checks how the parts of a shutter break, hold each other up and are remembered. The Shutter
 * fixture sets up a run, a screen with the bar and its text, and a config to which Part adds what
 * it places. Parts react to the vehicle, to the loss of their support and to damage stored in
 * SettingsStore, and the config turns the share of broken parts into the text and the fill. The
 * last test looks at the helper that swaps a cheap model for the parts.
 */
#include <gtest/gtest.h>

#include "engine/storage/SettingsStore.h"
#include "game/core/levels/GameElementHelper.h"
#include "game/level/structures/ShutterObjectHelper.h"
#include "game/level/structures/ShutterPart.h"
#include "game/level/structures/ShutterPartsConfig.h"
#include "tests/support/Screen.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

/// A shutter before the vehicle of a run.
struct Shutter {
    StartedRun run;
    Screen screen;
    Quorvane::UI::Label* text;
    UiImage* bar;
    ShutterPartsConfig* config;

    Shutter() {
        bar = Element("CompletionBar", screen).With<UiImage>();
        text = Element("Text", bar->Host()).With<Quorvane::UI::Label>();
        text->SetFont(Font::BuiltIn());
        config = SceneObject::Create("Shutter")->Add<ShutterPartsConfig>();
    }
    // The name matters beyond messages: damage is stored under a key made from the object's path,
    // so a second part of the same name takes over the first one's state.
    ShutterPart* Part(const std::string& name, float x, float y, float z, bool isGrounded = true) const {
        auto* part = Thing(name).At(x, y, z).Box(1, 1, 1).Kinematic().Place()->Add<ShutterPart>();
        part->isGrounded = isGrounded;
        config->sceneShutterParts.emplace_back(part);
        return part;
    }
    // Support is looked up along these links, so both ends must know each other.
    static void Link(ShutterPart* a, ShutterPart* b) {
        a->connectedShutterParts.push_back({b});
        b->connectedShutterParts.push_back({a});
    }
};

}  // namespace

TEST(Shutter, PartsVanishBeforeAFastVehicleAndFallBeforeASlowOne) {
    const Shutter shutter;
    ShutterPart *first = shutter.Part("First", 0, 0, 10), *second = shutter.Part("Second", 0, 0, 40);
    ShutterPart* pulled = shutter.Part("Pulled", 10, 0, 10);
    shutter.Part("Far", 20, 0, 10);
    // A link in one direction: hitting the first part pulls this one along.
    first->connectedShutterParts = {{pulled, 1}};
    RunFrames(2);
    EXPECT_EQ(shutter.text->Text(), "0 %");

    Body& car = *shutter.run.body;
    car.SetVelocity({0, 0, 20});
    RunFor(0.5);
    EXPECT_FALSE(first->Host()->IsActive());
    // The part takes a tenth of the speed, from 20 down to 18.
    EXPECT_NEAR(car.Velocity().z, 18, 0.1f);
    EXPECT_FALSE(pulled->rigid->kinematic) << "it falls, however fast the vehicle is";
    RunFrames(1);
    // Two of four parts are gone, the one that vanished and the one that fell.
    EXPECT_EQ(shutter.text->Text(), "50 %") << "both";
    EXPECT_FLOAT_EQ(shutter.bar->fill, 0.5f);

    car.SetPosition({0, 0, 35});
    car.SetVelocity({0, 0, 9});
    // At 9 m/s the car covers 5.4 m from z = 35, enough to reach the part at 40.
    RunFor(0.6);
    EXPECT_TRUE(second->Host()->IsActive());
    EXPECT_FALSE(second->rigid->kinematic);
    EXPECT_FALSE(shutter.config->allowDisable);

    // This new part has the name of the broken one and finds its damage stored, so it starts
    // hidden. The far part was never hit, and its namesake stays.
    EXPECT_FALSE(shutter.Part("Second", 0, 0, 90)->Host()->IsActive()) << "remembered in the next run";
    EXPECT_TRUE(shutter.Part("Far", 0, 0, 90)->Host()->IsActive());
}

TEST(Shutter, WhatNothingHoldsFallsSoonAfterTheFirstHit) {
    const Shutter shutter;
    // In this order the lintel is asked before the beam beside it has found the ground.
    ShutterPart *beam = shutter.Part("Beam", 6, 3, 10, false), *lintel = shutter.Part("Lintel", 7, 3, 10, false);
    ShutterPart *post = shutter.Part("Post", 6, 0, 10), *gate = shutter.Part("Gate", 0, 0, 10);
    Shutter::Link(beam, lintel);
    Shutter::Link(beam, post);
    ShutterPart *left = shutter.Part("Left", 10, 3, 10, false), *right = shutter.Part("Right", 11, 3, 10, false);
    Shutter::Link(left, right);
    RunFor(1.2);
    // The beam stands on the post, and the lintel is held through the beam although it has no link
    // to the ground of its own.
    EXPECT_TRUE(beam->rigid->kinematic);
    EXPECT_TRUE(lintel->rigid->kinematic);
    EXPECT_FALSE(left->rigid->kinematic) << "they only hold each other";
    EXPECT_FALSE(right->rigid->kinematic);

    // Taking the post away like this does not by itself make the others look for support again.
    post->ActivateShutterPart(true, false);
    RunFrames(2);
    EXPECT_TRUE(beam->rigid->kinematic) << "not yet";
    // The vehicle now touches the gate. This hit has nothing to do with the beam, but it makes the
    // parts that lost their post fall.
    shutter.run.body->SetPosition({0, 0, 9});
    RunFor(0.2);
    EXPECT_FALSE(gate->rigid->kinematic);
    EXPECT_FALSE(beam->rigid->kinematic);
    EXPECT_FALSE(lintel->rigid->kinematic);
}

TEST(Shutter, TheBarShowsOldDamageBeforeThePartsAreSeen) {
    const Shutter shutter;
    SceneObject* model = SceneObject::Create("Parts");
    model->SetActive(false);
    auto* beam = Thing("Beam", model).Box(1, 1, 1).Kinematic().Place()->Add<ShutterPart>();
    // The damage is stored before the first frame and the beam's model stays inactive, so the
    // count has to come from the store: one of two parts.
    SettingsStore::SetInt(GameElementHelper::StoredKeyByPath(*beam->Host()), 1);
    shutter.Part("Post", 0, 0, 90);
    shutter.config->sceneShutterParts.emplace_back(beam);
    RunFrames(2);
    EXPECT_EQ(shutter.text->Text(), "50 %");
}

TEST(Shutter, WithoutPartsItIsWhole) {
    const Shutter shutter;
    RunFrames(2);
    // The fill shows what still stands and the text what is broken. An empty list must not lead to
    // a division by zero.
    EXPECT_EQ(shutter.bar->fill, 1);
    EXPECT_EQ(shutter.text->Text(), "0 %");
}

TEST(Shutter, CheapModelStandsInFromAfar) {
    const StartedRun run;
    SceneObject *simple = SceneObject::Create("Simple"), *parts = SceneObject::Create("Parts");
    SceneObject* holder = Thing("Shutter").At(0, 0, 100).Place();
    // The holder sleeps until both models are set, since the helper needs them once it wakes.
    holder->SetActive(false);
    auto* helper = holder->Add<ShutterObjectHelper>();
    helper->simpleObject = simple;
    helper->shutterObject = parts;
    holder->SetActive(true);
    GameManager::Instance()->OnGameplayStart.Raise();
    RunFrames(2);
    EXPECT_TRUE(simple->IsActive());
    EXPECT_FALSE(parts->IsActive());
    // From here 40 m remain to the shutter, near enough for the real parts.
    run.body->SetPosition({0, 0, 60});
    RunFrames(2);
    EXPECT_FALSE(simple->IsActive());
    EXPECT_TRUE(parts->IsActive());
}
