#include "game/racing/track_race/PlacePrize.h"

#include "game/core/levels/LevelSelectController.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

static constexpr int MoreEveryRound = 3;  ///< times the first prize, once all roads were won: as much as the last one's

/// Never less than what is missing for it.
static int PriceOfUpgrade() {
    const auto* upgrades = CarParameterManager::Instance();
    return upgrades ? upgrades->GetCurrentMinUpgradePrice() : 0;
}

void PlacePrize::OnCreate() {
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &PlacePrize::Pay);
}

void PlacePrize::Pay() {
    const auto* race = GameplayAnimController::Instance();
    auto* points = PointsManager::Instance();
    if (!race || !points || coins.empty()) return;
    // Who crashes gets as much of the last prize as he has done of the way.
    const float way = race->IsLevelEnd ? 1 : Clamp01(race->CurrentNormalizedTime);
    const int place = race->IsLevelEnd ? race->CurrentPlaceIndex() : int(coins.size());
    if (place < 1 || place > int(coins.size())) return;
    auto* levels = LevelSelectController::Instance();
    const int prize = coins[place - 1] * (1 + MoreEveryRound * (levels ? levels->TotalLoopCount() : 0));
    // Low at the kart: above it stand the words of the finish.
    points->ShowHitNotification(race->GetCurrentPlayerPos() + Vector3::Down,
                                RoundToInt(way * float(PriceOfUpgrade() + prize)), true, true);
}

DESCRIBE(PlacePrize, Component) {
    FIELDS(coins);
}
