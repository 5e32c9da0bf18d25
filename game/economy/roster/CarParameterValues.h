#pragma once
#include <array>
#include <map>

#include "engine/core/Static.h"

/// What the vehicles of the roster can do, for the stat bars of their cards.
class CarParameterValues {
public:
    enum ValueType : int32_t { SPEED, WEIGHT, LENGTH };

    /// Forgets the ranges; stored values stay.
    static void Init();
    static void AddValue(int carID, ValueType valueType, float value);
    /// -1 for `LENGTH` and for a vehicle that was never added.
    static float GetValue(int carID, ValueType valueType);
    /// 0..1 within the range of all vehicles; the lightest has the fullest bar.
    static float GetValuePercent(int carID, ValueType valueType);
    static float GetValuePercent(int carID, int valueID) { return GetValuePercent(carID, ValueType(valueID)); }

private:
    struct Range {
        float min, max;
    };
    static inline engine::Static<std::array<Range, LENGTH>> valueMinMax;
    static inline engine::Static<std::map<int, std::array<float, LENGTH>>> values;
};
