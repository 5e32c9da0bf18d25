#include "game/racing/track_race/PlacePrize.h"

#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static int MissingForUpgrade() {
    const auto* upgrades = CarParameterManager::Instance();
    auto* wallet = CoinsManager::Instance();
    if (!upgrades || !wallet) return 0;
    return int(std::max<int64_t>(int64_t(upgrades->GetCurrentMinUpgradePrice()) - wallet->CoinsValue(), 0));
}

void PlacePrize::OnCreate() {
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &PlacePrize::Pay);
}

void PlacePrize::Pay() {
    const auto* race = GameplayAnimController::Instance();
    auto* points = PointsManager::Instance();
    if (!race || !race->IsLevelEnd || !points) return;
    const int place = race->CurrentPlaceIndex();
    if (place < 1 || place > int(coins.size())) return;
    points->ShowHitNotification(race->GetCurrentPlayerPos() + Vector3::Up * 2, MissingForUpgrade() + coins[place - 1],
                                true, true);
}

DESCRIBE(PlacePrize, Component) {
    FIELDS(coins);
}
