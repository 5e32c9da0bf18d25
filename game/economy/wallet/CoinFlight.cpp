/*
 * Plays coins flying from the first shown button and holds back the leaving of the page until they
 * are done. Begin starts the flight; a Then during it stores its callback, which Fly runs at the
 * end.
 */
#include "game/economy/wallet/CoinFlight.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiRect.h"
#include "game/core/ui/AnimLists.h"
#include "game/level/ui/UIParticleMover.h"

using namespace engine;

void CoinFlight::Begin() {
    const auto isShown = [](const Ref<SceneObject>& button) { return button && button->IsActive(); };
    const auto button = std::ranges::find_if(buttons, isShown);
    if (isFlying || !coins || button == buttons.end() || Clock::TimeScale() <= 0) return;
    isFlying = true;
    SetAllActive({inputBlocker}, true);
    coins->startArea = UiRect::Of(button->Get());
    coins->Play();
    StartRoutine(Fly());
}

Routine CoinFlight::Fly() {
    co_await RealSeconds(duration);
    isFlying = false;
    // leavePage is emptied before the call, so the callback can't run twice.
    if (const auto leave = std::exchange(leavePage, nullptr)) leave();
}

void CoinFlight::Then(std::function<void()> leave) {
    CoinFlight* flight = Instance();
    if (!flight || !flight->isFlying) return leave();
    // The first callback wins; later ones during the same flight are dropped.
    if (!flight->leavePage) flight->leavePage = std::move(leave);
}

DESCRIBE(CoinFlight, Component) {
    FIELDS(duration, coins, buttons, inputBlocker);
}
