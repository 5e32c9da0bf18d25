/*
 * Handles the cockpit's extras: things that show on certain levels, cracks in the glass and a
 * swinging ornament. The ornament follows a looping curve whose strength depends on the player's
 * touch until EnableCrash takes over.
 */
#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/vehicles/dashboard/DashboardAccessories.h"
#include "game/vehicles/dashboard/DashboardBrokenGlass.h"
#include "game/vehicles/dashboard/DashboardWunderHalvornBaum.h"

using namespace engine;

void DashboardAccessories::OnStart() {
    const int level = LevelSelectController::CurrentLevelIndex();
    if (level < unlockFromLevelIndex || level > unlockToLevelIndex) Host()->SetActive(false);
}

void DashboardBrokenGlass::Show() {
    Random& random = Random::Shared();
    const auto offset = [&](float most) { return random.Range(-most, most); };
    const float x = offset(maxRandomOffset.x), y = offset(maxRandomOffset.y), z = offset(maxRandomOffset.z);
    brokenGlassTrans->SetLocalPosition(brokenGlassTrans->LocalPosition() + Vector3(x, y, z));
    brokenGlassTrans->SetLocalScale(Vector3::One * random.Range(1.0f, maxRandomScale));
    brokenGlassTrans->Turn({0, 0, random.Range(0.0f, maxRandomRotation)}, Space::World);
    brokenGlassTrans->SetActive(true);
}

void DashboardWunderHalvornBaum::EnableCrash() {
    crashed = true;
    // OnUpdate lets this peak sink towards 10, so the ornament swings wildly at first and then
    // calms down. As crashed is not cleared here, touch no longer has an effect.
    targetMagnitudeMultiplier = 400;
}

void DashboardWunderHalvornBaum::OnUpdate() {
    const float time = Clock::FrameTime();
    if (crashed)
        targetMagnitudeMultiplier = Lerp(targetMagnitudeMultiplier, 10, time);
    else
        targetMagnitudeMultiplier = Input::Pointer().held ? inputDownMultiplier : inputUpMultiplier;
    // The strength trails its target, so a touch or a crash builds up over several frames.
    currentMagnitudeMultiplier = Lerp(currentMagnitudeMultiplier, targetMagnitudeMultiplier, 4 * time);
    // The curve is read over a loop of 2 s, so at 5.3 s it is read at 1.3. It should end at the
    // value it starts with, or the swing jumps.
    currentRotationEuler.z = rotationAnim.Evaluate(float(std::fmod(Clock::Time(), 2))) * currentMagnitudeMultiplier;
    SetRotation(Slerp(Rotation(), Quaternion::Euler(currentRotationEuler), 8 * time));
}

DESCRIBE(DashboardAccessories, Component) {
    FIELDS(unlockFromLevelIndex, unlockToLevelIndex);
}
DESCRIBE(DashboardBrokenGlass, Component) {
    FIELDS(brokenGlassTrans, maxRandomOffset, maxRandomScale, maxRandomRotation);
    OPERATIONS(Show);
}
DESCRIBE(DashboardWunderHalvornBaum, Component) {
    FIELDS(rotationAnim, inputDownMultiplier, inputUpMultiplier);
    OPERATIONS(EnableCrash);
}
