/*
 * Works out one colour from the setting's mode: time is the place along a gradient, share the
 * weight between two colours.
 */
#include "engine/render/effects/ColorSetting.h"

namespace engine {

Color ColorSetting::Evaluate(float time, float share) const {
    switch (mode) {
        case Mode::Color:
            return colorMax;
        case Mode::TwoColors:
            return Lerp(colorMin, colorMax, share);
        case Mode::Gradient:
            return gradientMax.Evaluate(time);
        case Mode::TwoGradients:
            return Lerp(gradientMin.Evaluate(time), gradientMax.Evaluate(time), share);
        case Mode::Random:
            // Here the share, not the time, is the place on the gradient.
            return gradientMax.Evaluate(share);
    }
    return colorMax;
}

}  // namespace engine
