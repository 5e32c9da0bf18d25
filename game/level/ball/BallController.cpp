/*
 * Runs a ball from its choice to the end of the run. BallSelection calls Initialize when the ball
 * is chosen, OnStartGame when its button is pressed and OnStartJump at the kick; until then
 * waitUpdateTillBallJumped can hold back both update methods. Physics steps find the ground and
 * slow a ball that has nearly stopped, while frames drive the camera distance, streak and skid
 * marks. Contacts play bounce sounds, and the end of the game can replace the ball by its pieces.
 */
#include "game/level/ball/BallController.h"

#include "engine/math/Random.h"
#include "engine/physics/Contact.h"
#include "engine/physics/Physics.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/effects/SkidMarks.h"
#include "game/characters/ragdoll/DontGoThroughThings.h"
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/ball/BallCameras.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void BallController::OnCreate() {
    collider = Get<Collider>();
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &BallController::OnDoEndGame);
}

// Before the kick

void BallController::Initialize() {
    if (auto* camera = CameraController::Instance()) {
        if (changeStartPositionCameraOffset) camera->ChangePositionTargetOffset(startPositionCameraOffset, false);
        if (changeCameraOffsetOnJump) camera->setDefaultOffsetTargetOnJump = false;
    }
    // Kept beside the event for screens that are enabled only after it was raised.
    CurrentID = ballID;
    OnChoosedBall.Raise(ballID);
    // Must be filled by the end of this call: BallSelection reads it right after.
    if (!rigidBody) rigidBody = Get<Body>();
    if (!Get<RagdollSoundController>()) Host()->Add<RagdollSoundController>()->addHitPoints = true;
}

void BallController::OnStartGame() {
    StartRoutine(StartGameCoro());
    rigidBody->detection = Detection::Speculative;
}

Routine BallController::StartGameCoro() {
    co_await Seconds(startGameDelay);
    // Without a start target the camera has been on the ball since it was chosen.
    if (!startCameraTarget) co_return;
    AimCameras(Host());
    CameraController::cameraFollowSpeed = 0.3f;
}

// The kick

void BallController::OnStartJump() {
    if (kickAudio) kickAudio->PlayRandom();
    if (addStartAngularVelocity) Spin();
    rigidBody->detection = Detection::Continuous;
    OnKickEvent.Raise();
    isBallJumped = true;
    auto* camera = CameraController::Instance();
    if (changeCameraOffsetOnJump && camera) camera->ChangePositionTargetOffset(cameraOffsetOnJump, false);
    // Without its messages: every volume hears of fast bodies already.
    Host()->GetOrAdd<DontGoThroughThings>()->layerMask = Layers::Mask({"Default"});
}

void BallController::Spin() {
    Random& random = Random::Shared();
    if (changeRotationOnJump) rigidBody->SetRotation(Quaternion::Euler(onJumpRotation));
    rigidBody->maxSpin = startMaxAngularMgn;
    // One random value blends whole vectors, so a spin that isn't fully random lies on the line
    // between minimum and maximum.
    const Vector3 spin = randAngularVelocity ? random.InSphere() * startMaxAngularMgn
                                             : Lerp(minStartAngularVelocity, maxStartAngularVelocity, random.Value());
    rigidBody->AddTorque(spin, ForceMode::VelocityChange);
}

// On its way

bool BallController::CheckGround() const {
    // Uses the largest half extent as radius and sits 0.2 m lower than the ball: at radius 0.5 it
    // reaches 0.7 m below the centre, so ground just under the ball counts too.
    const Vector3 extents = collider->WorldBounds().extents;
    const float radius = std::max({extents.x, extents.y, extents.z});
    return Physics::Touches(Physics::Sphere{rigidBody->Position() - Vector3(0, 0.2f, 0), radius}, collLayerMask);
}

void BallController::OnPhysicsStep() {
    if (IsWaiting() || !GameManager::inGameplay) return;
    isGrounded = CheckGround();
    // Each streak falls back to zero in the first step that breaks it, so a bounce or a push
    // restarts the two seconds that both need.
    lowVelocityStreak = rigidBody->Velocity().Length() < 5 ? lowVelocityStreak + Clock::StepTime() : 0;
    onGroundStreak = isGrounded ? onGroundStreak + Clock::StepTime() : 0;
    if (lowVelocityStreak > 2 && onGroundStreak > 2) ComeToRest();
}

void BallController::ComeToRest() {
    // Both drags creep to 1.3 by 0.5 per second, 2.6 seconds from zero, and keep their value if
    // the ball speeds up again.
    for (float Body::*drag : {&Body::drag, &Body::angularDrag})
        rigidBody->*drag = MoveToward(rigidBody->*drag, 1.3f, Clock::StepTime() / 2);
}

void BallController::OnUpdate() {
    if (IsWaiting()) return;
    ballAudioBouncingInterval += Clock::FrameTime();
    MoveCamera();
    if (smuga && rigidBody->Velocity().Length() > 50) ReleaseStreak();
    if (useSkidmark) LeaveMark();
}

/// Away from a ball that rolls, close to one that flies.
void BallController::MoveCamera() {
    const float change = isGrounded ? Clock::FrameTime() : -Clock::FrameTime();
    // The first call lifts the factor from 0 to 1. From there 1.5 seconds of grounded frames reach
    // 2.5.
    cameraDistanceFactor = Clamp(cameraDistanceFactor + change, 1.0f, 2.5f);
    CameraController::landingDistanceCameraFactor = cameraDistanceFactor;
    isGrounded = false;
}

void BallController::ReleaseStreak() {
    // Loses its parent so that it no longer turns with the ball. This runs again in each frame
    // above 50 m/s, so the streak stays where the last of them put it.
    smuga->SetParent(nullptr);
    smuga->SetPosition(Position() + Vector3::Forward);
    smuga->SetActive(true);
}

void BallController::LeaveMark() {
    // Frames with ground don't reset the count, so three misses break the trail even when they are
    // apart.
    if (MarkGround() || ++streakNoGround < 3) return;
    streakNoGround = 0;
    skidemarkID = -1;
}

/// False without ground below.
bool BallController::MarkGround() {
    if (!CheckGround()) return false;
    // Looks at the Default layer alone, whereas CheckGround uses collLayerMask; ground on another
    // layer leaves no mark.
    const auto ground = Physics::Ray(Position(), Vector3::Down, 10, Layers::Mask({"Default"}));
    if (!ground) return false;
    if (auto* marks = FindFirst<SkidMarks>()) {
        marks->markWidth = Random::Shared().Range(0.1f, 0.3f);
        const Vector3 point(Position().x, ground->point.y + 0.1f, Position().z);
        skidemarkID = marks->Add(point, ground->normal, 1, skidemarkID);
    }
    return true;
}

void BallController::OnContactEnter(const Contact& contact) {
    if (IsOnCarLayer(*contact.other) || contact.other->Host()->tag == VehicleLayers::ignoreHitCarTag) return;
    if (!GameManager::inGameplay || ballAudioBouncingDelay >= Clock::LevelTime()) return;
    // After 0.3 s at 10 m/s, rest is 0.1 and speed 0.2, which gives 1.45 and 0.405; after 3 s at
    // 50 m/s both arguments are 1.
    const float rest = Clamp01(ballAudioBouncingInterval / 3);
    const float speed = Clamp01(rigidBody->Velocity().Length() / 50);
    if (bounceAudio) bounceAudio->PlayRandom(1.5f - 0.5f * rest, 0.3f + 0.7f * Clamp01((rest + speed) / 2));
    ballAudioBouncingInterval = 0;
    ballAudioBouncingDelay = Clock::LevelTime() + 0.3;
}

void BallController::OnDoEndGame() {
    if (!useShattered || !Host()->IsActive()) return;  // only the chosen ball is there
    collider->SetEnabled(false);
    rigidBody->kinematic = true;
    if (auto* looks = Get<MeshRenderer>()) looks->SetEnabled(false);
    for (Body* piece : shatteredVersion) {
        if (!piece) continue;
        piece->Host()->SetParent(nullptr);
        piece->Host()->SetActive(true);
        piece->SetVelocity(Random::Shared().InSphere() * 5);
    }
    if (bounceAudio) bounceAudio->PlayRandom();
}

DESCRIBE(BallController, Component) {
    FIELDS(OnKickEvent, ballID, smuga, rigidBody, bounceAudio, kickAudio, collLayerMask, startGameDelay,
           waitUpdateTillBallJumped, useSkidmark, startCameraTarget, changeStartPositionCameraOffset,
           startPositionCameraOffset, changeCameraOffsetOnJump, cameraOffsetOnJump, addStartAngularVelocity,
           changeRotationOnJump, onJumpRotation, randAngularVelocity, startMaxAngularMgn, minStartAngularVelocity,
           maxStartAngularVelocity, useShattered, shatteredVersion);
}
