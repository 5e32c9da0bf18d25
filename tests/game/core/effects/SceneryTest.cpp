/*
 * Checks visual components of the scenery and the camera by moving objects or feeding input,
 * running frames, and reading back renderer values, viewport positions or text. The two fades
 * differ in their driver: one follows the distance to a target, the other runs over time after a
 * call. Mirroring the camera also writes its state to the settings.
 */
#include <gtest/gtest.h>

#include "engine/input/Input.h"
#include "engine/render/MeshRenderer.h"
#include "engine/storage/SettingsStore.h"
#include "game/core/effects/CameraMirror.h"
#include "game/core/effects/CameraOrbit.h"
#include "game/core/effects/DistanceFade.h"
#include "game/core/effects/FadeController.h"
#include "game/core/effects/GameManager2.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(DistanceFade, FadesBetweenTheTwoDistances) {
    auto* object = SceneObject::Create("Hill");
    auto* renderer = object->Add<MeshRenderer>();
    auto* fade = object->Add<DistanceFade>();
    fade->target = SceneObject::Create("Train");
    // Opaque at 250, half at 400 and gone at 600. The way back to 400 shows that a renderer
    // switched off at zero is switched on again.
    const std::pair<float, float> cases[] = {{250, 1}, {400, 0.5f}, {600, 0}, {400, 0.5f}};
    for (const auto& [distance, alpha] : cases) {
        fade->target->SetPosition({0, 0, distance});
        RunFor(0.3);
        EXPECT_NEAR(renderer->GetValues().colors.Find("_Color")->a, alpha, 1e-5f) << distance;
        EXPECT_EQ(renderer->IsEnabled(), alpha > 0) << distance;
    }
}

TEST(FadeController, FadesInFromNothing) {
    auto* object = SceneObject::Create("Smoke");
    auto* renderer = object->Add<MeshRenderer>();
    auto* fade = object->Add<FadeController>();
    // The renderer is hidden as soon as the component is added, before a frame has run.
    EXPECT_FALSE(renderer->IsEnabled());
    fade->RendererFadeIn(false);
    RunFor(0.25);
    EXPECT_TRUE(renderer->IsEnabled());
    // About halfway: the cutoff rises to 1 in roughly half a second, and the tolerance allows for
    // the length of a frame.
    EXPECT_NEAR(*renderer->GetValues().numbers.Find("_Cutoff"), 0.5, 0.07);
    RunFor(0.3);
    EXPECT_EQ(*renderer->GetValues().numbers.Find("_Cutoff"), 1);
}

TEST(CameraMirror, TwoTurnsOfTheOptionGiveTheOldPictureBack) {
    auto* camera = SceneObject::Create("Camera")->Add<Camera>();
    camera->Host()->Add<CameraMirror>();
    const Vector3 right(1, 0, 5);
    const float before = camera->WorldToViewport(right).x;
    CameraMirrorController::FlipMirrorCameraInVertically();
    // Mirroring turns a viewport x into 1 - x, for example 0.7 into 0.3.
    EXPECT_NEAR(camera->WorldToViewport(right).x, 1 - before, 1e-5f);
    EXPECT_EQ(SettingsStore::GetInt("CameraMirrorVertical", -1), 1);
    CameraMirrorController::FlipMirrorCameraInVertically();
    // Compared exactly, unlike the mirrored value: the second turn must restore the picture
    // without a rounding error.
    EXPECT_EQ(camera->WorldToViewport(right).x, before);
    EXPECT_EQ(SettingsStore::GetInt("CameraMirrorVertical", -1), 0);
}

TEST(GameManager2, TheEffectsGoRound) {
    auto* browser = SceneObject::Create("Browser")->Add<GameManager2>();
    browser->text = SceneObject::Create("Text")->Add<Text3D>();
    for (const char* name : {"Fire", "Smoke", "Sparks"}) browser->particles.emplace_back(SceneObject::Create(name));
    RunFrames(1);
    for (const char* shown : {"[2] Smoke", "[3] Sparks", "[1] Fire"}) {
        Input::Feed(InputEvent::KeyPress('x'));
        RunFrames(1);
        // The release gets a frame of its own, so each turn of the loop begins with a fresh press.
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
    // The wall is 1 thick around z = -2, so the side facing the eye lies at -2.5. The eye must
    // move there although that is nearer than its minimum of 4.
    Thing("Wall").At(0, 0, -2).Box(1, 1, 1).Place();
    RunFrames(1);
    EXPECT_NEAR(orbit->Position().z, -2.5f, 1e-3f);
}
