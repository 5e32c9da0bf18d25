/*
 * Checks the turning preview in the store: it spins by itself, follows a finger, turns to the side
 * of a chosen outfit item, and can be stopped by a button. Preview builds the scene with a pivot
 * to turn, and the tests read the pivot's angles after moving a finger or raising the selection
 * event. The automatic spin pauses after a drag, so tests wait before they expect it again.
 */
#include <gtest/gtest.h>

#include "game/economy/store/StorePreviewAutoRotateButton.h"
#include "game/economy/store/StorePreviewCameraRotate.h"
#include "tests/support/Boards.h"

using namespace engine;
using Game::Character::Outfit::OutfitManager;

namespace {

struct Preview : Screen {
    SceneObject* pivot = SceneObject::Create("Pivot");
    StorePreviewCameraRotate* preview;

    template <class Settings>
    explicit Preview(Settings settings) {
        // The settings run last, after the pivot is assigned and before the first frame, so a test
        // can change any value in time.
        preview = Placed<StorePreviewCameraRotate>(Element("Preview", *this).Size(400, 400), [&](auto& all) {
            all.Host()->template Add<UiImage>();
            all.cameraRotatePivot = pivot;
            settings(all);
        });
        RunFrames(1);
    }
    Preview() : Preview([](auto&) {}) {}

    /// How far the pivot turns about the vertical axis meanwhile, degrees.
    float Turned(double seconds) const {
        const float before = pivot->Angles().y;
        RunFor(seconds);
        // Two angles can't tell whole turns apart, so the time must stay below half a turn: 9
        // seconds at 20 degrees a second.
        return AngleDifference(before, pivot->Angles().y);
    }
};

}  // namespace

TEST(StorePreview, TurnsByItselfAndByDragging) {
    const Preview scene;
    EXPECT_NEAR(scene.Turned(1), 20, 0.5f);
    Finger finger;
    // The finger goes down outside the preview, so the drag is ignored and the spin goes on.
    finger.At(100, 100).Down().MoveTo(90, 100);
    EXPECT_GT(scene.Turned(0.2), 0) << "beside the rectangle";
    finger.Up();
    finger.At(540, 960).Down().MoveTo(530, 960);
    EXPECT_LT(scene.Turned(0.04), 0);
    finger.Up();
    // Four seconds after the finger is lifted the automatic spin must be back at its usual speed.
    RunFor(4);
    EXPECT_NEAR(scene.Turned(1), 20, 0.5f);
}

TEST(StorePreview, InvertedItStillFollowsTheFingerSideways) {
    const Preview scene([](auto& preview) {
        // Inverting turns the automatic spin around, to -20 degrees a second, but a finger moving
        // right still turns the pivot the positive way.
        preview.rotationInverted = preview.allowDownUp = true;
        preview.inputSensitivity = 50;
    });
    EXPECT_NEAR(scene.Turned(1), -20, 0.5f);
    Finger finger;
    finger.At(540, 960).Down();
    for (int i = 1; i <= 20; ++i) finger.MoveTo(540 + 5 * i, 960 - 5 * i);
    EXPECT_GT(scene.Turned(0.02), 0);
    for (int i = 1; i <= 40; ++i) finger.MoveTo(640, 860 - 5 * i);
    // The drag goes on far enough to reach the limit, and the tilt stops at 45 degrees.
    EXPECT_NEAR(scene.pivot->LocalAngles().x, 45, 0.01f);
    for (int i = 1; i <= 60; ++i) finger.MoveTo(640, 660 + 5 * i);
    // The other limit is -10 degrees, which reads as 350.
    EXPECT_NEAR(scene.pivot->LocalAngles().x, 350, 0.01f);
}

TEST(StorePreview, ShowsTheSideThatIsDressed) {
    using enum OutfitEnums::OutfitGroupEnum;
    const Preview scene([](auto& preview) {
        // The knee has no rotation of its own, so choosing it below must leave the pivot alone.
        preview.cameraPredefiniteRotations = {{head, {10, 0, 0}}, {back, {0, 180, 0}}};
    });
    const auto choose = [](OutfitEnums::OutfitGroupEnum group) {
        OutfitManager::OutfitItemParameters item;
        item.groupType = group;
        OutfitManager::OutfitItemSelectedEvent.Raise(item, true);
    };
    RunFor(3);
    choose(back);
    RunFor(2);
    EXPECT_NEAR(scene.pivot->LocalAngles().y, 180, 0.01f);
    // Moves the pivot away from the back view. Choosing the back a second time must not bring it
    // there again.
    scene.pivot->SetLocalAngles({0, 90, 0});
    choose(back);
    choose(knee);
    RunFor(1);
    EXPECT_NEAR(scene.pivot->LocalAngles().y, 90, 0.01f) << "turned there once already";
    choose(head);
    RunFrames(2);
    // Two frames after the choice the pivot is still on its way from 90 to 0.
    EXPECT_GT(scene.pivot->LocalAngles().y, 45);
    // A touch ends the turn at once, at the angles of the head view.
    Finger().At(540, 960).Down();
    EXPECT_NEAR(scene.pivot->LocalAngles().x, 10, 0.01f);
    EXPECT_NEAR(scene.pivot->LocalAngles().y, 0, 0.5f);
}

TEST(StorePreview, AButtonStopsAllPreviews) {
    const Preview scene;
    SceneObject *on = SceneObject::Create("On"), *off = SceneObject::Create("Off");
    auto* button = Placed<StorePreviewAutoRotateButton>(SceneObject::Create("Button"), [&](auto& all) {
        all.objectsWhenEnabled = {on};
        all.objectsWhenDisabled = {off};
    });
    RunFrames(1);
    EXPECT_TRUE(on->IsActive());
    button->Clicked();
    EXPECT_FALSE(on->IsActive());
    EXPECT_TRUE(off->IsActive());
    // In the dragging test the spin is back after this wait, so a preview that was only paused
    // would be turning again.
    RunFor(4);
    EXPECT_NEAR(scene.Turned(1), 0, 0.1f);
}
