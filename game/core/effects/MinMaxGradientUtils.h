/*
 * Blends two particle colour settings only when both hold one plain colour; with another mode on
 * either side b comes back unchanged, whatever t is.
 */
#pragma once
#include "engine/render/effects/ColorSetting.h"

/// Blends the colours of particles.
class MinMaxGradientUtils {
public:
    static engine::ColorSetting Lerp(const engine::ColorSetting& a, const engine::ColorSetting& b, float t) {
        const bool isPlain = a.mode == engine::ColorSetting::Mode::Color && b.mode == a.mode;
        return isPlain ? engine::ColorSetting(engine::Lerp(a.colorMax, b.colorMax, t)) : b;
    }
};
