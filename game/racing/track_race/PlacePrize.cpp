#include "game/racing/track_race/PlacePrize.h"

#include "game/economy/scoring/PointsManager.h"
#include "game/racing/track_race/GameplayAnimController.h"

using namespace engine;

void PlacePrize::OnCreate() {
    BaseAnimController::OnAnimStopStaticEvent.Subscribe(this, &PlacePrize::Pay);
}

void PlacePrize::Pay() {
    const auto* race = GameplayAnimController::Instance();
    auto* points = PointsManager::Instance();
    if (!race || !race->IsLevelEnd || !points) return;
    const int place = race->CurrentPlaceIndex();
    if (place < 1 || place > int(coins.size())) return;
    points->ShowHitNotification(race->GetCurrentPlayerPos() + Vector3::Up * 2, coins[place - 1], true, true);
}

DESCRIBE(PlacePrize, Component) {
    FIELDS(coins);
}
