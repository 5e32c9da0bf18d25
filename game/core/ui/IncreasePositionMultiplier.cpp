/*
 * Makes an AnimatedObject on the same object swing wider once the player has been idle long
 * enough. It has two states: waiting, where input or a place outside the area restarts the
 * countdown, and growing, where the multiplier eases toward its goal. StartTime leads back to
 * waiting and restores the starting multiplier.
 */
#include "game/core/ui/IncreasePositionMultiplier.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

void IncreasePositionMultiplier::OnCreate() {
    anim = Get<AnimatedObject>();
    if (!anim) {
        SetEnabled(false);
        return Destroy(this);
    }
    // Read before StartTime can run, since StartTime and a held input go back to this value.
    startMultiplier = anim->PositionCurveMultiplier();
    panel = Above<GuiRectAnim>();
    if (!panel) return;
    panel->OnShowStartEvent.Subscribe(this, &IncreasePositionMultiplier::StartTime);
    // A panel that is already open raised its event before the subscription.
    if (panel->show) StartTime();
}

void IncreasePositionMultiplier::OnEnable() {
    // With a panel above, its show event restarts the countdown instead.
    if (!panel) StartTime();
}

void IncreasePositionMultiplier::StartTime() {
    isGrowing = false;
    isWaiting = true;
    anim->SetPositionCurveMultiplier(startMultiplier);
    timeToStart = Clock::Time() + idleTimeToStart;
}

void IncreasePositionMultiplier::OnUpdate() {
    if (isWaiting)
        Wait();
    else if (isGrowing)
        Grow();
}

void IncreasePositionMultiplier::Wait() {
    if (Input::AnyDown() || Input::AnyHeld() || !IsInArea()) return StartTime();
    isGrowing = Clock::Time() >= timeToStart;
    isWaiting = !isGrowing;
}

void IncreasePositionMultiplier::Grow() {
    const bool isPlayerBack = Input::AnyHeld();
    const float goal = isPlayerBack ? startMultiplier : targetPositionCurveMultiplier;
    const float speed = isPlayerBack ? decreaseSpeed : increaseSpeed;
    // Moves by a share of the gap left: from 1 toward 2 at speed 1, a frame of 0.02 s gives 1.02,
    // and later steps get smaller.
    anim->SetPositionCurveMultiplier(Lerp(anim->PositionCurveMultiplier(), goal, Clock::FrameTime() * speed));
}

bool IncreasePositionMultiplier::IsInArea() const {
    if (!startAreaPoint || !endAreaPoint) return true;
    const Vector3 start = startAreaPoint->Position(), end = endAreaPoint->Position(), here = Position();
    return here.x > start.x && here.x < end.x && here.y < start.y && here.y > end.y;
}

DESCRIBE(IncreasePositionMultiplier, Component) {
    FIELDS(startAreaPoint, endAreaPoint, idleTimeToStart, targetPositionCurveMultiplier, increaseSpeed, decreaseSpeed);
    OPERATIONS(StartTime);
}
