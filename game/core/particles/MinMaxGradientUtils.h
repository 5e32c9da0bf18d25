#pragma once
#include <vector>

#include "engine/render/effects/ColorSetting.h"

/// Blends the colour settings of particles.
class MinMaxGradientUtils {
public:
    /// The result has the form of `a`; random colours give `b`.
    static engine::ColorSetting Lerp(const engine::ColorSetting& a, const engine::ColorSetting& b, float t);
    /// The times of a gradient's keys, duplicates kept.
    static std::vector<float> GradientTimes(const engine::Gradient& g, bool color, bool alpha);
    /// Adds those that are not there yet.
    static std::vector<float> GradientTimes(std::vector<float> currentTimes, const engine::Gradient& g, bool color,
                                            bool alpha);
};
