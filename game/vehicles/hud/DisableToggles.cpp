/*
 * Three components that switch objects off: after a delay, on leaving the view, or while too few
 * runs have ended. The last one can also bring its object back, when gameplay starts or when the
 * app turns out to be in review.
 */
#include "game/vehicles/hud/DisableToggles.h"

#include "game/core/flow/GameManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

Routine DisableAfterTime::DisableObjectAfterTime() {
    co_await Seconds(disableTime);
    Host()->SetActive(false);
}

void DisableObjectOnInvisible::OnInvisible() {
    for (SceneObject* object : objectsToDisable)
        if (object) object->SetActive(false);
    if (disableYourOwnGameObject) Host()->SetActive(false);
}

void DisableGameObjectAtAttemts::OnStart() {
    auto* game = GameManager::Instance();
    // With 3, the object is hidden after 0, 1 or 2 ended runs. The default of -1 never hides it,
    // as a count is not below that.
    if (game && game->AttemptsEndCounter() < disableAtAttemptsEnd) {
        if (reenableAtGameplayStart)
            game->OnGameplayStart.Subscribe(this, &DisableGameObjectAtAttemts::HandleGameplayStart);
        Host()->SetActive(false);
    }
    // The object may just have been hidden, so the routine must go on while hidden or it could
    // never show it again.
    StartRoutine(ShowInReview(), "ShowInReview", WhenHidden::GoOn);
}

Routine DisableGameObjectAtAttemts::ShowInReview() {
    co_await NextFrame();
    while (!TQPluginsBinding::IsReady()) co_await NextFrame();
    co_await NextFrame();
    if (ignoreInReview && TQPluginsBinding::IsInReview()) Host()->SetActive(true);
}

// Works once: the subscription is dropped at the first start of gameplay.
void DisableGameObjectAtAttemts::HandleGameplayStart() {
    Host()->SetActive(true);
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Unsubscribe(this, &DisableGameObjectAtAttemts::HandleGameplayStart);
}

DESCRIBE(DisableAfterTime, engine::Component) {
    FIELDS(disableTime);
}
DESCRIBE(DisableObjectOnInvisible, engine::Component) {
    FIELDS(disableYourOwnGameObject, objectsToDisable);
}
DESCRIBE(DisableGameObjectAtAttemts, engine::Component) {
    FIELDS(disableAtAttemptsEnd, reenableAtGameplayStart, ignoreInReview);
}
