#pragma once
#include <initializer_list>
#include <utility>
#include <vector>

#include "engine/math/Color.h"

namespace engine {

struct CurveKey {
    float time = 0, value = 0;
    float in = 0, out = 0;  ///< slopes in value per second; an infinite one holds the left value
    float inWeight = 0, outWeight = 0;
    bool weighted = false;  ///< the weights count; else a plain cubic

    bool operator==(const CurveKey&) const = default;
};

/// A value over time, set by keys sorted by time. Without keys it is 0.
class Curve {
public:
    enum class Outside { Clamp, Repeat, Mirror };

    std::vector<CurveKey> keys;
    Outside before = Outside::Clamp, after = Outside::Clamp;

    Curve() = default;
    explicit Curve(std::vector<CurveKey> keys);

    static Curve Linear(float t0, float v0, float t1, float v1);
    static Curve EaseInOut(float t0, float v0, float t1, float v1);
    static Curve Constant(float value);
    static Curve Flat(std::initializer_list<std::pair<float, float>> points);

    float Evaluate(float time) const;
    /// Changes one key and keeps the order by time; returns its new place.
    int SetKey(int index, const CurveKey& key);
    int AddKey(float time, float value);
    /// Half the neighbours' difference over time; the ends take the slope to their neighbour.
    void SmoothTangents(int index);
    float EndTime() const { return keys.empty() ? 0 : keys.back().time; }

    bool operator==(const Curve&) const = default;
};

/// A colour over 0..1: colour keys and alpha keys apart, linear between them.
class Gradient {
public:
    struct ColorKey {
        float time = 0;
        Color color = Color::White;
        bool operator==(const ColorKey&) const = default;
    };
    struct AlphaKey {
        float time = 0, alpha = 1;
        bool operator==(const AlphaKey&) const = default;
    };

    std::vector<ColorKey> colors;
    std::vector<AlphaKey> alphas;

    Gradient() = default;
    Gradient(const Color& constant);

    Color Evaluate(float time) const;

    bool operator==(const Gradient&) const = default;
};

}  // namespace engine
