/*
 * Moves the camera after a target in two smoothed stages: currentDelta eases towards targetDelta,
 * then the position is damped towards the target's place plus that delta. A shown board can change
 * the wanted delta and choose which axis limits apply. The limits act last, on the damped
 * position.
 */
#include "game/racing/match/CameraFollow.h"

using namespace engine;

void CameraFollow::OnCreate() {
    SceneSingleton::OnCreate();
    if (!mainCamera) mainCamera = Below<Camera>();
    // Starts at the wanted delta, so the first frames don't glide in from zero.
    currentDelta = targetDelta;
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &CameraFollow::BoardShow);
}

void CameraFollow::BoardShow(BoardManager::Board board) {
    const auto params = std::ranges::find(boardParams, board, &CameraBoardParams::board);
    // A board without an entry leaves the camera as it is; of duplicate entries the first counts.
    if (params == boardParams.end()) return;
    SetTargetDelta(params->cameraDelta, params->cameraDeltaSpeed, false);
    const auto& [useX, useY, useZ] = params->cameraLimits;
    UseLimits(useX, useY, useZ);
}

void CameraFollow::SetTargetDelta(const Vector3& delta, float deltaSpeed, bool now) {
    targetDelta = delta;
    // Zero or less keeps the present speed, as the default of -1 in a board's entry does.
    if (deltaSpeed > 0) targetDeltaSpeed = deltaSpeed;
    if (now) currentDelta = delta;
}

void CameraFollow::SetLimits(const Vector2& x, const Vector2& y, const Vector2& z) {
    limitsMinMax_X = x;
    limitsMinMax_Y = y;
    limitsMinMax_Z = z;
}

static bool IsInside(float place, const Vector2& minMax) {
    return place >= minMax.x && place <= minMax.y;
}

void CameraFollow::UseLimits(bool useX, bool useY, bool useZ) {
    useLimits_X = useX;
    useLimits_Y = useY;
    useLimits_Z = useZ;
    const Vector3 place = Position() + currentDelta;
    canUseLimits_X = IsInside(place.x, limitsMinMax_X);
    canUseLimits_Y = IsInside(place.y, limitsMinMax_Y);
    canUseLimits_Z = IsInside(place.z, limitsMinMax_Z);
}

Vector3 CameraFollow::Follow(const Vector3& goal) {
    const Vector3 place = Position();
    const float frameTime = Clock::FrameTime();
    // SmoothDamp carries its momentum from frame to frame in currentVelocityRef, so Follow must
    // run once per frame.
    if (!useSmoothDamp3D) return SmoothDamp(place, goal, currentVelocityRef, smoothDamp, frameTime);
    Vector3 next;
    for (int axis = 0; axis < 3; ++axis)
        next[axis] = SmoothDamp(place[axis], goal[axis], currentVelocityRef[axis], smoothDamp3D[axis], frameTime);
    return next;
}

// Lets the place pass until it first lies in the range, then clamps from the next call on. With a
// range of 0 to 10, 12 stays 12, 9 sets holds, and a later 11 becomes 10.
static float Limited(float place, const Vector2& minMax, bool isUsed, bool& holds) {
    if (!isUsed) return place;
    if (holds) return Clamp(place, minMax.x, minMax.y);
    holds = IsInside(place, minMax);
    return place;
}

void CameraFollow::OnLateUpdate() {
    if (!target) return;
    // At the default speed of 4 and a 0.02 s frame this covers 8% of the remaining way.
    currentDelta = Lerp(currentDelta, targetDelta, Clock::FrameTime() * targetDeltaSpeed);
    const Vector3 next = Follow(target->Position() + currentDelta);
    SetPosition({Limited(next.x, limitsMinMax_X, useLimits_X, canUseLimits_X),
                 Limited(next.y, limitsMinMax_Y, useLimits_Y, canUseLimits_Y),
                 Limited(next.z, limitsMinMax_Z, useLimits_Z, canUseLimits_Z)});
}

DESCRIBE(CameraFollow::CameraLimitsValue) {
    FIELDS(useX, useY, useZ);
}
DESCRIBE(CameraFollow::CameraBoardParams) {
    FIELDS(board, cameraDelta, cameraDeltaSpeed, cameraLimits);
}
DESCRIBE(CameraFollow, Component) {
    FIELDS(mainCamera, boardParams, smoothDamp, useSmoothDamp3D, smoothDamp3D, target, targetDelta, targetDeltaSpeed,
           useLimits_X, useLimits_Y, useLimits_Z, limitsMinMax_X, limitsMinMax_Y, limitsMinMax_Z);
}
