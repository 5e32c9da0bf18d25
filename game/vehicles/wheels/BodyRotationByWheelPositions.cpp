/*
 * Tilts a vehicle body by how far its wheels stand from their heights at creation. OnCreate pairs
 * the wanted types with raycasters through Match; a missing corner wheel turns the component off,
 * while a missing middle wheel only drops the middle ones. Each frame FindTilt compares front with
 * rear and left with right and leaves pitchShare and rollShare, which OnUpdate scales by
 * bodyMaxAngle and approaches at rotationSpeed.
 */
#include "game/vehicles/wheels/BodyRotationByWheelPositions.h"

#include <array>

#include "game/vehicles/ShareOf.h"

using namespace engine;

void BodyRotationByWheelPositions::OnCreate() {
    if (!vehicleBody || !wheelPositionsParent) {
        Log::Warning(Label() + ": Brak vehicleBody lub wheelPositionsParent.");
        return SetEnabled(false);
    }
    if (!Match(wheelTypes, _cornerWheels)) return SetEnabled(false);
    _isTwoWheeled = std::ranges::count(wheelTypes, RaycastWheelType::FrontRight) == 0 &&
                    std::ranges::count(wheelTypes, RaycastWheelType::RearRight) == 0;
    if (_isTwoWheeled) Log::Info(Label() + ": Tryb 2-kołowy (tylko pitch).");
    if (!Match(middleWheelTypes, _middleWheels)) {
        _middleWheels.clear();
        Log::Warning(Label() + ": Nie znaleziono wszystkich środkowych kół — środkowe ignorowane.");
    }
    _currentEuler = vehicleBody->LocalAngles();
}

// Fills matched even when a type is missing, so the caller must clear or abandon a partial list.
// _maxDeviation is raised only after a complete match, so ignored middle wheels do not change the
// scale of the corners. An empty list of types counts as complete.
bool BodyRotationByWheelPositions::Match(const std::vector<RaycastWheelType>& types, Wheels& matched) {
    const auto wheels = wheelPositionsParent->AllBelow<WheelPositionRaycaster>(Inactive::Include);
    bool isComplete = true;
    float longestTravel = _maxDeviation;
    for (RaycastWheelType type : types) {
        // Of several the last one counts.
        const auto found =
            std::find_if(wheels.rbegin(), wheels.rend(), [&](auto* one) { return one->wheelType == type; });
        if (found == wheels.rend()) {
            Log::Warning(Label() + ": Brak koła typu '" + NameOf(type) + "'.");
            isComplete = false;
            continue;
        }
        SceneObject* wheel = (*found)->Wheel();
        matched.push_back({type, wheel, wheel ? wheel->LocalPosition().y : 0});
        longestTravel = std::max(longestTravel, (*found)->suspensionTravel);
    }
    if (isComplete) _maxDeviation = longestTravel;
    return isComplete;
}

void BodyRotationByWheelPositions::OnUpdate() {
    if (!vehicleBody) return;
    FindTilt();
    // The signs are reversed: front wheels above the rear ones give a negative x angle. A
    // pitchShare of 0.5 with a limit of 5 becomes -2.5 degrees.
    const float pitch = -pitchShare * bodyMaxAngle.x, roll = -rollShare * bodyMaxAngle.z;
    const float step = rotationSpeed * Clock::FrameTime();
    if (rotationSpeed < 0)
        _currentEuler = {pitch, 0, roll};
    else
        _currentEuler = {MoveTowardAngle(_currentEuler.x, pitch, step), _currentEuler.y,
                         MoveTowardAngle(_currentEuler.z, roll, step)};
    vehicleBody->SetLocalAngles(_currentEuler);
}

void BodyRotationByWheelPositions::FindTilt() {
    std::array<float, 4> corners{};
    // The type is the index, so None (-1) turns into a huge size_t and fails the bounds check, as
    // the middle types do.
    for (const MatchedWheel& wheel : _cornerWheels)
        if (size_t(wheel.type) < corners.size()) corners[size_t(wheel.type)] = wheel.Deviation();
    for (const MatchedWheel& wheel : _middleWheels) {
        // FrontLeftMiddle is 4 and lands on corner 0, FrontLeft. A type below 4 wraps round to a
        // huge number and is skipped. The middle wheel counts only when its scaled deviation is
        // the higher one: corner 0.02 and middle 0.1 at factor 0.5 give 0.05.
        const size_t corner = size_t(wheel.type) - 4;
        if (corner < corners.size()) corners[corner] = std::max(corners[corner], wheel.Deviation() * middleWheelFactor);
    }
    // The names rely on the order of RaycastWheelType: both left corners come before the right
    // ones.
    const auto [frontLeft, rearLeft, frontRight, rearRight] = corners;
    const float pitch = _isTwoWheeled ? frontLeft - rearLeft : (frontLeft + frontRight - rearLeft - rearRight) / 2;
    const float roll = _isTwoWheeled ? 0 : (frontLeft + rearLeft - frontRight - rearRight) / 2;
    // The clamp is needed because opposite ends add up: front wheels at +0.25 and rear ones at
    // -0.25 make a pitch of 0.5, twice a travel of 0.25.
    pitchShare = Clamp(ShareOf(pitch, _maxDeviation, pitchShare), -1.0f, 1.0f);
    rollShare = Clamp(ShareOf(roll, _maxDeviation, rollShare), -1.0f, 1.0f);
}

DESCRIBE(BodyRotationByWheelPositions, Component) {
    FIELDS(vehicleBody, bodyMaxAngle, rotationSpeed, wheelTypes, middleWheelFactor, middleWheelTypes,
           wheelPositionsParent);
}
