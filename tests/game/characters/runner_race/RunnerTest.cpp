/*
 * Puts a ThirdPersonController into a simulated scene and checks how it runs, jumps, bounces, goes
 * back when stuck, falls over and finds its way, and how SpawnPointsController hands out the ways.
 * A typical test places the ground and a runner, writes a wish into its RunnerInputs, lets time
 * pass with RunFrames or RunFor and reads the position or velocity. A wish stays in the inputs
 * until the test or the runner changes it, so the phases within a test build on each other and
 * can't be reordered.
 */
#include <gtest/gtest.h>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/Audio.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "game/characters/sound/AudioSourcePool.h"
#include "tests/game/characters/runner_race/Runners.h"

using namespace engine;

namespace {

RunnerInputs& InputOf(const ThirdPersonController* runner) {
    return *runner->Get<RunnerInputs>();
}

/// The highest point within some seconds.
float HighestOf(const ThirdPersonController* runner, float seconds) {
    // The height at the call counts too, so the result is never below it. Measuring moves the
    // simulation on: with 0.02 s counted for a frame, 0.3 s are about 15 frames, and whatever
    // follows the call starts from there.
    float highest = runner->Position().y;
    for (float time = 0; time < seconds; time += 0.02f) {
        RunFrames(1);
        highest = std::fmax(highest, runner->Position().y);
    }
    return highest;
}

}  // namespace

TEST(Runner, TurnsToItsInputAndRunsWhereItFaces) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0});
    runner->allowMove = false;
    InputOf(runner).move = {1, 0};
    RunFor(1.5);
    EXPECT_GT(runner->Host()->Angles().y, 10);  // it may turn before the start
    // Without allowMove the input still turns the runner but must not shift it.
    EXPECT_NEAR(runner->Position().x, 0, 0.01f);

    runner->allowMove = true;
    RunFor(2);
    EXPECT_NEAR(runner->GetVelocity().x, 5.335f, 0.1f);
    // Speed follows the size of the input: half of 5.335 is 2.67.
    InputOf(runner).move = {0.5f, 0};
    RunFor(1);
    EXPECT_NEAR(runner->GetVelocity().x, 2.67f, 0.1f);
    // An input of 3 has to count as 1. Without sprint that gives 2 m/s, where an unlimited input
    // would give 6.
    InputOf(runner).move = {3, 0};  // no faster than at full input
    runner->EnableSprint(false);
    RunFor(1);
    EXPECT_NEAR(runner->GetVelocity().x, 2, 0.1f);
    // Exactly zero is expected, not 0.04 of the speed: so small an input counts as none.
    InputOf(runner).move = {0.04f, 0};
    RunFor(1);
    EXPECT_EQ(runner->GetVelocity().x, 0);
}

TEST(Runner, SmallSidewaysInputsCountLess) {
    EXPECT_EQ(ThirdPersonController::ApplyDeadzoneAndCurve(0.11f, 0.12f, 1.6f), 0);
    // Above the dead zone the rest is stretched to the full range before the curve: (0.56 - 0.12)
    // / (1 - 0.12) = 0.5, and 0.5 to the power of 1.6 is about 0.33. Below 0.12 the result is
    // zero, and a full input keeps its size and its sign.
    EXPECT_NEAR(ThirdPersonController::ApplyDeadzoneAndCurve(0.56f, 0.12f, 1.6f), 0.33f, 0.001f);
    EXPECT_NEAR(ThirdPersonController::ApplyDeadzoneAndCurve(-1, 0.12f, 1.6f), -1, 0.001f);
}

TEST(Runner, JumpsOnceItHasRested) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0});
    RunFrames(5);
    InputOf(runner).jump = true;
    // Only five frames have passed since the start, too few for the rest before a jump.
    EXPECT_LT(HighestOf(runner, 0.3f), 0.1f);
    EXPECT_TRUE(InputOf(runner).jump);  // the wish waits
    // The flag is not set again. The wish from above is carried out as soon as the rest is over.
    EXPECT_NEAR(HighestOf(runner, 0.6f), runner->JumpHeight, 0.15f);

    EXPECT_FALSE(runner->Grounded);
    InputOf(runner).jump = true;  // in the air it is lost
    RunFor(0.5);
    EXPECT_TRUE(runner->Grounded);
    // Had the wish made in the air been kept, the runner would jump again within this second.
    EXPECT_LT(HighestOf(runner, 1), 0.1f);
}

TEST(Runner, JumpsInARaceThatItAwaitedWithHeldControls) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0});
    runner->allowMove = false;
    RunFor(1);
    Clock::SetTimeScale(0);
    // With the time scale at 0 frames still pass but no game time does. The wishes written in them
    // must not spoil the running or jumping afterwards.
    for (int i = 0; i < 3; ++i) {
        InputOf(runner).move = {0, 1};
        InputOf(runner).jump = true;
        RunFrames(10);
    }
    Clock::SetTimeScale(1);
    runner->allowMove = true;
    // Two seconds are enough for a jump left over from the pause to end, so the height measured
    // below belongs to the new wish.
    RunFor(2);
    EXPECT_GT(runner->GetVelocity().z, 5);
    InputOf(runner).jump = true;
    EXPECT_GT(HighestOf(runner, 0.6f), 1);
}

TEST(Runner, RunnersOfTheirOwnJumpOnlyWhenAllowed) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0}, true);
    RunFor(1.2);  // the first one rests twice as long as the player
    runner->TryJumpByAI();
    EXPECT_LT(HighestOf(runner, 0.5f), 0.1f);
    // TryJumpByAI isn't called a second time: lifting the block is enough for the jump to follow.
    runner->BlockJump(false);
    EXPECT_GT(HighestOf(runner, 0.5f), 1);
}

TEST(Runner, ABounceCanFreezeTheInputUntilTheLanding) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0});
    InputOf(runner).move = {0, 1};
    RunFor(1);
    runner->Bounce(1, true);
    // The input is cleared after the bounce, since the bounce holds the one it finds. The runner
    // therefore keeps its 5.335 m/s in the air and stops only after it has landed.
    InputOf(runner).move = {};
    EXPECT_GT(HighestOf(runner, 1.2f), 6);  // 15 m/s up
    EXPECT_NEAR(runner->GetVelocity().z, 5.335f, 0.1f);
    RunFor(2);
    EXPECT_EQ(runner->GetVelocity().z, 0);
}

TEST(Runner, AJumpTakesNothingFromABounce) {
    Ground();
    auto* runner = PlaceRunner({0, 0.05f, 0});
    RunFor(1);
    runner->Bounce(1, false);
    // Bounce and jump fall into the same moment. The height of the bounce must win, not that of
    // the jump.
    InputOf(runner).jump = true;
    EXPECT_GT(HighestOf(runner, 1.2f), 6);
}

TEST(Runner, GoesBackWhenItIsStuck) {
    Ground();
    Thing("Wall").At(0, 2, 21).Box(20, 4, 1).Place();
    PlaceWays({{{1, 0, 2}, {1, 0, 12}, {1, 0, 30}}, {{-1, 0, 8}}});
    auto* runner = PlaceRunner({0, 0.05f, 19});
    RunFor(4);
    EXPECT_NEAR(runner->Position().z, 19, 0.01f);  // it may stand as long as it wants to
    InputOf(runner).move = {0, 1};
    // Stops at the first frame in which the runner has been put back, or after 200 frames, which
    // are 4 s, if it never is.
    for (int i = 0; i < 200 && runner->Position().z > 15; ++i) RunFrames(1);
    EXPECT_NEAR(runner->Position().x, 1, 0.1f);
    // From z = 19 the point at 12 is 7 m behind. The one at 30 lies ahead and the one at 8 is
    // farther away.
    EXPECT_NEAR(runner->Position().z, 12, 0.3f);  // the nearest point behind it
    // Going back also clears the input, or the runner would set off for the wall again at once.
    EXPECT_EQ(InputOf(runner).move, Vector2());

    runner->allowToRespawn = false;
    InputOf(runner).move = {0, 1};
    // The way from 12 to the wall takes about 2 s at full speed. The remaining 6 s of pushing are
    // longer than the 4 s that were enough above.
    RunFor(8);
    EXPECT_GT(runner->Position().z, 19);
}

TEST(Runner, TellsWhenItsPlaceChanges) {
    auto* runner = PlaceRunner({});
    std::string heard;
    runner->OnPositionChangeEvent.Subscribe(
        [&](int before, int now) { heard += std::to_string(before) + ">" + std::to_string(now) + " "; });
    EXPECT_EQ(runner->CurrentPlaceIndex(), 0);
    for (int place : {3, 3, 1}) runner->SetCurrentPlaceIndex(place);
    // No place has been set at first: the event reports that as -1, while CurrentPlaceIndex gives
    // 0. Setting 3 a second time changes nothing and raises no event.
    EXPECT_EQ(heard, "-1>3 3>1 ");
}

TEST(Runner, FallsOverWhatSwings) {
    auto* runner = PlaceRunner({});
    runner->Host()->Add<RagdollRuntime>();
    RunFrames(1);
    auto* log = Thing("Log").At(0, 0, 9).Box(1, 1, 1).Place();
    log->tag = "Stumble";
    auto* motion = log->Add<ClipPlayer>();
    motion->Add(Make<AnimationClip>("Swing", 1, WrapMode::Loop));
    runner->OnControllerHit(*log->Get<Collider>());
    // The tag alone isn't enough. The same log brings the runner down only while its clip plays.
    EXPECT_FALSE(runner->ragdolled);
    motion->Play("Swing");
    runner->OnControllerHit(*log->Get<Collider>());
    EXPECT_TRUE(runner->ragdolled);
    RunFor(2);
    EXPECT_TRUE(runner->ragdolled) << "there is no ground";
}

TEST(Runner, OthersFallOverThePlayer) {
    SceneObject::Create("Sounds")->Add<AudioSourcePool>();
    auto *player = PlaceRunner({}), *other = PlaceRunner({1, 0, 0}, true);
    player->Host()->tag = other->Host()->tag = "Character";
    for (auto* runner : {player, other}) {
        runner->Host()->Add<RagdollRuntime>();
        runner->contactAudioClips = {Make<AudioClip>("Ouch", 0.1f)};
    }
    // More than a second goes by before the first hit, and then only half a second before the
    // next, which must stay silent.
    RunFor(1.1);
    player->OnControllerHit(*other->Get<Collider>());
    EXPECT_FALSE(player->ragdolled);
    EXPECT_EQ(Audio::Played().size(), 1u);
    RunFor(0.5);
    player->OnControllerHit(*other->Get<Collider>());
    EXPECT_EQ(Audio::Played().size(), 1u);  // one a second is enough
    other->OnControllerHit(*player->Get<Collider>());
    EXPECT_TRUE(other->ragdolled);
    // The limit holds for each runner by itself: the other one is heard although the player made
    // its sound only half a second ago.
    EXPECT_EQ(Audio::Played().size(), 2u);
}

// Finding the way

class Navigation : public testing::TestWithParam<ThirdPersonController::AINavigationMode> {};

/// Around a corner, over a low wall and past a high one. Two points in one place are no trap.
TEST_P(Navigation, ReachesTheEndOfItsWay) {
    Ground();
    Thing("Low").At(0, 0.5f, 12).Box(12, 1, 0.5f).Place();
    // Covers x from -0.5 to 2.5, so it blocks the straight line at x = 0 and is 4 m high, too much
    // for a jump of 2 m. The low wall is 1 m high and can be jumped.
    Thing("High").At(1, 2, 24).Box(3, 4, 1).Place();
    PlaceWays({{{0, 0, -2}, {0, 0, 8}, {0, 0, 8}, {0, 0, 32}, {15, 0, 32}}});
    auto* runner = PlaceRunner({0, 0.05f, 0}, true);
    runner->aiNavigationMode = GetParam();
    // Runners that find their own way can't jump until this call, and the low wall is too wide to
    // be worth a detour.
    runner->BlockJump(false);
    runner->JumpHeight = 2;
    // 1500 frames are 30 s, while the way of about 46 m takes less than 9 s at full speed. A
    // runner that gets caught ends the loop at 1500 and fails the check.
    int frames = 0;
    while (runner->Position().x < 14 && ++frames < 1500) RunFrames(1);
    EXPECT_LT(frames, 1500) << runner->Position().x << " " << runner->Position().z;
}

// Each mode listed here has to manage the same course.
INSTANTIATE_TEST_SUITE_P(Modes, Navigation,
                         testing::Values(ThirdPersonController::AINavigationMode::RaycastBased,
                                         ThirdPersonController::AINavigationMode::CapsuleCastBased));

TEST(Runner, SteersRelativeToItsWay) {
    const auto steer = &ThirdPersonController::ConvertLocalInputToWorld;
    EXPECT_EQ(steer(Vector3::Forward, 0), Vector2(0, 1));
    EXPECT_EQ(steer(Vector3::Forward, 1), Vector2(0.7071068f, 0.7071068f));
    // The result holds world x and z. Facing +x, left is +z, so (1, 0) and (0, 1) add up to (1,
    // 1), which is scaled to length 1.
    EXPECT_EQ(steer(Vector3::Right, -1), Vector2(0.7071068f, 0.7071068f));
}

TEST(SpawnPoints, RunnersShareTheWays) {
    auto* ways = PlaceWays({{{0, 0, 2}, {0, 0, 9.5f}, {0, 0, 10}}, {{5, 0, 12}}});
    ways->defaultPos = {0, 7, 0};
    // Indices beyond the last way start over: with two ways, 2 leads to way 0 and 3 to way 1.
    EXPECT_EQ(ways->GetPath(2).size(), 3u);
    EXPECT_EQ(ways->GetSpawnPointPosition(0, 3), Vector3(5, 0, 12));
    // Way 1 has a single point, so asking for point 1 gives defaultPos.
    EXPECT_EQ(ways->GetSpawnPointPosition(1, 3), ways->defaultPos);
    EXPECT_EQ(ways->GetSpawnPointLength(-1), 0);
    // The point at z = 10 is where the runner stands and doesn't count as behind it, so 9.5 is
    // chosen. From z = 1 nothing lies behind and defaultPos is returned.
    EXPECT_EQ(ways->GetClosestSpawnPointForPlayer({0, 0, 10}), Vector3(0, 0, 9.5f));
    EXPECT_EQ(ways->GetClosestSpawnPointForPlayer({0, 0, 1}), ways->defaultPos);
    Destroy(ways->Host());
    RunFrames(1);
    // With no ways at all there is nothing to start over from, and the path has to be empty.
    EXPECT_TRUE(PlaceWays({})->GetPath(1).empty());
}
