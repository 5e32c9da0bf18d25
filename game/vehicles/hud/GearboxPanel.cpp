/*
 * Moves a gear knob to the slot that fits the speed shown by the `Speedometer`. Each frame picks
 * the gear, and a change restarts a walk of three legs, which `ChooseWay` steers by changing the
 * target that the knob follows.
 */
#include "game/vehicles/hud/GearboxPanel.h"

#include "game/core/audio/PlaySfx.h"
#include "game/level/RunStart.h"
#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

void GearboxPanel::OnCreate() {
    SetEnabled(false);
    // The knob has to be placed in the neutral row, as its height here defines that row.
    targetPos = handle->LocalPosition().XY();
    zeroPosY = targetPos.y;
    AtRunStart(this, &GearboxPanel::HandleGameplayStart);
}

int GearboxPanel::GetGearIndex(float speed) const {
    // With limits 20, 40 and 60, a speed of 40 is still gear 1 and 70 stays in gear 2. An empty
    // list gives 0.
    const int last = int(gearsMaxSpeed.size()) - 1;
    int gear = 0;
    while (gear < last && speed > gearsMaxSpeed[gear]) ++gear;
    return gear;
}

void GearboxPanel::OnUpdate() {
    const auto* speedometer = Speedometer::Instance();
    if (!speedometer) return;
    newGear = GetGearIndex(speedometer->currentSpeed);
    // `currentGear` starts at -1, so the first update always shifts.
    if (newGear != currentGear) Shift(newGear);
    newTargetPos = gearsPos.at(newGear);
    const Vector2 knob = handle->LocalPosition().XY();
    ChooseWay(knob);
    handle->SetLocalPosition(MoveToward(knob, targetPos, lerpSpeed * Clock::FrameTime()));
}

void GearboxPanel::Shift(int gear) {
    currentGear = gear;
    moveState = MoveState::moveVertical0;
    // Needs the gear clips to follow each other in the enum.
    PlaySfx(SfxManager::ClipType(int(SfxManager::ClipType::gear1) + gear));
}

void GearboxPanel::ChooseWay(Vector2 knob) {
    constexpr float near = 0.05f;
    switch (moveState) {
        case MoveState::moveVertical0:
            if (std::fabs(knob.y - zeroPosY) > near)
                targetPos.y = zeroPosY;
            else
                moveState = MoveState::moveHorizontal1;
            break;
        case MoveState::moveHorizontal1:
            if (std::fabs(knob.x - newTargetPos.x) > near)
                targetPos.x = newTargetPos.x;
            else
                moveState = MoveState::moveVertical1;
            break;
        case MoveState::moveVertical1:
            targetPos = newTargetPos;
            break;
    }
}

DESCRIBE(GearboxPanel, Component) {
    FIELDS(gearsPos, gearsMaxSpeed, handle, lerpSpeed);
}
