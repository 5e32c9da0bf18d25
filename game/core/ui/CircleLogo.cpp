/*
 * Keeps the object turning in a routine, and hides it if the plugin binding says the app is in
 * review, asked at once when ready or else on its initialization event.
 */
#include "game/core/ui/CircleLogo.h"

#include "game/core/flow/GameManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void CircleLogo::OnStart() {
    StartRoutine(Turn());
    if (TQPluginsBinding::IsReady()) return HideInReview();
    TQPluginsBinding::InitializationEvent.Subscribe(this, &CircleLogo::HideInReview);  // unknown until then
}

void CircleLogo::HideInReview() {
    if (TQPluginsBinding::IsInReview()) Host()->SetActive(false);
}

Routine CircleLogo::Turn() {
    int quarter = 0;
    do {
        const Quaternion goal = Quaternion::Euler(Host()->LocalAngles().x, 0, float(quarter) * 90);
        while (AngleBetween(Host()->LocalRotation(), goal) > 0.005f) {
            // Each frame covers a share of the remaining angle, 5 percent at 0.02 s, so the turn
            // slows toward its goal.
            Host()->SetLocalRotation(Blend(Host()->LocalRotation(), goal, Clock::FrameTime() * 2.5f));
            co_await NextFrame();
        }
        Host()->SetLocalRotation(goal);
        quarter = (quarter + 1) % 4;
        co_await Seconds(2);
    } while (!GameManager::win);
}

DESCRIBE(CircleLogo, Component) {}
