/*
 * Sends a vehicle or a rival into the volumes that end a run and checks what follows: the win, the
 * burst, the points, the slowed time and the state left behind. Most tests start a run, put a
 * trigger across the way and either drive into it or call the goal directly. Outcomes are largely
 * kept in static members such as GameManager::win and FinishTarget::IsDone. That is why one test
 * starts a fresh world for each volume, and others check that removing a goal clears its state.
 */
#include <gtest/gtest.h>

#include "game/economy/scoring/PointsAddScript.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/goals/BonusCaterpillar.h"
#include "game/level/goals/FinishBrick.h"
#include "game/level/goals/FinishSlowMotionTrigger.h"
#include "game/level/goals/FinishTarget.h"
#include "game/level/goals/SceneTarget.h"
#include "game/level/volumes/DestroyTrigger.h"
#include "game/level/volumes/SpikesTrigger.h"
#include "game/level/volumes/TriggerReset.h"
#include "game/racing/track_race/OpponentGameplayAnimController.h"
#include "tests/support/StartedRun.h"
#include "tests/support/TrackRace.h"

using namespace engine;

namespace {

/// A trigger across the way, 10 m ahead.
template <class T>
T* Ahead() {
    return Thing("Ahead").At(0, 0, 10).Box(20, 20, 1).Trigger().Place()->Add<T>();
}

// The pieces hang in the air at a height of 5, 3 m apart so that they do not touch. Being
// kinematic, they stay there until something releases them.
SceneObject* Pieces(int count) {
    SceneObject* holder = SceneObject::Create("Pieces");
    for (int i = 0; i < count; ++i) Thing("Piece", holder).At(float(3 * i), 5, 12).Box(1, 1, 1).Kinematic();
    return holder;
}

// Keeps whoever the win event names last; a null winner means that it was not raised or named
// nobody.
struct Witness : Component {
    SceneObject* winner = nullptr;
    void Saw(SceneObject* who) { winner = who; }
};

}  // namespace

TEST(Goal, HitWinsBurstsAndEndsTheRun) {
    StartedRun run;
    auto* goal = Ahead<SceneTarget>();
    SceneObject* pieces = Pieces(3);
    goal->shatterParent = pieces;
    auto* witness = SceneObject::Create("Witness")->Add<Witness>();
    SceneTarget::sceneWinEventStaticEvent.Subscribe(witness, &Witness::Saw);
    // The goal hides its pieces within this frame, before anything has hit it.
    RunFrames(1);
    EXPECT_FALSE(pieces->IsActive());
    EXPECT_TRUE(run.DriveToTheEnd(30));
    EXPECT_TRUE(GameManager::win);
    EXPECT_EQ(witness->winner, run.car->Host());
    EXPECT_FALSE(goal->Host()->IsActive());
    EXPECT_TRUE(pieces->IsActive());
    // They began at 5, so having dropped shows that they are no longer kinematic.
    EXPECT_LT(pieces->Child(0)->Position().y, 4.9f) << "they fall";
}

TEST(Goal, PaysWhicheverPartOfThePlayerCameFirst) {
    StartedRun run;
    auto* points = SceneObject::Create("Points")->Add<PointsManager>();
    points->enabledPointsType.fill(true);
    auto* goal = Ahead<SceneTarget>();
    goal->Host()->Add<PointsAddScript>()->pointsToAdd = {800, 801};
    RunFrames(1);
    // No collider is passed, so the goal cannot know which part of the player came. The first
    // amount, 800, must be paid.
    goal->ForceHitTarget();
    EXPECT_EQ(points->currentPoints[size_t(PointsManager::PointsType::hit)], 800);
}

TEST(Goal, BurstsWithoutAWinWhenTheRunIsOver) {
    StartedRun run;
    auto* goal = Ahead<SceneTarget>();
    goal->shatterParent = Pieces(1);
    RunFrames(1);
    // Marks the run as over before the hit: the goal still bursts but must not grant a win.
    run.car->hasReseted = true;
    goal->ForceHitTarget();
    EXPECT_TRUE(goal->shatterParent->IsActive());
    EXPECT_FALSE(GameManager::win);
}

TEST(Goal, ABrickWinsWhenTheVehicleKnocksItOver) {
    StartedRun run(Edition16);
    // Given a value other than 0, so that the win can be seen to clear it.
    GameManager::Instance()->SetAttemptsPerLevel(3);
    SceneObject* brick = Thing("Brick").At(0, 0, 10).Box(2, 2, 1).Kinematic().Trigger().Place();
    brick->Add<FinishBrick>();
    run.body->SetVelocity({0, 0, 20});
    RunFor(1);
    EXPECT_TRUE(GameManager::win);
    EXPECT_EQ(GameManager::Instance()->AttemptsPerLevel(), 0);
    // The brick is a kinematic trigger until it is hit; afterwards physics moves it, so it can
    // topple.
    EXPECT_FALSE(brick->Get<Body>()->kinematic);
}

TEST(Goal, LetsRivalsThroughBeforeTheirLastLap) {
    TrackRace race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    auto* shape = rival->playerParent->Add<BoxCollider>();
    auto* goal = Ahead<SceneTarget>();
    race.Start();
    // The trigger is called directly with the rival's collider. Halfway through, the rival passes
    // without effect; at 0.95 the same contact ends the level for it.
    rival->CurrentNormalizedTime = 0.5f;
    goal->OnTriggerEnter(*shape);
    EXPECT_FALSE(rival->IsLevelEnd);
    rival->CurrentNormalizedTime = 0.95f;
    goal->OnTriggerEnter(*shape);
    EXPECT_TRUE(rival->IsLevelEnd);
}

TEST(Goal, DrawsTheVehicleToItsRestingSpot) {
    StartedRun run;
    auto* goal = Ahead<SceneTarget>();
    // The goal has to stay active after the hit, as it goes on drawing the vehicle.
    goal->dontDisableGameobject = true;
    goal->vehicleTargetPos = Thing("Spot").At(3, -1, 14).Place();
    goal->reparentVehicleAtStart = false;
    goal->clampRigidVelocity = true;
    goal->clampVelocityFactor = {};
    run.body->SetVelocity({0, 0, 20});
    RunFor(4);
    // The vehicle drives straight along z, so the 3 m to the side can only come from being drawn
    // there. The height of the spot, -1, is not checked.
    EXPECT_NEAR(run.body->Position().x, 3, 0.4f);
    EXPECT_NEAR(run.body->Position().z, 14, 0.4f);
    EXPECT_TRUE(run.body->kinematic);
}

TEST(Goal, EveryVolumeThatEndsTheRunEndsIt) {
    const struct {
        const char* name;
        std::function<void()> build;
        bool isFinished;  ///< counts as a finish
    } cases[] = {
        {"finish that bursts", [] { Ahead<FinishTarget>()->shatterParent = Pieces(2); }, true},
        {"shredder",
         [] {
             auto* shredder = Ahead<FinishTarget>();
             shredder->itsShredder = true;
             shredder->shredderEndPosition = Thing("End").At(0, 0, 14).Place();
         },
         true},
        {"reset", [] { Ahead<TriggerReset>(); }, false},
        {"destroyer", [] { Ahead<DestroyTrigger>(); }, false},
        {"spikes", [] { Ahead<SpikesTrigger>(); }, false},
    };
    for (const auto& way : cases) {
        // Without a new world, the IsDone of one volume could be taken for that of the next.
        World::StartAfresh();
        Clock::ByHand();
        StartedRun run;
        run.car->afterJump = true;
        way.build();
        EXPECT_TRUE(run.DriveToTheEnd(20)) << way.name;
        EXPECT_EQ(FinishTarget::IsDone, way.isFinished) << way.name;
        EXPECT_FALSE(SpikesTrigger::IsOnSpikes) << way.name;
        // At 20 m/s this is the way covered in 8 s, an upper limit for volumes that do not stop
        // the vehicle.
        EXPECT_LT(run.body->Position().z, 160) << way.name << ": what never comes to rest is seen for some seconds";
    }
}

TEST(Goal, ShredderSwallowsWhatFallsInAfterTheVehicle) {
    StartedRun run;
    auto* shredder = Ahead<FinishTarget>();
    shredder->itsShredder = true;
    // The vehicle counts as one of the three, so two of the four crates are swallowed and two are
    // left.
    shredder->shredderObjectCount = 3;
    shredder->shredderEndPosition = Thing("End").At(0, 0, 14).Place();
    std::vector<SceneObject*> crates;
    for (int i = 0; i < 4; ++i)
        crates.push_back(Thing("Crate").At(float(2 * i - 3), 3, 10).Box(1, 1, 1).Dynamic().Weightless().Place());
    RunFrames(3);
    EXPECT_EQ(crates[0]->Parent(), nullptr) << "not before the first one";
    run.body->SetVelocity({0, 0, 20});
    // 0.6 s at 20 m/s are 12 m, enough to enter the trigger at 10.
    RunFor(0.6);
    EXPECT_TRUE(FinishTarget::IsShredding);
    EXPECT_EQ(std::ranges::count_if(crates, [](SceneObject* crate) { return crate->Parent() != nullptr; }), 2);
    RunFor(15);
    EXPECT_FALSE(FinishTarget::IsShredding);
    EXPECT_NEAR(run.car->Host()->WorldScale().y, 0.2f, 0.05f) << "squashed";
    EXPECT_TRUE(FinishTarget::IsDone);
    // Removing the goal takes effect by the next frame and must clear the static flag.
    Destroy(shredder->Host());
    RunFrames(1);
    EXPECT_FALSE(FinishTarget::IsDone) << "the next level may have another goal";
}

TEST(Goal, TimeIsSlowBeforeTheFinishAndComesBackWithTheHit) {
    StartedRun run;
    // The approach is 8 m deep around z = 5, so it ends at 9, just before the goal begins at 9.5.
    Thing("Approach").At(0, 0, 5).Box(20, 20, 8).Trigger().Place()->Add<FinishSlowMotionTrigger>();
    Ahead<FinishTarget>()->shatterParent = Pieces(2);
    run.body->SetVelocity({0, 0, 10});
    while (!FinishTarget::IsDone) {
        // Fails if the vehicle gets past the goal without finishing.
        EXPECT_LT(run.body->Position().z, 12);
        RunFrames(1);
    }
    EXPECT_LT(Clock::TimeScale(), 0.25f);
    RunFor(0.4);
    // Time returns by degrees: below 0.25 at the hit, about 0.6 after 0.4 s and full speed by 0.9
    // s.
    EXPECT_NEAR(Clock::TimeScale(), 0.6f, 0.05f) << "slowly";
    RunFor(0.5);
    EXPECT_FLOAT_EQ(Clock::TimeScale(), 1);
}

TEST(Goal, CaterpillarPaysByTheSegmentReachedLast) {
    StartedRun run;
    // The segments stand at z = 6, 8 and 10, all before the head at 14. The vehicle touches each
    // of them, and the last one replaces the others: 3, not the sum of 6.
    for (int segment : {1, 2, 3})
        Thing("Segment")
            .At(0, 0, float(4 + 2 * segment))
            .Box(20, 20, 1)
            .Trigger()
            .Place()
            ->Add<BonusCaterpillarTrigger>()
            ->multiplier = segment;
    auto* head = Thing("Head").At(0, 0, 14).Box(20, 20, 1).Trigger().Place()->Add<BonusCaterpillarController>();
    EXPECT_TRUE(run.DriveToTheEnd(20));
    EXPECT_EQ(BonusCaterpillarController::multiplier, 3);
    Destroy(head->Host());
    RunFrames(1);
    // The multiplier is static, so it has to be cleared when the head goes; otherwise it would
    // carry over to the next level.
    EXPECT_EQ(BonusCaterpillarController::multiplier, 0);
}
