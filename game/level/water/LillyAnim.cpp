/*
 * Moves the lily by two separate offsets, one for bobbing and one for sliding aside, which
 * ApplyOffsets adds to the local position stored at creation. OnUpdate drives the bobbing and
 * stops it when the camera is far or the lily unseen. A trigger entry starts a routine that
 * measures the passer's speed, slides the lily out, holds it and brings it back. Since each side
 * writes only its own offset, both can run at once.
 */
#include "game/level/water/LillyAnim.h"

#include "engine/math/Random.h"
#include "engine/physics/Collider.h"

using namespace engine;

void LillyAnim::OnCreate() {
    _initialLocalPos = Host()->LocalPosition();
    // Random phase and seed keep neighbouring lilies from bobbing in step.
    _phase = Random::Shared().Value() * 1000;
    _noiseSeed = Random::Shared().Value() * 1000;
    _renderer = Below<Renderer>();
    FindCamera(true);
}

void LillyAnim::OnEnable() {
    // Zero makes both checks due in the next update.
    _nextCullingCheckTime = _nextCameraRefreshTime = 0;
    ClearOffsets();
}

void LillyAnim::OnDisable() {
    StopRoutine(_routine);
    // A stopped routine no longer reaches the line that clears this, and a flag left set would
    // make the lily ignore later passers.
    _busy = false;
    ClearOffsets();
}

void LillyAnim::ClearOffsets() {
    _reactionOffsetLocal = _idleOffsetLocal = {};
    _idleActive = false;
    ApplyOffsets();
}

void LillyAnim::ApplyOffsets() {
    Host()->SetLocalPosition(_initialLocalPos + _reactionOffsetLocal + _idleOffsetLocal);
}

// Bobbing

void LillyAnim::FindCamera(bool force) {
    if (overrideCamera)
        _cam = overrideCamera;
    else if (force || !_cam)
        _cam = Camera::Main();
}

void LillyAnim::OnUpdate() {
    if (!enableIdleMotion) {
        _idleActive = false;
        return StopBobbing();
    }
    const double now = Clock::Time();
    if (!_cam && now >= _nextCameraRefreshTime) {
        FindCamera(false);
        _nextCameraRefreshTime = now + cameraRefreshInterval;
    }
    if (now >= _nextCullingCheckTime) {
        _idleActive = IsSeenNearby();
        _nextCullingCheckTime = now + std::fmax(0.02f, idleCullingCheckInterval);
        if (!_idleActive) StopBobbing();
    }
    if (_idleActive) Bob();
}

bool LillyAnim::IsSeenNearby() {
    // A lily without a renderer counts as visible; without a camera it doesn't bob.
    return _cam && Distance(_cam->Position(), Position()) <= maxIdleDistance && (!_renderer || _renderer->IsVisible());
}

void LillyAnim::StopBobbing() {
    // Saves writing the position each frame while the lily is already still.
    if (_idleOffsetLocal == Vector3::Zero) return;
    _idleOffsetLocal = {};
    ApplyOffsets();
}

void LillyAnim::Bob() {
    const double beats = (Clock::Time() + _phase) * idleFrequency;
    const auto mix = [&](double wave, float row) {
        return Lerp(float(wave), 2 * Noise(_noiseSeed + row, float(beats)) - 1, idleNoise);
    };
    const float s = mix(std::sin(2 * Pi * beats), 0), c = mix(std::cos(2 * Pi * beats), 31.7f);
    // The height gets a quarter of both waves before the axis scales it. With s = 1, c = 0 and the
    // default values, x moves 0.03 m and y 0.03 * 0.3 * 0.25 = 0.00225 m.
    _idleOffsetLocal = idleAxis * Vector3(s, (s + c) * 0.25f, c) * idleAmplitude;
    ApplyOffsets();
}

// Sliding aside

void LillyAnim::OnTriggerEnter(Collider& other) {
    // Busy covers measuring and sliding out only. A passer that comes during the hold or the
    // return replaces that routine, and the new slide starts from the offset reached so far.
    if (_busy) return;
    StopRoutine(_routine);
    _routine = StartRoutine(ReactToColliderRoutine(&other));
}

Routine LillyAnim::ReactToColliderRoutine(Ref<Collider> passer) {
    _busy = true;
    Vector3 previous = PlaceOf(*passer);
    float elapsed = 0, moved = 0;
    while (passer && elapsed < sampleDuration) {
        co_await NextFrame();
        // The passer may have been destroyed during the wait, so it is tested again before use.
        if (!passer) break;
        const Vector3 place = PlaceOf(*passer);
        moved += Distance(previous, place);
        elapsed += Clock::FrameTime();
        previous = place;
    }
    // If the passer is gone, the slide out is skipped and the lily just returns.
    if (passer) {
        // Speed is the length of the path over time, not the straight distance: 0.6 m in 0.5 s
        // gives 1.2 m/s, which at the default limit of 2 is a share of 0.6 and a slide of 0.15 m.
        const Vector3 goal = GoalOffset(*passer, elapsed > 0 ? moved / elapsed : 0);
        co_await MoveReactionOffset(_reactionOffsetLocal, goal, moveOutDuration);
    }
    _busy = false;
    if (holdAtMaxDuration > 0) co_await Seconds(holdAtMaxDuration);
    co_await MoveReactionOffset(_reactionOffsetLocal, Vector3::Zero, returnDuration);
}

Vector3 LillyAnim::PlaceOf(const Collider& passer) const {
    const Vector3 place = passer.Position();
    return ignoreYPosition ? Vector3(place.x, 0, place.z) : place;
}

Vector3 LillyAnim::GoalOffset(const Collider& passer, float speed) const {
    const float share = speedForMaxOffset > 0 ? Clamp01(speed / speedForMaxOffset) : 0;
    Vector3 goal = Position() + WayAside(passer) * (share * maxOffsetDistance);
    if (ignoreYPosition) goal.y = Position().y;
    // The offset is added to a local position, so the world goal is first brought into the
    // parent's frame.
    if (const SceneObject* parent = Host()->Parent()) goal = parent->PointToLocal(goal);
    Vector3 offset = goal - _initialLocalPos;
    if (ignoreYPosition) offset.y = 0;
    return offset;
}

/// From the nearest point of the passer, or from its middle when the lily is inside.
Vector3 LillyAnim::WayAside(const Collider& passer) const {
    const Vector3 place = Position();
    Vector3 from = passer.Nearest(place);
    if ((from - place).SquaredLength() < 1e-8f) from = passer.WorldBounds().center;
    Vector3 way = place - from;
    if (ignoreYPosition) way.y = 0;
    // Too short a vector has no usable direction, for instance when the passer is straight above
    // and height is ignored.
    if (way.SquaredLength() < 1e-6f) way = ignoreYPosition ? Host()->Forward() : Host()->Up();
    return Normalized(way);
}

Routine LillyAnim::MoveReactionOffset(Vector3 from, Vector3 to, float duration) {
    // A duration of zero skips the loop, and with it the division, and jumps to the end.
    float share = duration > 0 ? 0 : 1;
    while (share < 1) {
        share += Clock::FrameTime() / duration;
        _reactionOffsetLocal = LerpFree(from, to, SmoothStep(0, 1, share));
        ApplyOffsets();
        co_await NextFrame();
    }
    // The last step can overshoot a share of 1, so the exact goal is set here.
    _reactionOffsetLocal = to;
    ApplyOffsets();
}

DESCRIBE(LillyAnim, Component) {
    FIELDS(maxOffsetDistance, sampleDuration, speedForMaxOffset, moveOutDuration, holdAtMaxDuration, returnDuration,
           enableIdleMotion, idleAmplitude, idleFrequency, idleNoise, idleAxis, maxIdleDistance,
           idleCullingCheckInterval, overrideCamera, cameraRefreshInterval, ignoreYPosition);
}
