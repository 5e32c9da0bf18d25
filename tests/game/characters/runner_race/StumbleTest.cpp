/*
 * Checks how RagdollRuntime makes a runner go limp and brings it back on its feet. LimpRunner
 * builds a runner with a small skeleton, and the tests switch it with Stumble, EnableRagdoll and
 * their counterparts, let time pass and compare the whole state through IsAnimated and IsLimp.
 * Stumble ends by itself, whereas EnableRagdoll lasts until it is disabled.
 */
#include <gtest/gtest.h>

#include "engine/animation/StatePlayer.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "tests/game/characters/runner_race/Runners.h"

using namespace engine;

namespace {

/// A runner with hips and a head, 1 m and 1.6 m above its feet.
struct LimpRunner {
    ThirdPersonController* runner;
    RagdollRuntime* ragdoll;
    StatePlayer* animator;
    SceneObject *hips, *head;

    explicit LimpRunner(const Vector3& place = {}, bool hasRootBody = false) : runner(PlaceRunner(place)) {
        SceneObject* figure = SceneObject::Create("Figure", runner->Host());
        hips = Bone("Hips", figure, {0, 1, 0});
        head = Bone("Head", hips, {0, 0.6f, 0});
        animator = figure->Add<StatePlayer>();
        animator->bones["Hips"] = hips;
        animator->rootMotion = true;
        // The root body is added before the ragdoll, so it is already there when the ragdoll
        // starts.
        if (hasRootBody) runner->Host()->Add<Body>()->kinematic = true;
        ragdoll = runner->Host()->Add<RagdollRuntime>();
        ragdoll->bonesRoot = hips;
        RunFrames(2);
    }
    static SceneObject* Bone(const char* name, SceneObject* parent, const Vector3& place) {
        SceneObject* bone = Thing(name, parent).Layer(Layers::Number("Character")).Ball(0.15f).Kinematic().Place();
        // The place is relative to the parent, so it is set after the bone has been attached: the
        // head at 0.6 above hips at 1 comes to 1.6 m.
        bone->SetLocalPosition(place);
        return bone;
    }

    // Not the opposite of IsLimp: while the ragdoll blends back, the runner may be neither. The
    // switches must agree, since an animator or capsule left on would work against the falling
    // bones.
    bool IsAnimated() const {
        return !runner->ragdolled && animator->IsEnabled() && runner->Get<CharacterController>()->IsEnabled() &&
               hips->Get<Body>()->kinematic && !hips->Get<Collider>()->IsEnabled();
    }
    bool IsLimp() const {
        return runner->ragdolled && !animator->IsEnabled() && !runner->Get<CharacterController>()->IsEnabled() &&
               !hips->Get<Body>()->kinematic && hips->Get<Collider>()->IsEnabled();
    }
    bool StandsUpright() const { return hips->LocalPosition() == Vector3(0, 1, 0) && head->LocalPosition().y == 0.6f; }
};

}  // namespace

TEST(Stumble, LiesOnTheGroundForASecondAndGetsUpWhereItStumbled) {
    Ground();
    LimpRunner limp({0, 0.02f, 0}, true);
    EXPECT_TRUE(limp.IsAnimated());
    limp.runner->Get<RunnerInputs>()->move = {0, 1};
    RunFor(1);
    const float place = limp.runner->Position().z;
    EXPECT_GT(place, 3);

    limp.ragdoll->Stumble(1);
    EXPECT_TRUE(limp.IsLimp());
    RunFor(1.1);  // some of it in the air
    // A stumble of 1 s is still going on after 1.1 s because the time in the air doesn't count as
    // lying. After 1.9 s it must be over.
    EXPECT_TRUE(limp.IsLimp());
    EXPECT_LT(limp.hips->Position().y, 0.5f);
    EXPECT_GT(limp.hips->Position().z, place + 0.2f);  // it took its speed along
    RunFor(0.8);
    EXPECT_TRUE(limp.IsAnimated());
    // The fall has moved the bones, so their local places must have been put back.
    EXPECT_TRUE(limp.StandsUpright());

    limp.ragdoll->Stumble(1);  // it needs a second to be sure on its feet
    EXPECT_TRUE(limp.IsAnimated());
    RunFor(1);
    limp.ragdoll->Stumble(1);
    EXPECT_TRUE(limp.IsLimp());
}

TEST(Stumble, FallsForNoMoreThanFiveSeconds) {
    LimpRunner limp;
    limp.ragdoll->Stumble(1);
    // There is no ground, so the second of lying never begins and only the limit of 5 s ends the
    // fall, here between 4.9 and 5.6 s.
    RunFor(4.9);
    EXPECT_TRUE(limp.IsLimp());
    RunFor(0.7);
    EXPECT_TRUE(limp.IsAnimated());
}

TEST(Stumble, EndsEarlyOnRequestButNeverBehindTheGoal) {
    Ground();
    LimpRunner limp;
    limp.ragdoll->EnableRagdoll({});
    // EnableRagdoll starts no stumble, so StopStumble must leave the runner limp. Only
    // DisableRagdoll ends this state.
    limp.ragdoll->StopStumble();  // there is none
    EXPECT_TRUE(limp.IsLimp());
    limp.ragdoll->DisableRagdoll();

    limp.ragdoll->Stumble(1);
    RunFor(0.5);
    limp.ragdoll->StopStumble();
    EXPECT_TRUE(limp.IsAnimated());
    // After StopStumble a new stumble is accepted at once, without the second of waiting that
    // follows one that has run its course.
    limp.ragdoll->Stumble(1);
    limp.runner->finishReached = true;
    // On the ground a stumble of 1 s would have ended well within 3 s. Once finishReached is set
    // the runner stays down.
    RunFor(3);
    EXPECT_TRUE(limp.IsLimp());
}

TEST(Stumble, BlendsBackToItsFeetWhereTheBodyLies) {
    Ground();
    LimpRunner limp;
    limp.ragdoll->resumeStateName = "GetUp";
    limp.ragdoll->EnableRagdoll({0, 0, 20});
    RunFor(1);
    // Read before the blend starts, because the blend moves the hips back to their place above the
    // feet.
    const Vector3 hips = limp.hips->Position();
    EXPECT_GT(hips.z, 1);

    limp.ragdoll->DisableRagdollWithBlend(0.2f);
    RunFor(0.1);
    EXPECT_FALSE(limp.StandsUpright());
    // Halfway through the 0.2 s the animator has to stay off, or it would overwrite the blended
    // pose.
    EXPECT_FALSE(limp.animator->IsEnabled());
    RunFor(0.12);
    EXPECT_TRUE(limp.StandsUpright());
    EXPECT_NEAR(limp.runner->Position().z, hips.z, 0.01f);
    EXPECT_GT(limp.runner->Position().y, hips.y - 0.01f);  // a metre higher than the fall took it down
    EXPECT_FALSE(limp.IsAnimated());                       // still being lifted
    RunFor(0.2);
    EXPECT_TRUE(limp.IsAnimated());
    EXPECT_EQ(limp.animator->LastCrossFade().state, "GetUp");
    // Root motion was on at the start. It stays off for a moment after the animator is back and
    // must have returned 0.2 s later.
    EXPECT_FALSE(limp.animator->rootMotion);
    RunFor(0.2);
    EXPECT_TRUE(limp.animator->rootMotion);
}
