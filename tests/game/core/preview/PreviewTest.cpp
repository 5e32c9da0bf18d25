/*
 * Checks two preview tools through fed input: a browser that steps through effects by key, and a
 * camera that circles a target. Input is followed by frames, since the tools act on it as they
 * update.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "game/core/preview/CameraOrbit.h"
#include "game/core/preview/GameManager2.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(GameManager2, TheEffectsGoRound) {
    auto* browser = SceneObject::Create("Browser")->Add<GameManager2>();
    browser->text = SceneObject::Create("Text")->Add<Text3D>();
    for (const char* name : {"Fire", "Smoke", "Sparks"}) browser->particles.emplace_back(SceneObject::Create(name));
    RunFrames(1);
    // The first effect is selected at the start, so the first press shows number 2 and the third
    // wraps round to 1.
    for (const char* shown : {"[2] Smoke", "[3] Sparks", "[1] Fire"}) {
        Input::Feed(InputEvent::KeyPress('x'));
        RunFrames(1);
        Input::Feed(InputEvent::KeyRelease('x'));
        RunFrames(1);
        EXPECT_EQ(browser->text->text, shown);
    }
}

TEST(CameraOrbit, OnlyAWallBringsItNearerThanItsLimit) {
    auto* orbit = SceneObject::Create("Eye")->Add<CameraOrbit>();
    orbit->target = SceneObject::Create("Truck");
    orbit->distanceMin = 4;
    Input::Feed(InputEvent::Scroll({0, 1}));
    RunFrames(2);
    EXPECT_NEAR(orbit->Position().z, -4, 1e-4f);
    Thing("Wall").At(0, 0, -2).Box(1, 1, 1).Place();
    RunFrames(1);
    // The wall reaches from -1.5 to -2.5, and the eye stops at its far face although that is
    // nearer than the limit of 4.
    EXPECT_NEAR(orbit->Position().z, -2.5f, 1e-3f);
}
