/*
 * Drives the multiplier needle of the result screen through simulated time and checks which slot
 * it stands on and what it blocks meanwhile. The common path is StartCounter, then RunFor or a
 * position set by hand, then StopCounter, after which GetCurrentMultiplier must stay put. The same
 * needle can also move a hand over five slots, a mixer that runs one way, or a train that loses
 * wagons, and these variants are switched on by filling in public fields.
 * BackButtonHandler::IsWaitingScreen and the remote values are shared state outside the needle, so
 * a test that starts a second needle also sees what the first one left there.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiText.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/economy/result/Blender.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/hud/EndScreenTrainAnim.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;

namespace {

MultiplierIndicator& PlaceNeedle(std::function<void(MultiplierIndicator&)> settings = [](MultiplierIndicator&) {}) {
    return *Placed<MultiplierIndicator>(SceneObject::Create("Needle"), settings);
}

}  // namespace

TEST(Needle, TheSlotFollowsItsPosition) {
    MultiplierIndicator& needle = PlaceNeedle();
    // One round goes up through the slots and down again: 0.47 is at the top slot with 6, while
    // 0.98 is already back at 2.
    const std::pair<float, int> cases[] = {{0, 2}, {0.3f, 4}, {0.47f, 6}, {0.98f, 2}};
    for (const auto& [position, multiplier] : cases) {
        needle.positionFactor = position;
        needle.StartCounter(100);
        EXPECT_EQ(needle.GetCurrentMultiplier(), multiplier) << position;
        needle.StopCounter(false);
    }
    // The last case left the needle at 0.98, so a position below 0.1 after 0.2 s shows that this
    // start went back to the beginning instead of moving on.
    needle.StartCounter();
    RunFor(0.2);
    EXPECT_LT(needle.positionFactor, 0.1f) << "it has begun again";
    // An index outside the five slots is pulled to the nearest end, so -3 gives the first value,
    // 2, and 99 gives the last, 6.
    for (int outside : {-3, 99}) {
        needle.SetCurrentPowerIndex(outside);
        EXPECT_EQ(needle.GetCurrentMultiplier(), outside < 0 ? 2 : 6);
    }
}

// The hand begins around the middle slot, index 2 at x 0. At 5 units off it returns there, but 30
// units off is enough to carry it on to the neighbour in its direction of travel: up to 5 on the
// way out (0.3), down to 3 on the way back (0.7).
TEST(Needle, ComesToRestOnTheNearerSlot) {
    const struct {
        float position, place;
        int multiplier;
    } cases[] = {{0.3f, 5, 4}, {0.3f, 30, 5}, {0.7f, -5, 4}, {0.7f, -30, 3}};
    for (const auto& stop : cases) {
        SceneObject* hand = SceneObject::Create("Hand");
        MultiplierIndicator& needle = PlaceNeedle([&](MultiplierIndicator& settings) {
            settings.indicatorMoveTrans = hand;
            settings.indicatorMoveFinallyPos = {-200, -100, 0, 100, 200};
        });
        needle.StartCounter(100);
        // No frame runs between these lines and StopCounter, so the needle cannot move away from
        // the values set by hand.
        needle.positionFactor = stop.position;
        needle.powerMultiplierIndex = 2;
        hand->SetLocalPosition({stop.place, 0, 0});
        needle.StopCounter(true);
        // The multiplier is settled at the stop, before the hand has glided to its slot. It is
        // read again after two seconds because the glide must not change what was promised.
        const int multiplier = needle.GetCurrentMultiplier();
        EXPECT_EQ(multiplier, stop.multiplier) << stop.position << " " << stop.place;
        RunFor(2);
        // The slots lie 100 apart with 4 in the middle, so multiplier 5 belongs at x 100 and 3 at
        // x -100.
        EXPECT_FLOAT_EQ(hand->LocalPosition().x, float(multiplier - 4) * 100);
        EXPECT_EQ(needle.GetCurrentMultiplier(), multiplier);
    }
}

// The count of pages outlives the single needle: a new one is made for each page, yet with an
// interval of 3 the third and the sixth get 10 instead of 6 in the last slot.
TEST(Needle, EveryThirdPageHasTheSpecialSlot) {
    ProvideRemoteValues({{"_GAME_END_SPECIAL_MULTIPLIER_INTERVAL", "3"}});
    for (int page = 1; page <= 6; ++page) {
        UiText* labels[5];
        for (UiText*& label : labels) label = SceneObject::Create("Label")->Add<UiText>();
        MultiplierIndicator& needle = PlaceNeedle([&](MultiplierIndicator& settings) {
            settings.multiplierTexts = {labels, labels + 5};
        });
        needle.StartCounter(100);
        const bool isSpecial = page % 3 == 0;
        EXPECT_EQ(needle.IsSpecialMultiplier(), isSpecial) << page;
        EXPECT_EQ(needle.multiplierValues.back(), isSpecial ? 10 : 6);
        EXPECT_EQ(labels[4]->Text(), isSpecial ? "X10" : "X6");
    }
}

// StopCounter raises the blockers for the time of the video, and the next StartCounter must take
// them away again or the player is locked out. That holds even where the flag forbids the needle
// to run again, which is why IsEnabled is false although the screen is free.
TEST(Needle, BlocksTheScreenUntilTheVideoIsOver) {
    SceneObject* blocker = SceneObject::Create("Blocker");
    MultiplierIndicator& needle =
        PlaceNeedle([&](MultiplierIndicator& settings) { settings.inputBlockers = {blocker}; });
    needle.StartCounter(100);
    needle.StopCounter(true);
    EXPECT_TRUE(blocker->IsActive());
    EXPECT_TRUE(BackButtonHandler::IsWaitingScreen);
    needle.dontRestartAnimationAfterCancelOrFailRV = true;
    needle.StartCounter(true);
    EXPECT_FALSE(blocker->IsActive());
    EXPECT_FALSE(BackButtonHandler::IsWaitingScreen);
    EXPECT_FALSE(needle.IsEnabled());

    // With type 0 there is no running needle, so stopping it must not leave the back button
    // waiting for a video. The multiplier is then that of the first slot.
    ProvideRemoteValues({{"_GAME_END_MULTIPLIER_TYPE", "0"}});
    MultiplierIndicator& none = PlaceNeedle();
    none.StartCounter(100);
    none.StopCounter(true);
    EXPECT_FALSE(none.IsEnabled());
    EXPECT_FALSE(BackButtonHandler::IsWaitingScreen);
    EXPECT_EQ(none.GetCurrentMultiplier(), 2);
}

// Unlike the swinging needle, the mixer moves one way and halts by itself at 1. The StopCounter
// that follows finds it finished, and the two together may raise the event only once.
TEST(Needle, TheMixerRunsOnceToItsEnd) {
    SceneObject* node = SceneObject::Create("Mixer");
    auto* blender = SceneObject::Create("Blender")->Add<Blender>();
    MultiplierIndicator& needle = PlaceNeedle([&](MultiplierIndicator& settings) {
        settings.indicatorBlenderTrans = node;
        settings.blender = blender;
        settings.isInofflineEarnings = true;
    });
    int stops = 0;
    needle.BlenderStopEvent.Subscribe([&] { ++stops; });
    needle.StartCounter(100);
    RunFor(1);
    EXPECT_TRUE(blender->isMixing);
    EXPECT_GT(needle.positionFactor, 0.1f);
    RunFor(5);
    EXPECT_FALSE(blender->isMixing);
    EXPECT_GE(needle.positionFactor, 1);
    needle.StopCounter(true);
    EXPECT_EQ(stops, 1);
}

// The multiplier is the number of wagons still on the track: six at the start, fewer the longer
// the train runs. The needle and the train's own label must agree, since the label is what the
// player sees.
TEST(Needle, OfTheTrainPaysTheWagonsThatAreLeft) {
    Screen screen;
    MultiplierIndicator& needle = PlaceNeedle();
    SceneObject* object = SceneObject::Create("Train", needle.Host());
    const auto place = [&](const char* name, float x) {
        SceneObject* placed = SceneObject::Create(name, object);
        placed->SetLocalPosition({x, 0, 0});
        return placed;
    };
    auto* train = object->Add<EndScreenTrainAnim>();
    train->trainParent = place("Wagons", 0);
    // The wagons stand at 0, -10 and so on to -50, behind a trigger at 5, so they reach it one
    // after another.
    for (int i = 0; i < 6; ++i)
        SceneObject::Create("Wagon", train->trainParent)->SetLocalPosition({float(-10 * i), 0, 0});
    train->barrierParent = place("Barrier", 0);
    train->barrierTrigger = train->fallTrigger = place("End of track", 5);
    train->redSemafor = place("Signal", 0);
    train->redSemafor->SetActive(false);
    train->multiplierTxt = Element("Multiplier", screen).With<UiText>();
    train->animPosition1 = {60, 0, 0};
    needle.endScreenTrainAnim = train;
    auto* page = SceneObject::Create("Page")->Add<ResultScreenManager>();
    page->video.videoButtonAnim = Element("Video", screen).With<GuiRectAnim>();
    // The train must not lose wagons before the player can press the button, so a hidden video
    // button holds the needle at 0.
    page->video.videoButtonAnim->HideImmediately();
    const auto shown = [&] { return "x" + std::to_string(needle.GetCurrentMultiplier()); };

    RunFrames(1);
    needle.StartCounter(100);
    RunFor(0.5);
    EXPECT_EQ(needle.positionFactor, 0) << "it waits for the video button";
    EXPECT_EQ(shown(), "x6");
    page->video.videoButtonAnim->Show();
    RunFor(1.5);
    needle.StopCounter(true);
    EXPECT_EQ(shown(), train->multiplierTxt->Text());
    EXPECT_LT(needle.GetCurrentMultiplier(), 6);
    EXPECT_TRUE(train->redSemafor->IsActive());

    const float stop = needle.positionFactor;
    // After a stop the train stays where it is; a restart must not bring lost wagons back or drop
    // more of them.
    needle.StartCounter(true);
    RunFor(0.5);
    EXPECT_EQ(needle.positionFactor, stop);
    EXPECT_EQ(shown(), train->multiplierTxt->Text());
}
