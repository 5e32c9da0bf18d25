/*
 * Keeps the stats of each vehicle together with the lowest and highest value seen per stat, from
 * which a bar's share is computed.
 */
#include "game/economy/roster/CarParameterValues.h"

#include <algorithm>
#include <limits>

static bool IsInverted(CarParameterValues::ValueType valueType) {
    return valueType == CarParameterValues::WEIGHT;
}

void CarParameterValues::Init() {
    constexpr float most = std::numeric_limits<float>::max();
    // Reversed limits let the first added value become both minimum and maximum.
    valueMinMax.fill({most, -most});
}

void CarParameterValues::AddValue(int carID, ValueType valueType, float value) {
    values[carID][valueType] = value;
    Range& range = valueMinMax[valueType];
    range.min = std::min(range.min, value);
    range.max = std::max(range.max, value);
}

float CarParameterValues::GetValue(int carID, ValueType valueType) {
    const auto car = values.find(carID);
    return valueType >= LENGTH || car == values.end() ? -1 : car->second[valueType];
}

float CarParameterValues::GetValuePercent(int carID, ValueType valueType) {
    const float value = GetValue(carID, valueType);
    // Covers the -1 of GetValue, before LENGTH could index past the ranges.
    if (!(value > 0)) return 0;
    const auto [min, max] = valueMinMax[valueType];
    if (min == max) return 1;
    const float share = (value - min) / (max - min);
    // With weights from 800 to 1200, 900 gives 0.25, turned into 0.75.
    return IsInverted(valueType) ? 1 - share : share;
}
