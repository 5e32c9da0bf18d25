/*
 * Covers road and rail scenery: a trailer that breaks loose, wheels that are only shown, people
 * walking along clips, and a train's sounds. The tests build small rigs from plain objects, set
 * the component's fields before its first frame, and then compare positions, events or played
 * clips after some time. The fixture only chooses the edition, so a test that needs one of the run
 * flags sets it itself.
 */
#include <gtest/gtest.h>

#include "engine/audio/Audio.h"
#include "game/core/flow/GameManager.h"
#include "game/level/props/KinematicRigid.h"
#include "game/level/scenery/PeopleSpawner.h"
#include "game/level/scenery/Trailer.h"
#include "game/level/scenery/TrailerPhysics.h"
#include "game/level/scenery/TrainSfx.h"
#include "game/level/scenery/WheelPositionAdjuster.h"
#include "game/vehicles/props/EnableRandomChild.h"
#include "tests/support/Edition.h"
#include "tests/support/Frames.h"
#include "tests/support/PlayerCar.h"

using namespace engine;

namespace {

class Traffic : public testing::Test {
protected:
    void SetUp() override { PlayEdition(Edition01); }
};

TEST_F(Traffic, OnlyTheVehicleBreaksAHitch) {
    // The load is a prop that goes loose only when this flag is set.
    GameManager::wasInGameplay = true;
    SceneObject* truck = SceneObject::Create("Truck");
    SceneObject* object = Thing("Trailer", truck).Box(2, 2, 2).Kinematic().Weightless().Place();
    // The load hangs 1.5 m above the trailer's top, so it is out of reach of the bodies sent at
    // the trailer and comes loose through the list.
    auto* load = Thing("Load").At(0, 3, 0).Box(1, 1, 1).Dynamic().Weightless().Place()->Add<KinematicRigid>();
    auto* trailer = object->Add<TrailerPhysics>();
    trailer->joint = object->Add<CharacterJoint>();
    trailer->relatedKinematics = {load};
    int detached = 0;
    trailer->OnTrailerDetached.Subscribe([&detached] { ++detached; });
    // The trailer stays under the truck at first and is on its own, no longer kinematic, about a
    // second later. That alone doesn't count as detached.
    RunFor(0.9);
    EXPECT_EQ(object->Parent(), truck);
    RunFor(0.2);
    EXPECT_EQ(object->Parent(), nullptr);
    EXPECT_FALSE(object->Get<Body>()->kinematic);

    // Starts the body 4 m behind the origin at 10 m/s. The stone's front has 2.5 m to go to the
    // trailer, a quarter of the half second.
    const auto hit = [](Body* body) {
        body->SetPosition({0, 0, -4});
        body->SetVelocity({0, 0, 10});
        RunFor(0.5);
    };
    hit(Thing("Stone").At(0, 0, -4).Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>());
    EXPECT_EQ(detached, 0);
    // Parked far behind so that it touches nothing before the flag has been set.
    PlayerCar car({0, 0, -40});
    trailer->detachTrailerOnHit = false;
    hit(car.body);
    EXPECT_EQ(detached, 0);
    trailer->detachTrailerOnHit = true;
    hit(car.body);
    EXPECT_EQ(detached, 1);
    EXPECT_FALSE(load->rigid->kinematic);
    EXPECT_EQ(object->Get<CharacterJoint>(), nullptr);
    // The joint is gone by now, so another hit must not raise the event again.
    hit(car.body);
    EXPECT_EQ(detached, 1);
}

TEST_F(Traffic, TrailerWheelsShowWhereTheSimulatedOnesAre) {
    Ground();
    const PlacedCar car = Car().At(0, 1, 0).Place();
    // The rim is the second child, and it is the one that must move with the wheel; the order in
    // which they are made matters.
    for (Wheel* wheel : car.wheels)
        for (const char* part : {"Dust", "Rim"}) SceneObject::Create(part, wheel->Host());
    auto* trailer = car.object->Add<Trailer>();
    // Each rim takes its rotation from this one wheel, while its position comes from its own
    // wheel.
    trailer->wheelToCopyRotation = car.wheels[0];
    car.body->SetVelocity({0, 0, 5});
    RunFor(1);
    for (Wheel* wheel : car.wheels) {
        const SceneObject* rim = wheel->Host()->Child(1);
        EXPECT_LT(Distance(rim->Position(), wheel->VisiblePose().position), 0.2f);
        EXPECT_EQ(rim->Rotation(), car.wheels[0]->Host()->Child(1)->Rotation());
    }
    // Without this, rims that had stayed still would pass the equal rotation check as well.
    EXPECT_NE(car.wheels[1]->Host()->Child(1)->Rotation(), car.object->Rotation()) << "they roll";
}

TEST_F(Traffic, ShownWheelsStayOnTheGround) {
    SceneObject* ground = Thing("Ground").At(0, -1, 0).Box(10, 1, 10).Layer(Layers::Number("Ground")).Place();
    SceneObject* car = SceneObject::Create("Car");
    SceneObject* wheel = SceneObject::Create("Wheel", car);
    wheel->SetLocalPosition({0, 0.3f, 0});
    car->Add<WheelPositionAdjuster>()->wheelTransforms = {wheel};
    struct Case {
        float ground, wheel;
    };
    // Its radius is 0.49, and it is at most 0.25 high.
    for (const Case& one : {Case{-0.6f, -0.11f}, {-0.4f, 0.09f}, {0, 0.25f}, {-5, 0.25f}}) {
        // The box is 1 m high, so its centre is half a metre below the wanted surface. Ground at
        // -0.6 puts the wheel at -0.6 + 0.49 = -0.11, and 0 would give 0.49 but is held to 0.25.
        // At -5 the wheel goes to 0.25 too, not down to -4.51.
        ground->SetPosition({0, one.ground - 0.5f, 0});
        RunFrames(2);
        EXPECT_NEAR(wheel->LocalPosition().y, one.wheel, 0.002f) << one.ground;
    }
}

/// A clip that moves its object by so many metres in 10 s.
AnimationClip* Route(float metres) {
    auto* clip = Make<AnimationClip>("Route", 10.0f, WrapMode::Loop);
    ClipTrack way;
    way.value = "position";
    way.keys = {{0, 0, 0, 0}, {10, 0, 0, metres}};
    // Straight lines between the keys keep the speed even: 10 metres in 10 s are 1 m/s at normal
    // playing speed.
    way.linear = true;
    clip->tracks = {way};
    return clip;
}

TEST_F(Traffic, PeopleWalkAlikeOnAllRoutes) {
    auto* spawner = SceneObject::Create("People")->Add<PeopleSpawner>();
    spawner->pathAnimsPrefabsParent = SceneObject::Create("Routes");
    spawner->peoplePrefabsParent = SceneObject::Create("Persons");
    // The routes are filled in this order with four people each, so paths 0, 4 and 8 are the first
    // on the 10 m, 40 m and zero length routes.
    for (float metres : {10.0f, 40.0f, 0.0f})
        SceneObject::Create("Route", spawner->pathAnimsPrefabsParent)->Add<ClipPlayer>()->clips = {Route(metres)};
    SceneObject* person = SceneObject::Create("Person", spawner->peoplePrefabsParent);
    person->Add<EnableRandomChild>()->shuffleOnlyManually = true;
    for (const char* look : {"Hat", "Cap"}) SceneObject::Create(look, person);
    spawner->peopleCountPerPath = 4;
    RunFrames(1);
    ASSERT_EQ(spawner->peoplesPaths.size(), 12u);
    EXPECT_FALSE(spawner->peoplePrefabsParent->IsActive());
    const auto& paths = spawner->peoplesPaths;
    // The third of four people starts at 2/4 of the 10 m route.
    EXPECT_NEAR(paths[2]->Position().z, 5, 0.6f) << "half the way, a little uneven";
    const SceneObject* walker = paths[0]->Child(0);
    // Exactly one of the two looks is on, though the component is set to shuffle only when told
    // to.
    EXPECT_NE(walker->Child(0)->IsActive(), walker->Child(1)->IsActive());
    std::vector<float> before;
    for (SceneObject* path : paths) before.push_back(path->Position().z);
    RunFor(1);
    // Unscaled, the clips would move at 1 and 4 m/s. Both walkers make 2.267 m in a second, so the
    // playing speed is fitted to each route's length.
    EXPECT_NEAR(paths[0]->Position().z - before[0], 2.267f, 0.01f);
    EXPECT_NEAR(paths[4]->Position().z - before[4], 2.267f, 0.01f);
    // With no length there is no walking speed to fit, and the path must stay at a plain 0.
    EXPECT_EQ(paths[8]->Position().z, 0) << "a route that leads nowhere";
}

TEST_F(Traffic, TrainRollsJumpsAndBlowsItsHorn) {
    PlayerCar car;
    auto* train = car.drive->Host()->Add<TrainSfx>();
    car.drive->rigid = car.body;
    train->trainLoopAtRails = Make<AudioClip>("Rails", 1.0f);
    train->trainHorns = {Make<AudioClip>("Horn", 1.0f)};
    train->hornParticle = SceneObject::Create("Steam")->Add<ParticleSystem>();
    train->hornParticle->emitting = false;
    train->useHornParticlePattern = true;
    // Falls from 1 to 0 within a second. The steam therefore starts with the horn and stops before
    // the curve ends, within 0.6 s.
    train->hornParticleAnimPattern = {Curve::Linear(0, 1, 1, 0)};
    RunFrames(2);
    EXPECT_FALSE(train->trainLoopAtRailsAS->IsPlaying());
    GameManager::inGameplay = true;
    car.body->SetVelocity({0, 0, 5});
    RunFor(3);
    EXPECT_TRUE(train->trainLoopAtRailsAS->IsPlaying());
    EXPECT_NEAR(train->trainLoopAtRailsAS->pitch, 0.6f, 0.001f);
    // Mute is the opposite of the setting. Ending with true leaves the sound on for the horn
    // below.
    for (bool isOn : {false, true}) {
        SfxManager::SetSfxEnabled(isOn);
        RunFrames(1);
        EXPECT_NE(train->trainLoopAtRailsAS->mute, isOn);
    }

    car.drive->afterJump = true;
    RunFor(0.4);
    EXPECT_FALSE(train->trainLoopAtRailsAS->IsPlaying());
    EXPECT_FALSE(train->trainHornsAS[0]->IsPlaying());
    // The horn comes some time after the jump, so the test waits up to 2 s for it and goes on in
    // the first frame it plays.
    for (int i = 0; i < 100 && !train->trainHornsAS[0]->IsPlaying(); ++i) RunFrames(1);
    EXPECT_TRUE(train->hornParticle->emitting);
    RunFor(0.6);
    EXPECT_FALSE(train->hornParticle->emitting) << "by its pattern";
    RunFor(3);
    // The last clip started is still the horn 3.6 s later, so the rails loop has not come back.
    EXPECT_EQ(Audio::Played().back().clip, train->trainHorns[0]) << "once, and no more rails";
}

}  // namespace
