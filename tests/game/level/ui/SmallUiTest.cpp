/*
 * Steps three small screen animations through frames of 0.02 s and checks them at chosen moments.
 * Each test hangs an element on a Screen, lets time pass and then shows or enables the element
 * again. What they share is the second run: it must start from the first state, with nothing left
 * over from the run before.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiGroup.h"
#include "game/level/ui/AutoFadeCanvasGroup.h"
#include "game/level/ui/ButtonLevelUpParticle.h"
#include "game/level/ui/RectTransformWidthAnimator.h"
#include "tests/support/Boards.h"

using namespace engine;

TEST(SmallUi, LevelUpBurstRunsOnceForEachShow) {
    Screen screen;
    UiImage* piece = nullptr;
    auto* burst = Placed<ButtonLevelUpParticle>(Element("Burst", screen), [&](ButtonLevelUpParticle& all) {
        all.whitePlane = Element("Flash", all.Host()).With<UiImage>();
        piece = Element("Piece", all.Host()).With<UiImage>();
        all.particles = {piece->Host()};
        all.particleLocalTargetPos = {{100, 50}};
    });
    EXPECT_FALSE(burst->Host()->IsActive());
    burst->Show();
    RunFor(1.2);
    EXPECT_GT(piece->Host()->LocalPosition().x, 80);
    EXPECT_NEAR(piece->color.a, 0.3f, 0.05f);
    EXPECT_NEAR(burst->whitePlane->color.a, 0, 0.05f);
    // Shown again 1.2 s into the first run, so place and alpha must jump back before a frame runs.
    // If the first run's end were still pending, it would hide the burst within the 1.4 s that
    // follow.
    burst->Show();
    EXPECT_EQ(piece->Host()->LocalPosition(), Vector3());
    EXPECT_EQ(piece->color.a, 1);
    RunFor(1.4);
    EXPECT_TRUE(burst->Host()->IsActive());
    RunFor(0.2);
    EXPECT_FALSE(burst->Host()->IsActive());
}

TEST(SmallUi, PanelFadesSoonerTheNextTime) {
    Screen screen;
    auto* group = Element("Panel", screen).With<UiGroup>();
    auto* panel = group->Host()->Add<AutoFadeCanvasGroup>();
    panel->disableInNextAnim = SceneObject::Create("Welcome");
    const auto secondsShown = [&] {
        int frames = 0;
        // The cap of 500 frames, 10 s, ends the loop if the panel stays shown.
        for (; group->Host()->IsActive() && frames < 500; ++frames) RunFrames(1);
        return frames * 0.02;
    };
    EXPECT_NEAR(secondsShown(), 4, 0.1);
    EXPECT_TRUE(panel->disableInNextAnim->IsActive());
    group->Host()->SetActive(true);
    RunFor(1.5);
    EXPECT_NEAR(group->alpha, 0.5f, 0.06f);
    EXPECT_FALSE(group->blocksInput);
    // Hidden in mid-fade; the next show must have its full 2 s, not the rest of this one.
    group->Host()->SetActive(false);
    group->Host()->SetActive(true);
    EXPECT_EQ(group->alpha, 1);
    EXPECT_NEAR(secondsShown(), 2, 0.1);
    EXPECT_FALSE(panel->disableInNextAnim->IsActive());
}

TEST(SmallUi, WidthBreathes) {
    Screen screen;
    UiRect* rect = Element("Label", screen).Size(200, 50);
    rect->Host()->Add<RectTransformWidthAnimator>();
    float narrowest = 200, widest = 200;
    for (int i = 0; i < 100; ++i) {
        RunFrames(1);
        narrowest = std::min(narrowest, rect->Width());
        widest = std::max(widest, rect->Width());
    }
    EXPECT_NEAR(narrowest, 190, 1);
    EXPECT_NEAR(widest, 210, 1);
    EXPECT_EQ(rect->Height(), 50);

    // If each start took the current width as its base, errors could add up over 20 rounds. The 11
    // is the swing of 10 plus 1 of tolerance.
    for (int shown = 0; shown < 20; ++shown) {
        rect->Host()->SetActive(false);
        rect->Host()->SetActive(true);
        RunFrames(15);
    }
    EXPECT_NEAR(rect->Width(), 200, 11);  // however often its screen opens
}
