/*
 * Switches badge objects on when a locked vehicle type is affordable, checking the type on this
 * object's card or, without a card, all types. Start, enabling and unlock events lead to the same
 * refresh; a change in coins alone doesn't.
 */
#include "game/racing/match/CarShopBadge.h"

#include "game/core/ui/AnimLists.h"
#include "game/economy/vehicle_store/CarSelectButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;
using UI::CarSelect::CarSelectButton;

void CarShopBadge::OnStart() {
    CarTypeController::CarUnlockedEvent.Subscribe(this, &CarShopBadge::CarUnlocked);
    // Until this is set, a refresh from OnEnable returns before it uses the controller instances.
    isReady = true;
    RefreshBadge();
}

void CarShopBadge::RefreshBadge() {
    if (!isReady) return;
    const auto* card = Get<CarSelectButton>();
    SetAllActive(badgeObjects, std::ranges::any_of(CarTypeController::Instance()->carParams, [&](const auto& params) {
                     return (!card || card->carTypeEnum() == params.carType) && CanShowBadge(params);
                 }));
}

bool CarShopBadge::CanShowBadge(const CarTypeParams& ctp) {
    return !ctp.isUnlocked && CoinsManager::Instance()->HasCoins(ctp.coinsPrice, false, false);
}

DESCRIBE(CarShopBadge, Component) {
    FIELDS(badgeObjects);
}
