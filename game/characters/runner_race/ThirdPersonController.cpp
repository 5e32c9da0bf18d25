/*
 * Moves a runner, player or opponent, and feeds its animations and sounds. In a frame on its feet,
 * JumpAndFall settles the vertical speed from the ground found the frame before, FeelGround looks
 * again, and Move turns the body and shifts it ahead and vertically. _wasGrounded trails Grounded,
 * which is how takeoffs and landings are noticed. A ragdolled runner only feels for the ground.
 * Input comes from _input for the player and from GetAIInput for an opponent, and takes the same
 * path from there.
 */
#include "game/characters/runner_race/ThirdPersonController.h"

#include "engine/animation/AnimationClip.h"
#include "engine/animation/StatePlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/physics/CharacterController.h"
#include "engine/physics/Physics.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/characters/sound/AudioSourcePool.h"
#include "game/characters/sound/FootstepAudioManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void ThirdPersonController::OnStart() {
    // The bones carry the runner's tag, so that OnControllerHit takes a bump into one of them for
    // a character.
    if (SceneObject* hip = HipTransform()) DunmirHelper::SetTagRecursively(*hip, characterTag);
    _animator = Below<StatePlayer>();
    _controller = Get<CharacterController>();
    _input = Get<RunnerInputs>();
    _animIDSpeed = StatePlayer::ParameterId("Speed");
    _animIDGrounded = StatePlayer::ParameterId("Grounded");
    _animIDJump = StatePlayer::ParameterId("Jump");
    _animIDFreeFall = StatePlayer::ParameterId("FreeFall");
    _animIDMotionSpeed = StatePlayer::ParameterId("MotionSpeed");
    TakeIdentity();
    // Needs myID, so TakeIdentity has to come first. With a JumpTimeout of 0.5, runner 3 spends 2
    // seconds on the ground before its first jump; once it has been in the air the plain timeout
    // applies.
    _jumpTimeoutDelta = JumpTimeout * float(myID + 1);  // so that not all jump at once
    _fallTimeoutDelta = FallTimeout;
}

/// A runner that is switched off freezes in its pose, and its feet raise no more dust.
void ThirdPersonController::SwitchAnimator(bool on) {
    if (auto* animator = Below<StatePlayer>()) animator->SetEnabled(on);
    if (on) return;
    for (auto* dust : AllBelow<ParticleSystem>()) dust->Stop();
}

void ThirdPersonController::OnUpdate() {
    if (ragdolled) {
        FeelGround();
    } else {
        JumpAndFall();
        FeelGround();
        Move();
    }
    ReportProgress();
}

Vector3 ThirdPersonController::Centre() const {
    return Host()->PointToWorld(_controller->centre);
}

void ThirdPersonController::PlayHere(AudioClip* clip, float volume) const {
    if (auto* pool = AudioSourcePool::Instance()) pool->PlayClip(clip, Centre(), volume, 1);
}

// Ground

void ThirdPersonController::FeelGround() {
    const SceneObject* fallen = ragdolled ? HipTransform() : nullptr;
    const Vector3 feet = fallen ? fallen->Position() : Position();
    // Triggers are left out, so neither the volumes of a course nor a SceneRigidbody that is still
    // passable count as ground.
    Grounded = Physics::Touches(Physics::Sphere{feet + Vector3::Up * GroundedOffset, GroundedRadius}, GroundLayers,
                                Triggers::Ignore);
    if (_animator) _animator->SetBool(_animIDGrounded, Grounded);
    if (Grounded && !_wasGrounded) Land();
}

void ThirdPersonController::Land() {
    _jumpAttempts = 0;
    _canAttemptJump = true;
    _preferredAirTurnDirection = 0;
    bounceBlockInput = false;
    if (opponentAI || ragdolled) return;  // who lies there "lands" in every frame
    if (auto* camera = CameraMove::Instance()) camera->EnableShakeTime(0.05f);
}

// Jumps

void ThirdPersonController::JumpAndFall() {
    const float frameTime = Clock::FrameTime();
    if (Grounded) {
        _fallTimeoutDelta = FallTimeout;
        if (_animator) {
            _animator->SetBool(_animIDJump, false);
            _animator->SetBool(_animIDFreeFall, false);
        }
        if (_verticalVelocity < 0) _verticalVelocity = -2;  // keeps the feet down on slopes
        // A wish that StartJump turns down stays set for the next frame, and the gravity below is
        // not added meanwhile.
        if (_input->jump && _jumpTimeoutDelta <= 0 && !StartJump()) return;
        if (_jumpTimeoutDelta >= 0) _jumpTimeoutDelta -= frameTime;
    } else {
        // Reloaded in each frame in the air, so the wait for the next jump runs from the landing.
        _jumpTimeoutDelta = JumpTimeout;
        // The falling pose waits for FallTimeout to run out, so a small step down does not show
        // it.
        if (_fallTimeoutDelta >= 0)
            _fallTimeoutDelta -= frameTime;
        else if (_animator)
            _animator->SetBool(_animIDFreeFall, true);
        // A wish made in the air is dropped, not saved for the landing.
        _input->jump = false;
    }

    static constexpr float TerminalVelocity = 53;
    if (_verticalVelocity < TerminalVelocity) _verticalVelocity += Gravity * frameTime;

    if (_inJumpEndTime > 0) {
        _inJumpEndTime -= frameTime;
        // Leaving the ground within 0.25 seconds of StartJump counts as a jump and sounds; running
        // off an edge without one does not.
        if (_inJumpEndTime > 0 && _wasGrounded && !Grounded) {
            inJump = true;
            PlayHere(jumpAudioClip);
        }
    }
    if (!_wasGrounded && Grounded) inJump = false;
    _wasGrounded = Grounded;
}

/// False while the wish has to wait.
bool ThirdPersonController::StartJump() {
    if (!_wasGrounded || inJump || (opponentAI && !allowJumpAI)) return false;
    // A trampoline may just have thrown it higher.
    _verticalVelocity = std::max(_verticalVelocity, std::sqrt(JumpHeight * -2 * Gravity));
    if (_animator) _animator->SetBool(_animIDJump, true);
    _input->jump = false;
    _inJumpEndTime = 0.25f;
    return true;
}

void ThirdPersonController::Bounce(float forceMultiplier, bool blockInput) {
    bounceBlockInput = blockInput;
    // A multiplier of 1 and a gravity of -15 give the root of 225, so 15 metres per second and a
    // rise of about 7.5 metres.
    _verticalVelocity = std::sqrt(forceMultiplier * 15 * std::fabs(Gravity));
    const Vector3 launch = Normalized(Vector3::Up + Host()->Forward());
    _controller->Move(launch * (6 * forceMultiplier * Clock::FrameTime()));
}

// Running

void ThirdPersonController::Move() {
    ReadInput();
    const float frameTime = Clock::FrameTime();
    const float most = _canSprint ? SprintSpeed : MoveSpeed;
    const float wanted = (_input->backward ? -most : most) * inputMagnitude;
    // Closes a share of the gap in each frame and snaps over the last 0.1, which shares alone
    // would only creep toward.
    _speed = std::fabs(wanted - _speed) > 0.1f ? Lerp(_speed, wanted, frameTime * SpeedChangeRate) : wanted;
    // Running backward keeps the heading and uses a negative speed instead.
    if (!_input->backward) TurnToInput();
    const Vector3 ahead = Quaternion::Euler(0, Host()->Angles().y, 0) * Vector3::Forward;
    _controller->Move((ahead * _speed + Vector3::Up * _verticalVelocity) * frameTime);
    if (_animator) Animate();
    if (allowMove) CheckIfStuck();
}

void ThirdPersonController::ReadInput() {
    // After a bounce that blocks input, the last values stay in force until Land lifts the block.
    if (!bounceBlockInput) {
        moveInput = opponentAI ? GetAIInput() : _input->move;
        // Capped so that a diagonal of (1, 1), about 1.41 long, is no faster than straight ahead.
        inputMagnitude = opponentAI ? 1 : std::fmin(moveInput.Length(), 1);
    }
    if (inputMagnitude < 0.05f || !allowMove) inputMagnitude = 0;
}

float ThirdPersonController::ApplyDeadzoneAndCurve(float value, float deadzone, float expo) {
    const float size = std::fabs(value);
    // What lies past the deadzone is stretched back to the range from 0 to 1 and then bent: 0.56
    // with a deadzone of 0.12 and an exponent of 1.6 becomes 0.5, then about 0.33, while 1 stays
    // 1.
    return size < deadzone ? 0 : Sign(value) * std::pow((size - deadzone) / (1 - deadzone), expo);
}

void ThirdPersonController::TurnToInput() {
    // Written as a negation so that NaN, for which the comparison is false, leaves here too and
    // cannot get into the smoothed input and the rotation.
    if (!(moveInput.SquaredLength() > 0.01f) || !std::isfinite(moveInput.x) || !std::isfinite(moveInput.y)) return;
    const float frameTime = Clock::FrameTime(), magnitude = Clamp01(inputMagnitude);
    _moveInputSmoothed = SmoothDamp(_moveInputSmoothed, moveInput, _moveInputSmoothVel, 0.06f, frameTime);
    const float x = ApplyDeadzoneAndCurve(_moveInputSmoothed.x, 0.12f, 1.6f);
    const float y = std::fabs(_moveInputSmoothed.y) < 0.06f ? 0 : _moveInputSmoothed.y;
    // x comes first because yaw counts from straight ahead: (1, 0) is 90 degrees.
    const float wanted = std::atan2(x, y) * ToDegrees;
    const float yaw = Host()->Angles().y;
    // At full input the goal moves by up to 550 degrees a second, about 9 in a frame at 60 a
    // second, and the smoothing time below shrinks from 0.2 to 0.07 seconds.
    const float step = MoveTowardAngle(yaw, wanted, frameTime * (150 + 400 * magnitude));
    const float turned = SmoothDampAngle(yaw, step, _rotationVelocity, 0.2f - 0.13f * magnitude, frameTime);
    SetRotation(Quaternion::Euler(0, turned, 0));
}

void ThirdPersonController::Animate() {
    const Vector3 velocity = GetVelocity();
    // Takes the speed the controller reached, not the wanted _speed, so the legs slow down when a
    // wall holds the runner.
    const float now = std::hypot(velocity.x, velocity.z);
    const float speed = Lerp(_animator->GetFloat(_animIDSpeed), now, Clock::FrameTime() * 10);
    _animator->SetFloat(_animIDSpeed, speed);
    if (const auto* race = CorvalloManager::Instance())
        _animator->SetFloat(_animIDMotionSpeed,
                            race->motionSpeedToAnimSpeedCurve.Evaluate(Clamp01(speed / SprintSpeed)));
}

Vector3 ThirdPersonController::GetVelocity() const {
    return _controller ? _controller->Velocity() : Vector3();
}

// Clips

static constexpr float HeardFromWeight = 0.5f;  // of two clips that fade into each other one is heard

void ThirdPersonController::OnFootstep(const ClipEvent& event) {
    // At an even blend of 0.5 each, neither clip is heard.
    if (event.weight <= HeardFromWeight) return;
    if (auto* footsteps = FootstepAudioManager::Instance()) footsteps->PlayFootstepFromPosition(Centre());
}

void ThirdPersonController::OnLand(const ClipEvent& event) {
    // Gives only the sound of the clip; the state that a landing resets is handled in Land.
    if (event.weight > HeardFromWeight) PlayHere(LandingAudioClip, FootstepAudioVolume);
}

ENUM(ThirdPersonController::AINavigationMode, RaycastBased, CapsuleCastBased);
DESCRIBE(ThirdPersonController, Component) {
    FIELDS(MoveSpeed, SprintSpeed, SpeedChangeRate, JumpHeight, Gravity, JumpTimeout, FallTimeout, GroundedOffset,
           GroundedRadius, GroundLayers, LandingAudioClip, jumpAudioClip, contactAudioClips, stumbleAudioClips,
           FootstepAudioVolume, ragdollController, allowToRespawn, opponentAI, characterTag, stumbleTag,
           aiNavigationMode, _aiHeightOffset, _aiForwardCheckDistance, _aiGroundCheckDistance, _aiRaySpacing,
           _aiTurnSpeed);
    OPERATIONS(OnFootstep, OnLand, Respawn, EnableSprint, BlockJump);
}
