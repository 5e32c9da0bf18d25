/*
 * Places props in a small physics scene, lets the player's vehicle or a direct call strike them,
 * and checks both their body state and the score. The fixture sets the edition and the two run
 * flags and makes the score component, whose hit slot the tests read back as one total. A prop
 * begins kinematic, is switched to dynamic by a hit, and can take the props in its lists along.
 * Rotators follow the same pattern, but a hit switches them off.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/props/KinematicRigid.h"
#include "game/level/props/Rotate.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

class Props : public testing::Test {
protected:
    void SetUp() override {
        PlayEdition(Edition01);
        // Both flags are needed for a hit to count: with wasInGameplay cleared, as one test below
        // does, a struck crate stays kinematic.
        GameManager::wasInGameplay = GameManager::inGameplay = true;
        score = SceneObject::Create("Score")->Add<PointsManager>();
        score->enabledPointsType.fill(true);
    }
    int HitPoints() const { return score->currentPoints[size_t(PointsManager::PointsType::hit)]; }

    static KinematicRigid* Crate(float z, float x = 0) {
        auto* crate = Thing("Crate").At(x, 0, z).Box(1, 1, 1).Dynamic(20).Weightless().Place()->Add<KinematicRigid>();
        // The award is drawn from 10 up to but not including 20, so the tests check a range. Equal
        // ends, as in {7, 7}, give that very number.
        crate->pointsToAdd = {10, 20};
        return crate;
    }
    static float Speed(const KinematicRigid* crate) { return crate->rigid->Velocity().z; }

    PointsManager* score = nullptr;
};

TEST_F(Props, CrateStandsUntilTheVehicleComesAndThenFliesOffOnce) {
    KinematicRigid* crate = Crate(10);
    // The stone overlaps the crate from the start, so the crate's unchanged position can't come
    // from a lack of contact.
    auto* stone = Thing("Stone").At(0, 0.3f, 10).Box(1, 1, 1).Dynamic().Weightless().Place();
    RunFor(0.5);
    EXPECT_EQ(crate->Position(), Vector3(0, 0, 10)) << "others pass through";
    EXPECT_EQ(HitPoints(), 0);
    Destroy(stone);

    PlayerCar car;
    car.body->SetVelocity({0, 0, 20});
    RunFor(1);
    EXPECT_GT(Speed(crate), 10);
    EXPECT_GE(HitPoints(), 10);
    EXPECT_LT(HitPoints(), 20);
    const int points = HitPoints();
    // The crate is already loose, so a further call must add nothing. The earlier total is kept
    // for comparison because the award is random.
    crate->EnableRigid(Vector3(), true);
    EXPECT_EQ(HitPoints(), points);
}

TEST_F(Props, NothingHappensBeforeTheFirstRun) {
    GameManager::wasInGameplay = false;
    KinematicRigid* crate = Crate(5);
    PlayerCar car;
    // At 20 m/s the car could cover 10 m in the half second, well past the crate at 5, so it is
    // the flag that holds the crate.
    car.body->SetVelocity({0, 0, 20});
    RunFor(0.5);
    EXPECT_TRUE(crate->rigid->kinematic);
}

TEST_F(Props, RelatedPropsComeAlongWithoutPointsAndRingsEnd) {
    // The crates stand 10 m apart in x, so they can affect each other only through their lists.
    // First and second name each other, and the call has to return in spite of that ring.
    KinematicRigid *first = Crate(5), *second = Crate(5, 10), *third = Crate(5, 20), *sleeper = Crate(5, 30);
    first->relatedKinematics = {second};
    second->relatedKinematics = {first, third};
    first->callRelatedRecursively = false;
    third->relatedKinematicsOnFirstHit = {sleeper};
    RunFrames(3);
    first->EnableRigid(Vector3(), true, true);
    EXPECT_FALSE(second->rigid->kinematic);
    EXPECT_TRUE(third->rigid->kinematic) << "not asked to pass it on";
    // Two awards would make at least 10 + 10 = 20, so a total below 20 shows that the second crate
    // added none.
    EXPECT_LT(HitPoints(), 20);

    sleeper->EnableRigid();
    EXPECT_TRUE(sleeper->rigid->kinematic) << "sleeps until the third has touched something";
    third->EnableRigid();
    // The wall is put right where the third crate is, to give it its first touch.
    Thing("Wall").At(20, 0, 5).Box(1, 1, 1);
    RunFor(2.5);
    sleeper->EnableRigid();
    EXPECT_FALSE(sleeper->rigid->kinematic);
}

TEST_F(Props, FlatPropsScoreForRelatedOnesToo) {
    const auto crate = [](float x) {
        SceneObject* object = Thing("Crate").At(x, 0, 0).Place();
        object->Add<BoxCollider2D>();
        object->Add<Body2D>()->gravityScale = 0;
        auto* prop = object->Add<KinematicRigid>();
        // Unlike the 3D crates above, related flat props do add their points, so one hit gives 3 *
        // 7 = 21.
        prop->pointsToAdd = {7, 7};
        return prop;
    };
    KinematicRigid *first = crate(0), *second = crate(10), *third = crate(20);
    first->relatedKinematics = {second, third};
    second->relatedKinematics = {first};
    SceneObject* car = Thing("Car").At(-5, 0, 0).Layer(Layers::Number("car2D")).Place();
    car->Add<BoxCollider2D>();
    auto* body = car->Add<Body2D>();
    body->gravityScale = 0;
    RunFrames(2);
    EXPECT_EQ(third->rigid2D->type, Body2D::Type::Kinematic);
    // From x = -5 the car gets to about 5 at most in half a second, so it can't reach the third
    // crate at 20 itself.
    body->SetVelocity({20, 0});
    RunFor(0.5);
    EXPECT_EQ(third->rigid2D->type, Body2D::Type::Dynamic);
    EXPECT_EQ(HitPoints(), 21);
}

TEST_F(Props, RotatorsThatNameEachOtherStopTogether) {
    Rotate* pair[2];
    for (Rotate*& rotator : pair) {
        rotator = Thing("Fan").At(0, 0, 5).Box(1, 1, 1).Place()->Add<Rotate>();
        rotator->rotateSpeed = {0, 0, 90};
    }
    pair[0]->disableWithCollision = {pair[1]};
    pair[1]->disableWithCollision = {pair[0]};
    pair[0]->disableOnCollision = true;
    // The upper end is left out, so {5, 6} can give only 5 and the total can be compared exactly.
    pair[0]->pointsToAdd = {5, 6};
    RunFrames(1);
    // Rotation that followed the scaled clock would reach only 45 degrees in this second instead
    // of 90.
    Clock::SetTimeScale(0.5f);
    RunFor(1);
    EXPECT_NEAR(pair[0]->Host()->Angles().z, 90, 5) << "slow motion doesn't slow it";
    Clock::SetTimeScale(1);
    PlayerCar car({0, 0, 3});
    car.body->SetVelocity({0, 0, 20});
    RunFor(0.5);
    EXPECT_FALSE(pair[0]->IsEnabled());
    EXPECT_FALSE(pair[1]->IsEnabled());
    EXPECT_EQ(HitPoints(), 5);
}

}  // namespace
