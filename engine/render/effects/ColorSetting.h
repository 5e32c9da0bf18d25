#pragma once
#include "engine/math/Curve.h"

namespace engine {

/// A colour or a choice of colours: fixed, between two, or along gradients. A value: change a copy and write it back.
struct ColorSetting {
    enum class Mode { Color, TwoColors, Gradient, TwoGradients, Random };

    Mode mode = Mode::Color;
    Color colorMin = Color::White, colorMax = Color::White;  ///< one colour alone is colorMax
    Gradient gradientMin, gradientMax;                       ///< one gradient alone is gradientMax

    ColorSetting() = default;
    ColorSetting(const Color& color) : colorMin(color), colorMax(color) {}
    ColorSetting(const Color& low, const Color& high) : mode(Mode::TwoColors), colorMin(low), colorMax(high) {}
    ColorSetting(const Gradient& gradient) : mode(Mode::Gradient), gradientMin(gradient), gradientMax(gradient) {}

    /// `time` along the gradients; `share` between the two, or along the gradient of random colours. Both 0..1.
    Color Evaluate(float time, float share = 1) const;
    bool operator==(const ColorSetting&) const = default;
};

}  // namespace engine
