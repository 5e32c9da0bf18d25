/*
 * Checks that a lap is counted when the player crosses the line, but not when an opponent does or
 * when the player comes back over it. The label and the objects tied to a lap have to follow the
 * count. The opponent crosses before the player's car exists, so each change can be traced to one
 * crossing. At the end a second trigger takes the part of a resumed race.
 */
#include <gtest/gtest.h>

#include "game/racing/paths/LapCountDisableObject.h"
#include "game/racing/paths/LapCountDisplay.h"
#include "game/racing/paths/LapCountTrigger.h"
#include "game/racing/track_race/ReviveController.h"
#include "tests/support/Boards.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

TEST(LapCount, CountsThePlayersCrossingOnce) {
    const Screen screen;
    auto* label = Element("Laps", screen).Rect()->Host()->Add<UiText>();
    Placed<LapCountDisplay>(SceneObject::Create("Display"), [&](auto& display) { display.lapCountLabel = label; });
    const auto switchFrom = [](int lap, SceneObject* hidden, SceneObject* shown) {
        Placed<LapCountDisableObject>(SceneObject::Create("Switch"), [&](auto& switcher) {
            switcher.disableFromLap = lap;
            switcher.objectToDisableOnTrigger = {hidden};
            switcher.objectToEnableOnTrigger = {shown};
        });
    };
    SceneObject* gate = SceneObject::Create("Gate");
    // Lap 1 counts as reached from the start, so the gate goes at once. The null entry among the
    // objects to show must do no harm.
    switchFrom(1, gate, nullptr);
    EXPECT_FALSE(gate->IsActiveSelf()) << "switched from the beginning";
    SceneObject* barrier = SceneObject::Create("Barrier");
    SceneObject* shortcut = SceneObject::Create("Shortcut");
    switchFrom(2, barrier, shortcut);

    int hits = 0;
    LapCountTrigger* line = nullptr;
    Thing("Line").At(0, 0, 10).Box(10, 4, 1).Trigger().With(line).Place();
    line->OnHitEvent.Subscribe([&] { ++hits; });
    // From z = 9 at 5 m/s the opponent gets past the line at z = 10 within the second.
    Thing("Opponent").At(3, 0, 9).Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>()->SetVelocity({0, 0, 5});
    RunFor(1);
    EXPECT_EQ(label->Text(), "1/2");
    EXPECT_TRUE(barrier->IsActiveSelf());
    EXPECT_FALSE(shortcut->IsActiveSelf());

    const PlayerCar player;
    player.body->SetVelocity({0, 0, 20});
    RunFor(1);
    EXPECT_EQ(label->Text(), "2/2");
    EXPECT_FALSE(barrier->IsActiveSelf());
    EXPECT_TRUE(shortcut->IsActiveSelf());
    player.body->SetVelocity({0, 0, -20});
    RunFor(1);
    EXPECT_EQ(line->LapCount(), 2);
    EXPECT_EQ(hits, 1);

    ReviveController::ItsRevive = true;
    SceneObject::Create("Line of the resumed race")->Add<LapCountTrigger>();
    // Cleared, so that a 2/2 must have been written anew after the second trigger came, with the
    // lap kept.
    label->SetText("");
    RunFrames(1);
    EXPECT_EQ(label->Text(), "2/2");
}
