/*
 * Switches a runner between animation and physics. OnCreate sorts the shapes into bones and others
 * and records how everything was set up, and the later switches rely on those records.
 * EnableRagdoll stores the pose, turns the animator and the character controller off and frees the
 * bones. The way back is either DisableRagdoll, within one call, or DisableRagdollWithBlend, over
 * several frames. Stumble runs the whole course as a routine: fall, wait for the ground, get up at
 * once.
 */
#include "game/characters/runner_race/RagdollRuntime.h"

#include "engine/animation/StatePlayer.h"
#include "engine/physics/CharacterController.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/characters/runner_race/ThirdPersonController.h"

using namespace engine;

// Setting up

void RagdollRuntime::OnCreate() {
    if (!bonesRoot)
        Log::Warning(ObjectName() + ": Ustaw 'bonesRoot' (root szkieletu), inaczej blend może wracać na start.");
    animator = Below<StatePlayer>(Inactive::Include);
    characterController = Get<CharacterController>();
    rootRb = Get<Body>();
    myTPC = Get<ThirdPersonController>();
    CollectColliders();
    CacheInitialStates();
    // Bone shapes start off; this reaches only what CollectColliders has put in the list, so it
    // comes after it.
    EnableAllColliders(false);
}

void RagdollRuntime::CollectColliders() {
    for (Collider* shape : AllBelow<Collider>(Inactive::Include)) {
        // The character controller counts as a shape too, but is switched by itself, so it stays
        // out of both lists.
        if (shape == characterController) continue;
        if (characterController) Collider::IgnorePair(shape, characterController);
        Body* body = shape->AttachedBody();
        // A body on the root carries the runner and is no bone.
        if (!body || !body->kinematic || body == rootRb) {
            nonRagdollColliders.emplace_back(shape, shape->IsEnabled());
            continue;
        }
        ragdollColliders.emplace_back(shape);
        // A body with several shapes is recorded once: two shapes on one bone give two entries in
        // ragdollColliders but one here.
        if (std::ranges::find(ragdollRbInitialStates, body, [](const RbState& bone) { return bone.rb.Get(); }) ==
            ragdollRbInitialStates.end())
            ragdollRbInitialStates.push_back({body, body->detectCollisions, body->interpolation, body->detection});
    }
}

void RagdollRuntime::CacheInitialStates() {
    if (animator) {
        // Getting up returns to these values, so an animator that was set up disabled is not
        // switched on by a fall.
        animatorInitiallyEnabled = animator->IsEnabled();
        animatorInitialRootMotion = animator->rootMotion;
    }
    if (characterController) ccInitiallyEnabled = characterController->IsEnabled();
    if (rootRb) {
        rootRbInitiallyKinematic = rootRb->kinematic;
        rootRbInitialDetectCollisions = rootRb->detectCollisions;
    }
}

// Parts of the switch

void RagdollRuntime::EnableAllColliders(bool state) const {
    for (Collider* shape : ragdollColliders)
        if (shape) shape->SetEnabled(state);
}

void RagdollRuntime::RestoreNonRagdollColliders() const {
    for (const auto& [shape, wasOn] : nonRagdollColliders)
        if (shape) shape->SetEnabled(wasOn);
}

void RagdollRuntime::StopBodies() const {
    for (const RbState& bone : ragdollRbInitialStates) {
        if (!bone.rb) continue;
        bone.rb->SetVelocity({});
        bone.rb->SetSpin({});
        bone.rb->kinematic = true;
    }
}

// Leaves kinematic alone, since the recorded bodies were all kinematic; StopBodies has to set that
// on the way back.
void RagdollRuntime::RestoreBodies() const {
    for (const RbState& bone : ragdollRbInitialStates) {
        if (!bone.rb) continue;
        bone.rb->detectCollisions = bone.detectCollisions;
        bone.rb->interpolation = bone.interpolation;
        bone.rb->detection = bone.collisionDetectionMode;
    }
}

void RagdollRuntime::RestoreRootBody() const {
    if (!rootRb) return;
    rootRb->kinematic = rootRbInitiallyKinematic;
    rootRb->detectCollisions = rootRbInitialDetectCollisions;
}

// Falling

void RagdollRuntime::EnableRagdoll(const Vector3& worldVelocityIfKnown) {
    if (myTPC) myTPC->ragdolled = true;
    // Taken before the animator stops and physics moves the bones, as both ways of getting up
    // return to this pose.
    TakePreRagdollLocalSnapshot();
    if (animator) animator->SetEnabled(false);
    if (characterController) characterController->SetEnabled(false);
    for (const auto& [shape, wasOn] : nonRagdollColliders)
        if (shape) shape->SetEnabled(false);

    for (const RbState& bone : ragdollRbInitialStates) {
        if (!bone.rb) continue;
        bone.rb->kinematic = false;
        bone.rb->detectCollisions = true;
        bone.rb->interpolation = Interpolation::Interpolate;
        bone.rb->detection = Detection::Continuous;
    }
    // The root's body is held still and takes no contacts, so that only the bones fall.
    if (rootRb) {
        rootRb->SetVelocity({});
        rootRb->SetSpin({});
        rootRb->kinematic = true;
        rootRb->detectCollisions = false;
    }
    // Comes after the bones are made dynamic, because a kinematic body does not react to forces.
    // The limit is on the squared length, so speeds up to 0.01 m/s count as standing.
    if (worldVelocityIfKnown.SquaredLength() > 0.0001f) ApplyVelocityImpulse(worldVelocityIfKnown);
    EnableAllColliders(true);
}

void RagdollRuntime::ApplyVelocityImpulse(const Vector3& velWS) {
    // Each body gets the full impulse, not a part of it: 6 m/s times 0.35 is 2.1 N s, which speeds
    // up a bone of 3 kg by 0.7 m/s.
    const Vector3 impulse = velWS * velocityImpulseMultiplier;
    if (!distributeImpulseToAllBodies) {
        if (Body* hips = HipsBody()) hips->AddForce(impulse, ForceMode::Impulse);
        return;
    }
    for (const RbState& bone : ragdollRbInitialStates)
        if (bone.rb) bone.rb->AddForce(impulse, ForceMode::Impulse);
}

Body* RagdollRuntime::HipsBody() const {
    const SceneObject* hips = animator ? animator->Bone("Hips") : nullptr;
    if (Body* body = hips ? hips->Get<Body>() : nullptr) return body;
    // Without a body on the hips the first recorded bone takes the push; with no bones the result
    // is null and the caller skips it.
    return ragdollRbInitialStates.empty() ? nullptr : ragdollRbInitialStates.front().rb.Get();
}

Vector3 RagdollRuntime::GuessWorldVelocity() const {
    return rootRb && !rootRb->kinematic ? rootRb->Velocity() : Vector3();
}

/// What tells where the body lies.
SceneObject& RagdollRuntime::HipsOrRoot() const {
    if (SceneObject* hips = animator ? animator->Bone("Hips") : nullptr) return *hips;
    return bonesRoot ? *bonesRoot : *Host();
}

void RagdollRuntime::TakePreRagdollLocalSnapshot() {
    preRagdollRootPosWS = Position();
    preHipsPosWS = HipsOrRoot().Position();
    if (!bonesRoot)
        Log::Warning(ObjectName() +
                     ": 'bonesRoot' nie ustawiony – fallback na animator.rootBone lub transform. Jeśli zobaczysz "
                     "powrót na start, koniecznie ustaw bonesRoot.");

    SceneObject& root = bonesRoot ? *bonesRoot : HipsOrRoot();
    Bones::List bones = Bones::Below(root, [](const SceneObject&) { return false; });
    // The host itself is left out: a blend moves it to a new place, and restoring its old local
    // position would pull it back.
    if (&root != Host()) bones.insert(bones.begin(), &root);
    preRagdollLocalPose.clear();
    for (SceneObject* bone : bones) preRagdollLocalPose.push_back({bone, bone->LocalPosition(), bone->LocalRotation()});
}

// Getting up at once

void RagdollRuntime::DisableRagdoll() {
    // A runner that has reached the finish stays limp.
    if (myTPC && myTPC->finishReached) return;
    if (myTPC) myTPC->ragdolled = false;
    EnableAllColliders(false);
    StopBodies();
    RestoreBodies();
    BlendPose(1);  // clips only move what they have tracks for
    RestoreNonRagdollColliders();
    RestoreRootBody();
    if (animator) animator->SetEnabled(animatorInitiallyEnabled);
    if (characterController) characterController->SetEnabled(ccInitiallyEnabled);
}

// Getting up where it lies

void RagdollRuntime::DisableRagdollWithBlend(float blendTime) {
    // With no stored pose there is nothing to blend to.
    if (preRagdollLocalPose.empty()) return DisableRagdoll();
    if (myTPC) myTPC->ragdolled = false;
    EnableAllColliders(false);
    StopBodies();
    RestoreRootBody();
    // The animator stays off until the blend is over, or it would write its own pose over the
    // blended one.
    if (animator) animator->SetEnabled(false);
    // The root follows the way the hips went, plus one unit up. With the root at (0, 0, 0) and the
    // hips gone from (0, 1, 0) to (3, 0.2, 4), the way is (3, -0.8, 4) and the target (3, 0.2, 4).
    const Vector3 fallen = HipsOrRoot().Position() - preHipsPosWS;
    StartRoutine(BlendLocalsToSnapshot(blendTime, Position(), preRagdollRootPosWS + fallen + Vector3::Up));
}

void RagdollRuntime::BlendPose(float share) const {
    // Starts from the pose the bones have now, not from the fallen one, so repeated calls add up:
    // shares of 0.25 and then 0.5 leave 0.375 of the way. A share of 1 sets the stored pose
    // exactly.
    for (const LocalBoneSnapshot& bone : preRagdollLocalPose)
        if (bone.t)
            bone.t->SetLocalPose(Lerp(bone.t->LocalPosition(), bone.lp, share),
                                 Slerp(bone.t->LocalRotation(), bone.lr, share));
}

Routine RagdollRuntime::BlendLocalsToSnapshot(float blendTime, Vector3 from, Vector3 to) {
    float time = 0;
    do {
        time += Clock::FrameTime();
        // The lower bound avoids a division by zero when blendTime is 0; the loop still runs one
        // step then.
        const float share = Clamp01(time / std::fmax(blendTime, 0.0001f));
        SetPosition(Lerp(from, to, share));
        BlendPose(share);
        co_await NextFrame();
    } while (time < blendTime);
    RestoreNonRagdollColliders();
    RestoreBodies();
    co_await PostBlendRecovery();
}

Routine RagdollRuntime::PostBlendRecovery() {
    if (useStiffenPhase && stiffenTime > 0) {
        const Vector3 base = Position();
        for (float time = 0; time < stiffenTime;) {
            time += Clock::FrameTime();
            // The lift is added to the fixed base, so it does not pile up over the frames, and a
            // curve that ends at 0 leaves the runner where it was.
            SetPosition(base + Vector3::Up * liftCurve.Evaluate(Clamp01(time / stiffenTime)));
            co_await NextFrame();
        }
    }
    if (animator) {
        // Root motion goes off before the animator comes on, so the resumed clip cannot shift the
        // runner for the first rootMotionOffTime seconds.
        if (disableRootMotionTemporarily) animator->rootMotion = false;
        animator->SetEnabled(animatorInitiallyEnabled);
        if (!resumeStateName.empty()) animator->CrossFade(resumeStateName, resumeCrossfade, resumeLayer);
    }
    if (characterController) characterController->SetEnabled(ccInitiallyEnabled);
    if (!animator || !disableRootMotionTemporarily) co_return;
    if (rootMotionOffTime > 0) co_await Seconds(rootMotionOffTime);
    // The animator is checked again because it may have gone during the wait.
    if (animator) animator->rootMotion = animatorInitialRootMotion;
}

// Stumbling

void RagdollRuntime::Stumble(float duration) {
    if (inStumble || !myTPC) return;
    myTPC->PlayStumbleSfx();
    // The velocity is read here, before the routine turns the character controller off.
    StartRoutine(StumbleCor(duration, myTPC->GetVelocity()));
}

Routine RagdollRuntime::StumbleCor(float duration, Vector3 velocity) {
    static constexpr float TestInterval = 0.2f;  // seconds
    static constexpr int MostTestsInAir = 25;
    inStumble = true;
    EnableRagdoll(velocity);
    int testsInAir = 0, testsOnGround = 0;  // the latter in a row
    // Gets up after enough ground tests in a row: a duration of 1 needs five, and one test in the
    // air starts the count again. Air tests add up over the whole fall, and the 25th ends it after
    // about 5 seconds in the air. At least one test is made, even for a duration of 0.
    do {
        co_await Seconds(TestInterval);
        ++testsOnGround;
        if (!myTPC->Grounded) {
            testsOnGround = 0;
            ++testsInAir;
        }
    } while (float(testsOnGround) * TestInterval < duration && testsInAir < MostTestsInAir);
    DisableRagdoll();
    // The flag stays set for another second, so a new stumble is refused just after getting up.
    co_await Seconds(1);
    inStumble = false;
}

void RagdollRuntime::StopStumble() {
    if (!inStumble) return;
    // The routine must stop first, or it would get the runner up a second time later. It then no
    // longer reaches its own end, so the flag is cleared here.
    StopRoutines();
    inStumble = false;
    DisableRagdoll();
}

void RagdollRuntime::OnContactEnter(const Contact&) {
    // A contact only plays the sound; it does not make the runner fall.
    if (myTPC) myTPC->PlayStumbleSfx();
}

DESCRIBE(RagdollRuntime, Component) {
    FIELDS(bonesRoot, velocityImpulseMultiplier, distributeImpulseToAllBodies, useStiffenPhase, stiffenTime, liftCurve,
           disableRootMotionTemporarily, rootMotionOffTime, resumeStateName, resumeCrossfade, resumeLayer);
    OPERATIONS(Stumble, StopStumble, DisableRagdoll, DisableRagdollWithBlend);
}
