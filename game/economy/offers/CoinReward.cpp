/*
 * Turns a number of upgrades into a coin amount, using the price from whichever upgrade manager is
 * present.
 */
#include "game/economy/offers/CoinReward.h"

#include "engine/math/Numbers.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

int CoinReward::Of(float upgrades, int least) {
    // With a price of 5130, 2.5 upgrades give 12825, rounded down to 12000. The lower bound
    // applies before rounding, so a least of 250 yields 200.
    return Round(std::max(engine::RoundToInt(upgrades * float(UpgradePrice())), least));
}

int CoinReward::UpgradePrice() {
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) {
        const auto* upgrades = TrainUpgradesManager::Instance();
        return upgrades ? upgrades->GetCurrentAverageUpgradePrice() : 0;
    }
    if (const auto* upgrades = CarParameterManager::Instance()) return upgrades->GetCurrentMaxUpgradePrice();
    const auto* upgrades2D = Car2DParameters::Instance();
    // Without any manager the price is 0, and Of falls back to least.
    return upgrades2D ? upgrades2D->GetCurrentMaxUpgradePrice() : 0;
}
