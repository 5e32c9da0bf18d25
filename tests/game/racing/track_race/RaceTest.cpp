/*
 * Drives a kart along a test road in simulated time and checks its speed, pit stops, upgrades,
 * revives and who wins. A test builds a TrackRace, whose callback changes the player's fields,
 * calls Start, lets time pass with RunFor and then reads the player. Speed is counted in animation
 * seconds per second: the plain road lasts 100 of them at 7.25 units each, 725 in all, and the
 * usual target speed is 6. Some events and the revive state are static, so a test sets or
 * subscribes to them before the step that uses them.
 */
#include <gtest/gtest.h>

#include "game/level/goals/SceneTarget.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Screen.h"
#include "tests/support/SmallEconomy.h"
#include "tests/support/TrackRace.h"

using namespace engine;

TEST(TrackRace, DrivesFromStandstillToTheFinish) {
    TrackRace race([](auto& player) { player.startTime = 10; });
    int stops = 0;
    // Both handlers go in before Start, because the start event is raised during that call: share
    // is read right after it, with no frame in between.
    BaseAnimController::OnAnimStopStaticEvent.Subscribe([&] { ++stops; });
    float share = -1;
    BaseAnimController::OnAnimStartStaticEvent.Subscribe([&](float, float now) { share = now; });
    race.Start();
    EXPECT_EQ(share, 0) << "of a range without length";
    EXPECT_EQ(race.player->gameplayAnimSpeed, 0);
    EXPECT_NEAR(race.player->gameplayTargetSpeed, 6, 0.05f);
    EXPECT_FLOAT_EQ(race.player->Position().z, 72.5f);

    RunFor(4);
    EXPECT_FLOAT_EQ(race.player->gameplayAnimSpeed, race.player->gameplayTargetSpeed);
    EXPECT_FALSE(race.player->isGameplaySpeedChanging);
    EXPECT_EQ(race.player->gameplayAnimSpeedMinMaxFactor01, 0);
    EXPECT_NEAR(race.player->PlayerVelocity.z, race.player->gameplayAnimSpeed * 7.25f, 0.1f);
    EXPECT_GT(race.player->CurrentNormalizedTime, 0);
    EXPECT_FALSE(race.player->IsLevelEnd);

    // Starting at 10 leaves 90 animation seconds, which is 15 s at full speed plus what is lost
    // while accelerating; 4 + 15 s leaves room for that. The distance counts from the starting
    // point: 725 - 72.5 = 652.5.
    RunFor(15);
    EXPECT_TRUE(race.player->IsLevelEnd);
    EXPECT_FALSE(race.player->isPlayingAnim);
    EXPECT_EQ(stops, 1);
    EXPECT_NEAR(race.player->FinishTime, race.player->CurrentRaceTime(), 0.05f);
    EXPECT_NEAR(race.player->CurrentDistance(), 652.5f, 0.5f);
}

TEST(TrackRace, SlowsDownAndRecovers) {
    TrackRace race([](auto& player) { player.speedCurve = Curve::Linear(0, 1, 1, 2); });
    race.Start();
    RunFor(4);
    BaseAnimController& player = *race.player;
    ASSERT_NEAR(player.gameplayAnimSpeed, 6, 0.05f);
    // The brake acts at once, with no frame run: 1.2 is a fifth of 6. The speed then climbs back
    // by itself.
    player.SlowDown(1);
    EXPECT_NEAR(player.gameplayAnimSpeed, 1.2f, 0.01f);
    RunFor(4);
    EXPECT_NEAR(player.gameplayAnimSpeed, 6, 0.05f);
    EXPECT_FALSE(player.isSlowDownActivated);

    int changes = 0;
    player.OnGameplaySpeedChangeEvent.Subscribe([&](auto*, float) { ++changes; });
    player.ChangeIncreaseSpeedTarget(0.5f, false, false);
    // Repeating the same factor raises no event. With true as the last argument the event comes
    // even though the target stays at 0.5 * 6 = 3.
    player.ChangeIncreaseSpeedTarget(0.5f, false, false);
    EXPECT_EQ(changes, 1);
    player.ChangeIncreaseSpeedTarget(0.5f, false, true);
    EXPECT_EQ(changes, 2);
    EXPECT_NEAR(player.GetGameplayAnimSpeed(), 3, 0.05f);
}

TEST(TrackRace, IsFastWhileTheScreenIsHeld) {
    const Screen screen;
    TrackRace race([](auto& player) {
        player.useInputToPlay = true;
        // Factor 1 applies while the finger is down and 0.5 once it is up, so a tap ends at 0.5 *
        // 6 = 3.
        player.inputDownUpPercentage = {1, 0.5f};
    });
    race.Start();
    Finger finger;
    finger.At(500, 500).Down().Up();
    EXPECT_NEAR(race.player->GetGameplayAnimSpeed(), 3, 0.05f);
    race.player->SetInGameJumpStatus(true);
    finger.Down().Up();  // a jump is always fast
    EXPECT_NEAR(race.player->GetGameplayAnimSpeed(), 6, 0.05f);
    // Ending the jump brings back the factor of the lifted finger without a new touch.
    race.player->SetInGameJumpStatus(false);
    EXPECT_NEAR(race.player->GetGameplayAnimSpeed(), 3, 0.05f);
}

TEST(TrackRace, StandsInPitStopSpot) {
    TrackRace race;
    race.Start();
    RunFor(4);
    race.player->SetPitStopArea(true, false);
    // The factor still counts when it is set after the kart has entered the area: 0.5 * 6 = 3.
    race.player->pitStopSpeedFactor = 0.5f;
    RunFor(4);
    EXPECT_NEAR(race.player->gameplayAnimSpeed, 3, 0.05f);
    race.player->StartPitStop({}, false);
    const float place = race.player->CurrentTime;
    RunFor(1);
    EXPECT_NEAR(race.player->CurrentTime, place, 0.1f);
    race.player->EndPitStop();
    // The kart has left its stop but not the area, so it goes on at 3 and covers 3 animation
    // seconds in this second.
    RunFor(1);
    EXPECT_NEAR(race.player->CurrentTime, place + 3, 0.2f);
    race.player->SetPitStopArea(false, false);
    RunFor(4);
    EXPECT_NEAR(race.player->gameplayAnimSpeed, 6, 0.05f);
}

TEST(TrackRace, UpgradesMakeFaster) {
    SmallEconomy().Open();
    const TrackRace race([](auto& player) {
        player.speedCurve = player.accelerationCurve = Curve::Linear(0, 0, 1, 10);
        player.maxUpgradeAfterLoop = 20;
    });
    SmallEconomy::Upgrades().SetEngineUpgradeIndex(3);
    SmallEconomy::Upgrades().SetTiresUpgradeIndex(2);
    EXPECT_NEAR(race.player->GetAnimationSpeed(), 2 * 6, 0.05f);  // 2.5 goes to the even number
    EXPECT_FLOAT_EQ(race.player->GetAnimationAcceleration(), 2.5f);
    // After a loop the upgrade step is measured against maxUpgradeAfterLoop: 2 of 20 is 0.1 on the
    // curve, a factor of 1, so the speed falls from 12 to 6.
    LevelSelectController::Instance()->SetTotalLoopCount(1);
    EXPECT_NEAR(race.player->GetAnimationSpeed(), 6, 0.05f);
    EXPECT_NEAR(race.player->GetAnimationSpeed(2, true, true, false), 2 * 6, 0.05f);  // of an opponent
}

TEST(TrackRace, KnowsTheBendsOfItsRoad) {
    // With an empty rotation curve the bend has to be measured from the road itself. The second
    // road is 2 * Pi * 20 long, about 125.7, the circumference of a circle of radius 20.
    const auto measure = [](GameplayAnimController& race) { race.rotationCurveY = {}; };
    const TrackRace straight(measure);
    EXPECT_EQ(straight.player->GetCurveRotation(0.5f), 0);
    const TrackRace bend(measure, TrackRace::RightBend(20));
    EXPECT_NEAR(bend.player->GetCurveRotation(0.5f), 1, 0.01f);
    EXPECT_NEAR(bend.player->AnimDistance(), 2 * Pi * 20, 0.1f);
}

TEST(TrackRace, IsNeverFoundInTheRunnerRace) {
    PlayEdition(Edition42);
    const TrackRace race;
    EXPECT_FALSE(GameplayAnimController::Instance());
    EXPECT_FALSE(GameplayAnimController::IsInstanceNotNull());
    // The race is still in scope, so its objects have to get through these frames while Instance()
    // yields nothing.
    RunFrames(3);
}

TEST(TrackRace, TheClockGoesOnAfterARevive) {
    SceneObject::Create("Revive")->Add<ReviveController>();
    TrackRace race;
    race.Start();
    RunFor(5);
    race.player->OnPlayerCrashed();
    ReviveController::ItsRevive = true;
    race.End();
    // The new race takes over the clock of the crashed one, set back by 0.75 s to 4.25.
    EXPECT_NEAR(TrackRace().player->RaceTimer(), 5 - 0.75, 0.1);
}

TEST(TrackRace, TakesTheVehicleOnEveryAttempt) {
    for (const bool isRevive : {false, true}) {
        SmallEconomy().Open();
        ReviveController::ItsRevive = isRevive;
        ReviveController::ReviveTime = 20;
        SceneObject* car = SmallEconomy::Roster().CarScript()->Host();
        auto* steering = car->Add<TransformMoveOnInput>();
        TrackRace race([](auto& player) { player.canRotateToDirection = true; });
        EXPECT_EQ(car->Parent(), race.player->playerParent);
        EXPECT_EQ(race.player->playerObject, car);
        EXPECT_FALSE(steering->canRotate);
        // ReviveTime is 20 in both rounds but moves the start only after a revive: 20 * 7.25 =
        // 145.
        EXPECT_NEAR(race.player->Position().z, isRevive ? 145 : 0, 0.1f);
        race.End();
    }
}

TEST(TrackRace, IsWonByAKartThatGetsPastTheGoalBetweenTwoFrames) {
    SmallEconomy().Open();
    SceneObject::Create("Goal")->Add<SceneTarget>();  // touches nothing
    TrackRace race;
    race.Start();
    race.player->SetCurrentPlaceIndex(1);
    // As the goal registers no touch, the win has to come from reaching the end of the road, a
    // little more than 100 / 6 = 16.7 s away.
    RunFor(20);
    EXPECT_TRUE(race.player->IsLevelEnd);
    EXPECT_TRUE(GameManager::win);
}

TEST(TrackRace, IsWonByAHairsBreadth) {
    SmallEconomy().Open();
    SceneObject::Create("Goal")->Add<SceneTarget>();
    TrackRace race;
    race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    race.Start();
    RunFor(1);
    EXPECT_EQ(race.player->CurrentPlaceIndex(), 2);
    // The place index was still 2 a moment ago; the win goes to the player because the rival has
    // not stopped yet.
    race.player->OnAnimStop(true);  // its nose is in, the rival's middle isn't yet
    EXPECT_TRUE(GameManager::win);
}
