/*
 * Plays the flat slingshot mode through SlingshotLevel, which is given the number of cars. Pull
 * stretches the band to a point and LetGo releases it; then a test lets time pass or ends the
 * car's run with TryGameOver. What follows is read from the sling's car index, the camera state,
 * the mission text and the GameManager flags. Several tests repeat or mix up these steps to show
 * that one shot costs one car.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "tests/support/SlingshotLevel.h"

using namespace engine;
using Board = BoardManager::Board;

TEST(Slingshot, TheBandFollowsTheFingerWithinItsLength) {
    const SlingshotLevel level(1);
    const struct {
        Vector2 finger, end;
        const char* stretch;
    } cases[] = {{{-13.5f, 10}, {-13.5f, 10}, "50%"}, {{-30, 10}, {-22, 10}, "100%"}, {{8, 10}, {-5, 10}, "0%"}};
    // The end of the band keeps between x = -5 and x = -22. A finger at -13.5 is 8.5 of these 17
    // units away, hence 50%; beyond either border the band stops and the finger goes on alone.
    for (const auto& [finger, end, stretch] : cases) {
        level.Pull(finger);
        EXPECT_NEAR(level.BandEnd().x, end.x, 0.2f) << stretch;
        EXPECT_NEAR(level.BandEnd().y, end.y, 0.2f) << stretch;
        EXPECT_EQ(level.Stretch(), stretch);
        EXPECT_NEAR(level.cars[0]->Position().x, level.BandEnd().x, 0.01f) << stretch;
    }
}

TEST(Slingshot, ShootsTheCarAlongTheBand) {
    const SlingshotLevel level(1);
    EXPECT_EQ(level.camera->targetRigid, level.cars[0]->carRigid);
    level.Pull({-7, 3});
    // Holding the band already counts as gameplay, but afterJump must wait for the release.
    EXPECT_TRUE(GameManager::inGameplay);
    EXPECT_FALSE(level.cars[0]->afterJump);
    level.LetGo();
    EXPECT_EQ(level.camera->state, CameraMove2D::State::follow);
    RunFrames(1);
    const Vector2 velocity = level.cars[0]->MyVelocity();
    // The pull goes down and left by equal parts, so the shot leaves at about 45 degrees.
    EXPECT_NEAR(velocity.x, velocity.y, 1);
    EXPECT_GT(velocity.x, 8);
    RunFor(3);
    EXPECT_EQ(level.BandEnd(), SlingshotLevel::Rest);
    EXPECT_FALSE(level.sling->IsEnabled());
}

TEST(Slingshot, EachCarThatCameToRestMakesRoomForTheNext) {
    const SlingshotLevel level(2);
    EXPECT_EQ(level.Missions().missionTxt->Text(), "1/2");
    EXPECT_FALSE(level.cars[1]->Host()->IsActive());
    level.Pull({-12, 10});
    level.LetGo();
    level.cars[0]->carRigid->drag = 1;  // no wall stops it here
    RunFor(1);
    // One second after the shot the car still moves, so the next one must not be called yet.
    EXPECT_EQ(level.sling->currentCarIndex, 0);
    RunFor(15);
    EXPECT_EQ(level.sling->currentCarIndex, 1);
    EXPECT_TRUE(level.cars[1]->Host()->IsActive());
    EXPECT_EQ(level.camera->state, CameraMove2D::State::slingshot);
    EXPECT_EQ(level.Missions().missionTxt->Text(), "2/2");

    // A second end of the same car must not push the index past the last car.
    level.cars[0]->TryGameOver();  // it is over already
    EXPECT_EQ(level.sling->currentCarIndex, 1);
    level.Pull({-12, 10});
    EXPECT_NEAR(level.cars[1]->Position().x, -12, 0.2f);
}

TEST(Slingshot, AFingerThatWasDownBeforeTheCarsTurnShootsNothing) {
    const SlingshotLevel level(2);
    level.Pull({-12, 10});
    level.LetGo();
    // This press belongs to no car in the sling. When the turn passes to the second car with the
    // finger still down, lifting it must not shoot that car; a new press has to come first.
    level.Pull({-12, 10});  // the first car still flies
    level.cars[0]->TryGameOver();
    level.LetGo();
    EXPECT_FALSE(level.cars[1]->afterJump);
    level.Pull({-12, 10});
    level.LetGo();
    EXPECT_TRUE(level.cars[1]->afterJump);
}

TEST(Slingshot, EndingARunTwiceCostsOneCar) {
    const SlingshotLevel level(2);
    level.Pull({-12, 10});
    level.LetGo();
    RunFor(1);
    // Both calls come without a frame between them, so the second finds the change of cars still
    // under way.
    for (int tap = 0; tap < 2; ++tap) GameManager::Instance()->ButtonSoftResetGameplay();
    RunFor(1);
    EXPECT_FALSE(level.cars[0]->IsEnabled());
    EXPECT_TRUE(level.cars[1]->IsEnabled());
    EXPECT_EQ(level.sling->currentCarIndex, 1);
}

TEST(Slingshot, ATapIsNoShot) {
    const SlingshotLevel level(2);
    const Vector3 hook = level.cars[0]->Position();
    // One unit past the start of the stretch is about 6%, too little for a shot. The car goes back
    // to its hook and keeps its turn, and the later pull to -12, about 41%, does shoot.
    level.Pull({-6, 10});
    level.LetGo();
    RunFor(2);
    EXPECT_FALSE(level.cars[0]->afterJump);
    EXPECT_NEAR(Distance(level.cars[0]->Position(), hook), 0, 0.1f);
    EXPECT_EQ(level.BandEnd(), SlingshotLevel::Rest);
    EXPECT_EQ(level.sling->currentCarIndex, 0);
    level.Pull({-12, 10});
    level.LetGo();
    EXPECT_TRUE(level.cars[0]->afterJump);
}

TEST(Slingshot, AfterTheWinThePictureStaysWithTheWrecks) {
    const SlingshotLevel level(2);
    level.Pull({-20, 10});
    level.LetGo();
    RunFor(0.5);
    level.Missions().LiveOpsSuccess();
    EXPECT_EQ(level.Stretch(), "");
    // With the win already reported, the end of this car must neither bring up the second one nor
    // take the camera back to the sling.
    level.cars[0]->TryGameOver();
    RunFor(2);
    EXPECT_EQ(level.camera->state, CameraMove2D::State::follow);
    EXPECT_FALSE(level.cars[1]->Host()->IsActive());
}

TEST(Slingshot, TheModeEndsAfterTheLastShot) {
    const SlingshotLevel level(1);
    level.Pull({-20, 10});
    level.LetGo();
    level.cars[0]->TryGameOver();
    // The end comes about two seconds after the last car: not yet at 1.9, but done at 2.2.
    RunFor(1.9);
    EXPECT_TRUE(GameManager::inGameplay);
    RunFor(0.3);
    EXPECT_EQ(level.Missions().missionTxt->Text(), "OUT OF AMMO");
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_EQ(BoardManager::Instance()->CurrentBoard(), Board::liveOps_resultPage);
    // The index must stay on a car that exists even when no further one is left.
    EXPECT_EQ(level.sling->CurrentCar(), level.cars[0]);
}

TEST(Slingshot, TheBonusLevelIsLeftAfterTheLastShot) {
    const SlingshotLevel level(1, Edition05);
    level.Pull({-20, 10});
    level.LetGo();
    level.cars[0]->TryGameOver();
    // This edition waits longer: the text is already there at 4.9 seconds, while liveOps lasts
    // until about five.
    RunFor(4.9);
    EXPECT_EQ(level.Missions().missionTxt->Text(), "OUT OF AMMO");
    EXPECT_TRUE(GameManager::liveOps);
    RunFor(0.3);
    EXPECT_FALSE(GameManager::liveOps);
}

TEST(Slingshot, ACarThatBreaksAfterTheLastShotStillWins) {
    const SlingshotLevel level(1);
    level.Pull({-20, 10});
    level.LetGo();
    level.cars[0]->TryGameOver();
    RunFor(1);
    // The win arrives one second into the wait for the end, which must then not declare the
    // ammunition spent.
    level.Missions().LiveOpsSuccess();
    RunFor(2);
    EXPECT_NE(level.Missions().missionTxt->Text(), "OUT OF AMMO");
    EXPECT_EQ(Clock::TimeScale(), 1.4f);
}

TEST(Slingshot, TheEngineUpgradeMakesItStronger) {
    const SlingshotLevel level(1);
    level.sling->useSlingshotForceCurve = true;
    // The finger lies beyond the band's length, so this is a shot at full stretch.
    level.Pull({-30, 10});
    level.LetGo();
    EXPECT_FLOAT_EQ(level.sling->phase0Speed, 1.11f);
    EXPECT_FLOAT_EQ(level.sling->phase1Speed, 1.48f);
    // The product comes to 44.4, and the car may differ from it by 3.
    EXPECT_NEAR(level.cars[0]->MyVelocity().x, 111000 * 0.02f / 50, 3);
}
