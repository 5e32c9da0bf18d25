/*
 * Checks how opponents start, wait, come toward the player, get places and return after a revive.
 * Times are percentages of the road: one unit is 7.25 of its 725, and an opponent covers 6 units a
 * second, a distance of 43.5. Its CurrentTime counts from its own startTime. Places and revive
 * data are static, which lets one race hand over to the next.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "game/racing/track_race/OpponentGameplayBackwardsAnimController.h"
#include "game/racing/track_race/ReviveController.h"
#include "tests/support/Bodies.h"
#include "tests/support/TrackRace.h"

using namespace engine;
using Opponent = OpponentGameplayAnimController;

TEST(Opponents, StartBehindAndCatchUp) {
    TrackRace race;
    auto* late = race.Add<Opponent>("Late", [](Opponent& racer) {
        racer.startTime = 20;
        racer.useFakeStartTime = true;
        racer.fakeStartTime = 8;
        racer.fakeStartTimeDuration = 2;
    });
    EXPECT_NEAR(late->Position().z, 8 * 7.25f, 0.1f);
    race.Start();
    RunFor(1);
    // The gap at the start is 20 - 8 = 12. After 1 s the racer has gone 6 and still lacks 6, which
    // makes 0; after 3 s the gap is closed and 3 * 6 = 18.
    EXPECT_NEAR(late->CurrentTime, 6 - 6, 0.5f);  // half of the gap is left
    RunFor(2);
    EXPECT_NEAR(late->CurrentTime, 18, 0.5f);
}

TEST(Opponents, WaitHiddenForThePlayer) {
    TrackRace race;
    auto* waiting = race.Add<Opponent>("Waiting", [](Opponent& racer) {
        racer.startTime = 50;
        racer.delayCollider = Thing("Delay").At(0, 0, 300).Box(1, 1, 1).Place()->Get<Collider>();
    });
    race.Start();
    EXPECT_FALSE(waiting->playerParent->IsActive());
    RunFor(5);
    const float shown = waiting->DelayedCurrentNormalizedTime();
    EXPECT_GT(shown, 0.1f);
    // Putting the player back at the origin must not lower the value once it is reached.
    race.player->SetPosition({});
    EXPECT_EQ(waiting->DelayedCurrentNormalizedTime(), shown);

    waiting->TriggerDelay();
    RunFor(1);
    EXPECT_TRUE(waiting->playerParent->IsActive());
    EXPECT_NEAR(waiting->CurrentTime, 6, 0.2f);
    waiting->TriggerDelay();  // another shape of the vehicle
    RunFrames(1);
    // A restart would put CurrentTime back near 0, so the second call must not start the racer
    // again.
    EXPECT_GT(waiting->CurrentTime, 6);
}

TEST(Opponents, ComeTowardThePlayer) {
    TrackRace race;
    auto* oncoming = race.Add<OpponentGameplayBackwardsAnimController>("Oncoming", [](auto& racer) {
        racer.startTime = 100;
        racer.localPosX = Curve::Constant(2);
    });
    auto* flagged = race.Add<Opponent>("Flagged", [](Opponent& racer) {
        racer.startTime = 100;
        racer.itsBackwardsNew = true;
    });
    race.Start();
    RunFor(1);
    flagged->SetPitStopArea(true, false);
    RunFor(1);
    // Two seconds back from the end of the road: 725 - 87 = 638. The pit stop set halfway must not
    // halt the flagged racer.
    EXPECT_NEAR(oncoming->Position().z, 725 - 2 * 43.5f, 2);
    EXPECT_NEAR(oncoming->playerObject->Position().x, 2, 0.01f);
    EXPECT_NEAR(flagged->Position().z, 725 - 2 * 43.5f, 5);
    EXPECT_TRUE(oncoming->isPlayingAnim && flagged->isPlayingAnim);
    EXPECT_EQ(race.player->AllPlaceIndex, 1);
}

TEST(Opponents, GetPlaces) {
    TrackRace race;
    std::vector<Opponent*> racers;
    for (const char* name : {"Slow", "Quick", "OutEarly", "OutLate"}) racers.push_back(race.Add<Opponent>(name));
    auto* places = race.Rank();
    std::vector<int> changes;
    race.player->OnPositionChangeEvent.Subscribe([&](int before, int now) { changes = {before, now}; });
    EXPECT_EQ(race.player->CurrentPlaceIndex(), 0);
    race.Start();
    RunFor(1);
    racers[2]->OnAnimStop(false);
    RunFor(1);
    racers[3]->OnAnimStop(false);
    racers[1]->OnAnimStop(true);
    RunFor(1);
    racers[0]->OnAnimStop(true);
    places->SetPlayerPositions();
    std::vector<std::string> order;
    for (const auto& racer : OpponentIndicatorController::PlyersOrderList) order.push_back(racer->ObjectName());
    // Finishers come first, in the order they arrived, then the player, who is still racing, then
    // those who dropped out, the last to do so ahead. CurrentPlaceIndex counts from 1 here, so the
    // third name has 3; before the start it is 0.
    EXPECT_EQ(order, (std::vector<std::string>{"Quick", "Slow", "Player", "OutLate", "OutEarly"}));
    EXPECT_EQ(race.player->CurrentPlaceIndex(), 3);
    EXPECT_EQ(changes[1], 3);

    Destroy(racers[1]->Host());
    RunFrames(1);
    places->SetPlayerPositions();
    EXPECT_EQ(race.player->CurrentPlaceIndex(), 2);
    EXPECT_FALSE(Journal::Has("missing object"));
}

TEST(Opponents, GoOnAfterRevive) {
    // Both races use the same names, as the saved data is looked up by name.
    const auto addAll = [](TrackRace& race) {
        race.Add<Opponent>("Out");
        race.Add<Opponent>("Ahead", [](Opponent& racer) {
            racer.startTime = 10;
            racer.useFakeStartTime = true;
            racer.fakeStartTime = 5;
            racer.fakeStartTimeDuration = 1;
            racer.localPosX = Curve::Constant(3);
        });
        race.Rank();
        race.Start();
    };
    const auto racer = [](const char* name) { return FindObject(name)->Get<Opponent>(); };
    TrackRace first;
    addAll(first);
    RunFor(5);
    racer("Out")->OnAnimStop(false);
    const float reached = racer("Ahead")->CurrentTime;
    racer("Ahead")->PlayerParams.nick = "Ida";
    EXPECT_EQ(OpponentIndicatorController::GetReviveTime("Ahead"), 0);
    OpponentIndicatorController::SaveTimeForRevive(1);
    // The saved time reads as 0 until ItsRevive is set, so an ordinary race doesn't pick it up.
    EXPECT_EQ(OpponentIndicatorController::GetReviveTime("Ahead"), 0);
    ReviveController::ItsRevive = true;
    ReviveController::ReviveTime = 20;
    first.End();

    TrackRace second;
    addAll(second);
    EXPECT_FALSE(FindObject("Out")->Find("Holder")->IsActive());
    EXPECT_TRUE(racer("Out")->IsDestroyed());
    RunFrames(1);
    // Saving with 1 puts the racer back by 1. The fake start must not run again, as it would add a
    // lag of 10 - 5 = 5.
    EXPECT_NEAR(racer("Ahead")->CurrentTime, reached - 1, 0.2f);
    EXPECT_EQ(racer("Ahead")->PlayerParams.nick, "Ida");
    RunFor(2);
    EXPECT_NEAR(racer("Ahead")->CurrentTime, reached - 1 + 2 * 6, 0.5f);
    // From ReviveTime 20, two seconds at 6 would give 32; the margin leaves room for gaining
    // speed.
    EXPECT_NEAR(second.player->CurrentTime, 30, 3);
    EXPECT_FALSE(racer("Out")->isPlayingAnim);
}
