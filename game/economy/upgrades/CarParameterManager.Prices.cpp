/*
 * Turns an upgrade level into a price in coins. EvaluatePrice mixes two curves, then applies a
 * factor and a surcharge that UpdateRemoteParameters must have fetched beforehand; ToCoins rounds
 * the result to an int. The minimum, maximum and average compare the next prices of the three
 * tracks.
 */
#include <limits>

#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/RemoteValue.h"

using namespace engine;

void CarParameterManager::UpdateRemoteParameters() {
    using Utils::RemoteValue;
    priceCurveLinearFactor = float(RemoteValue::GetParameter("GAME_PRICE_CURVE_LINEAR_FACTOR_PERCENTAGES", 0)) / 100;
    priceCurveMultiplierFactor =
        float(RemoteValue::GetParameter("GAME_PRICE_CURVE_MULTIPLIER_FACTOR_PERCENTAGES", 100)) / 100;
    priceCurveValueToAdd = float(RemoteValue::GetParameter("GAME_PRICE_CURVE_VALUE_TO_ADD", 0));
}

float CarParameterManager::EvaluatePrice(int index) const {
    float base = priceCurve.Evaluate(float(index));
    if (priceCurveLinearFactor != 0) base = Lerp(base, priceCurveLinear.Evaluate(float(index)), priceCurveLinearFactor);
    // A base of 200 with factor 1.5 and 10 to add costs 310; the clamp below sets a floor of 10
    // coins.
    const float price = priceCurveMultiplierFactor * base + priceCurveValueToAdd;
    return Clamp(price, 10.0f, std::numeric_limits<float>::max());
}

static int ToCoins(float price) {
    // As a float this becomes 2147483648, one above the largest int, so only prices strictly below
    // it are rounded.
    constexpr int most = std::numeric_limits<int>::max();
    return price < float(most) ? RoundToInt(price) : most;
}

int CarParameterManager::GetPrice(int upgradeLevel) const {
    return ToCoins(EvaluatePrice(upgradeLevel));
}

int CarParameterManager::GetCurrentMinUpgradePrice() const {
    return std::min({GetEngineUpgradePrice(), GetBoostUpgradePrice(), GetCoinsUpgradePrice()});
}

int CarParameterManager::GetCurrentMaxUpgradePrice() const {
    return std::max({GetEngineUpgradePrice(), GetBoostUpgradePrice(), GetCoinsUpgradePrice()});
}

int CarParameterManager::GetAverageUpgradePrice() const {
    // Summed as floats, because three prices near the int limit would overflow an int.
    return ToCoins((float(GetEngineUpgradePrice()) + float(GetBoostUpgradePrice()) + float(GetCoinsUpgradePrice())) /
                   3);
}
