/*
 * Checks the points that a race pays for the place at the finish. The helpers set the racers'
 * clips to a chosen distance from the end of the road, frame by frame, while the game itself
 * judges place and prize.
 */
#include "PackagedGame.h"
#include "engine/physics/Collider.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/OpponentGameplayAnimController.h"

using namespace engine;

using KartPrize = PackagedGame;

/// It stays there.
static void PutOnRoad(const BaseAnimController& racer, float metresToEnd) {
    const auto& race = *GameplayAnimController::Instance();
    // The race distance covers only the part after the start, so it is scaled up to the whole
    // clip. For example, 900 metres with a start at 0.1 make a road of 1000, and 7 metres to the
    // end is 0.993 of the clip.
    const float length = race.AnimDistance() / (1 - race.startTimeNormalized());
    ClipState& road = *racer.gameAnim->State(racer.gameAnimName);
    road.SetTime(race.AnimLength() * (1 - std::max(metresToEnd, 0.0f) / length));
    road.speed = 0;
}

/// Where nobody pushes another: that would pay, too.
static void StartRace() {
    GameManager::Instance()->StartGameplay();
    RunFor(1);
    for (const auto* rival : FindAll<OpponentGameplayAnimController>())
        for (Collider* body : rival->AllBelow<Collider>()) body->SetEnabled(false);
}

static int Points() {
    return PointsManager::Instance()->currentPoints[size_t(PointsManager::PointsType::hit)];
}

TEST_F(KartPrize, IsThatOfThePlaceHoweverLateItWasTaken) {
    constexpr float speed = 60;      // metres per second
    constexpr float overtaking = 7;  // metres to the end of the road, 3 to the line
    Install("Edition47");
    for (const double frameTime : {1 / 60.0, 0.1}) {
        Start();
        StartRace();
        const auto& race = *GameplayAnimController::Instance();
        const int before = Points();
        // A frame of 0.1 covers 6 metres, so left goes 21, 15, 9, 3. The last step passes the
        // rivals at 7 and the line at 4 within one frame.
        for (float left = 21; race.isPlayingAnim; left -= speed * float(frameTime)) {
            PutOnRoad(race, left);
            for (const auto* rival : FindAll<OpponentGameplayAnimController>()) PutOnRoad(*rival, overtaking);
            RunFrames(1, frameTime);
        }
        RunFrames(int(2 / frameTime), frameTime);
        EXPECT_EQ(race.CurrentPlaceIndex(), 1);
        EXPECT_EQ(Points() - before, 500) << frameTime;
    }
}

TEST_F(KartPrize, IsPaidOnceToWhoGivesUpBeforeTheLineAndIsOvertaken) {
    constexpr int first = 500, second = 300;
    constexpr float giveUp = 6;  // metres to the end of the road, 2 to the line
    Install("Edition47");
    Start();
    StartRace();
    const auto& race = *GameplayAnimController::Instance();
    const int before = Points();
    for (float left = 20; left >= giveUp; left -= 0.5f) {
        PutOnRoad(race, left);
        for (const auto* rival : FindAll<OpponentGameplayAnimController>()) PutOnRoad(*rival, 40);
        RunFrames(1);
    }
    // The rivals stand 40 metres from the end, so giving up here has to pay the first place.
    GameManager::Instance()->ButtonSoftResetGameplay();
    RunFor(0.3);
    EXPECT_GE(Points() - before, first);
    // A rival reaches the end and the place drops to 2, yet the gain must stay under 800: the
    // second prize does not come on top.
    PutOnRoad(*FindFirst<OpponentGameplayAnimController>(), 0);
    RunFor(0.3);
    EXPECT_EQ(race.CurrentPlaceIndex(), 2);
    EXPECT_LT(Points() - before, first + second);
}
