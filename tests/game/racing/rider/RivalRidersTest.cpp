/*
 * Checks when a rival rider rides, falls and gives points. Rival puts one body and one shape on a
 * rider under its racer; while it rides, the body is kinematic and the shape is a trigger. A hit
 * by the player's car takes the rider off its parent, destroys the racer and hands body and shape
 * back to physics. Tests put a PlayerCar in the way and run a few frames for the contact to be
 * noticed.
 */
#include <gtest/gtest.h>

#include "game/economy/scoring/PointsManager.h"
#include "game/racing/rider/OpponentAnimController.h"
#include "game/racing/rider/OpponentBackwardsAnimController.h"
#include "game/racing/track_race/OpponentGameplayBackwardsAnimController.h"
#include "tests/game/racing/rider/RiddenRacer.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

/// A rider of one body and one shape at the origin.
template <class Rider, class Racer>
struct Rival : RacerWithRider<Rider, Racer> {
    // The lambda fills both in while the base constructor runs, before the members' own
    // initialisers have their turn. An initialiser here, even nullptr, would wipe out the
    // pointers.
    Body* body;
    BoxCollider* shape;

    explicit Rival(const std::function<void(Rider&)>& settings = {})
        : RacerWithRider<Rider, Racer>({"RideLoop", "Idle"}, [&](Rider& rider) {
              shape = rider.Host()->template Add<BoxCollider>();
              body = rider.Host()->template Add<Body>();
              body->useGravity = false;
              rider.addVelocityOnCollision = {body};
              if (settings) settings(rider);
          }) {}
    bool IsOff() const { return !this->rider->Host()->Parent(); }
};
using Opponent = Rival<OpponentAnimController, OpponentGameplayAnimController>;
using Oncoming = Rival<OpponentBackwardsAnimController, OpponentGameplayBackwardsAnimController>;

}  // namespace

TEST(RivalRiders, RideIdleBeforeTheRace) {
    const Opponent opponent;
    EXPECT_EQ(opponent.Shown(), "Idle");
    EXPECT_TRUE(opponent.body->kinematic);
    EXPECT_TRUE(opponent.shape->isTrigger);
}

template <class Rival>
static void ExpectFallOnce() {
    World::StartAfresh();
    const Rival rival;
    // The crate stands where the rider is, but it isn't the player's car, so nothing falls.
    Thing("Crate").Box(1, 1, 1).Kinematic();
    RunFrames(2);
    EXPECT_FALSE(rival.IsOff());

    const PlayerCar car;
    RunFrames(2);
    EXPECT_TRUE(rival.IsOff());
    EXPECT_FALSE(rival.rider->IsEnabled());
    EXPECT_TRUE(rival.racer->IsDestroyed());
    EXPECT_FALSE(rival.body->kinematic);
    EXPECT_FALSE(rival.shape->isTrigger);
}

TEST(RivalRiders, FallWhenThePlayerHitsThem) {
    ExpectFallOnce<Opponent>();
    ExpectFallOnce<Oncoming>();
}

TEST(RivalRiders, StayOnTheirWheelsInThePitLane) {
    const Opponent opponent;
    opponent.racer->isInPitStopArea = true;
    const PlayerCar car;
    RunFrames(2);
    EXPECT_FALSE(opponent.IsOff());
}

TEST(RivalRiders, AreThrownWithTheVehicle) {
    // Both ends of the random range are the same, so the upward throw is exactly 3, and with
    // gravity off it stays 3.
    const Opponent opponent([](auto& rider) { rider.addLocalVelocityRand.randoms = {{{0, 3, 0}, {0, 3, 0}}}; });
    opponent.race.player->isPlayingAnim = false;  // the vehicle moves by itself
    opponent.racer->SetEnabled(true);
    const PlayerCar car({0, 0, -3});
    car.body->SetVelocity({0, 0, 20});
    RunFrames(10);
    ASSERT_TRUE(opponent.IsOff());
    EXPECT_NEAR(opponent.body->Velocity().y, 3, 0.1f);
    // A hit at 20 passes on between 10.94 (20 * 0.875 * 0.625) and 14.06 (20 * 1.125 * 0.625).
    // Half a second at the lower speed covers about 5.5, hence the later check for more than 4.
    EXPECT_GE(opponent.body->Velocity().z, 20 * 0.875f * 0.625f);
    EXPECT_LE(opponent.body->Velocity().z, 20 * 1.125f * 0.625f);
    RunFor(0.5f);
    EXPECT_GT(opponent.body->Position().z, 4);  // its racer doesn't hold it
}

TEST(RivalRiders, GivePoints) {
    // A range that begins at 0 gives neither points nor tag, even with 20 as its upper end; {10,
    // 11} has to give exactly 10.
    for (const auto& [range, points] : {std::pair{Extensions::IntPair{10, 11}, 10}, {Extensions::IntPair{0, 20}, 0}}) {
        World::StartAfresh();
        auto* score = SceneObject::Create("Score")->Add<PointsManager>();
        score->enabledPointsType[size_t(PointsManager::PointsType::hit)] = true;
        const Opponent opponent([&](auto& rider) { rider.pointsToAdd = range; });
        EXPECT_EQ(opponent.rider->Host()->tag == RearWheelDrive::hitPointAddedTag, points > 0);
        GameManager::inGameplay = true;
        const PlayerCar car;
        RunFrames(5);
        EXPECT_EQ(score->currentPoints[size_t(PointsManager::PointsType::hit)], points);
    }
}
