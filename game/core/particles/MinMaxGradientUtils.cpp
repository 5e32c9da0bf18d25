/*
 * Mixes two colour settings by a share `t`, with the mode of `a` choosing the way. Gradients are
 * mixed by collecting the key times of both, evaluating both at each of those times and writing
 * the mixed colour there as a new key. `GradientTimes` supplies the times, `Merge` builds the
 * keys, and `Blend` is `Merge` with a plain mix of two gradients.
 */
#include "game/core/particles/MinMaxGradientUtils.h"

#include <algorithm>

using namespace engine;
using Blending = ColorSetting::Mode;

std::vector<float> MinMaxGradientUtils::GradientTimes(const Gradient& g, bool color, bool alpha) {
    std::vector<float> times;
    if (color)
        for (const Gradient::ColorKey& key : g.colors) times.push_back(key.time);
    if (alpha)
        for (const Gradient::AlphaKey& key : g.alphas) times.push_back(key.time);
    return times;
}

std::vector<float> MinMaxGradientUtils::GradientTimes(std::vector<float> currentTimes, const Gradient& g, bool color,
                                                      bool alpha) {
    // Times compare exactly, so 0.5 and 0.5001 both stay. New ones go to the end, which leaves the
    // list unsorted.
    for (float time : GradientTimes(g, color, alpha))
        if (std::ranges::find(currentTimes, time) == currentTimes.end()) currentTimes.push_back(time);
    return currentTimes;
}

/// A gradient with a key at every time that either of two has, coloured by `colorAt`.
template <class ColorAt>
static Gradient Merge(const Gradient& g, const Gradient& h, ColorAt colorAt) {
    Gradient merged;
    // Starting from an empty list also drops the doubles within `g`, whose colour and alpha keys
    // often share a time. Keys at 0 and 1 in `g` and at 0, 0.5 and 1 in `h` give 0, 1, 0.5, and
    // after sorting 0, 0.5, 1.
    const std::vector<float> own = MinMaxGradientUtils::GradientTimes({}, g, true, true);
    std::vector<float> times = MinMaxGradientUtils::GradientTimes(own, h, true, true);
    std::ranges::sort(times);  // a gradient is read from key to key
    for (float time : times) {
        const Color color = colorAt(time);
        // One evaluated colour fills both lists, so the result has as many alpha keys as colour
        // keys, at the same times.
        merged.colors.push_back({time, color});
        merged.alphas.push_back({time, color.a});
    }
    return merged;
}

static Gradient Blend(const Gradient& g, const Gradient& h, float t) {
    return Merge(g, h, [&](float time) { return Lerp(g.Evaluate(time), h.Evaluate(time), t); });
}

ColorSetting MinMaxGradientUtils::Lerp(const ColorSetting& a, const ColorSetting& b, float t) {
    ColorSetting result;
    // Needed for the two gradients, which are filled in one by one; the other cases return a value
    // built on its own.
    result.mode = a.mode;
    switch (a.mode) {
        case Blending::Color:
            return engine::Lerp(a.colorMax, b.colorMax, t);
        case Blending::TwoColors:
            return ColorSetting(a.Evaluate(t, t), b.Evaluate(t, t));
        case Blending::TwoGradients:
            result.gradientMin = Blend(a.gradientMin, b.gradientMin, t);
            result.gradientMax = Blend(a.gradientMax, b.gradientMax, t);
            return result;
        case Blending::Gradient:
            return Merge(a.gradientMax, b.gradientMax,
                         [&](float time) { return engine::Lerp(a.Evaluate(time, t), b.Evaluate(time, t), t); });
        default:
            return b;
    }
}
