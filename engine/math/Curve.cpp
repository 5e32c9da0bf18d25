/*
 * Evaluates curves and gradients from keys in order of time. The constructor sorts a curve's keys,
 * and SetKey and AddKey insert at the right place, because Evaluate finds the pair around a time
 * by binary search. Between that pair it uses a Hermite polynomial, or a Bezier curve when a key
 * is weighted. Gradient blends colour and alpha linearly, each from its own keys.
 */
#include "engine/math/Curve.h"

#include <algorithm>

namespace engine {

Curve::Curve(std::vector<CurveKey> given) : keys(std::move(given)) {
    // Stable, so keys with the same time stay in the order given, and the last of them counts from
    // that time on.
    std::ranges::stable_sort(keys, {}, &CurveKey::time);
}

Curve Curve::Linear(float t0, float v0, float t1, float v1) {
    const float slope = t1 == t0 ? 0 : (v1 - v0) / (t1 - t0);
    return Curve({{t0, v0, slope, slope}, {t1, v1, slope, slope}});
}
Curve Curve::EaseInOut(float t0, float v0, float t1, float v1) {
    return Curve({{t0, v0}, {t1, v1}});
}
Curve Curve::Constant(float value) {
    return Curve({{0, value}});
}
Curve Curve::Flat(std::initializer_list<std::pair<float, float>> points) {
    std::vector<CurveKey> keys;
    for (const auto& [time, value] : points) keys.push_back({time, value});
    return Curve(std::move(keys));
}

// The key moves to where its new time belongs, so the index returned may differ: with times 0, 1
// and 2, giving key 0 the time 1.5 returns 1. A bad index gives -1.
int Curve::SetKey(int index, const CurveKey& key) {
    if (index < 0 || index >= int(keys.size())) return -1;
    keys.erase(keys.begin() + index);
    const auto place = std::ranges::upper_bound(keys, key.time, {}, &CurveKey::time);
    return int(keys.insert(place, key) - keys.begin());
}

int Curve::AddKey(float time, float value) {
    const auto place = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    return int(keys.insert(place, {time, value}) - keys.begin());
}

void Curve::SmoothTangents(int index) {
    if (index < 0 || index >= int(keys.size()) || keys.size() < 2) return;
    // At either end the key stands in for its missing neighbour, which leaves the slope towards
    // the other one. Between (0, 0) and (2, 4) a middle key gets 2.
    const CurveKey& before = keys[std::max(index - 1, 0)];
    const CurveKey& after = keys[std::min(index + 1, int(keys.size()) - 1)];
    const float time = after.time - before.time;
    keys[index].in = keys[index].out = time == 0 ? 0 : (after.value - before.value) / time;
}

static float Outside(Curve::Outside how, float time, float start, float end) {
    const float length = end - start;
    if (how == Curve::Outside::Clamp || length <= 0) return Clamp(time, start, end);
    return start + (how == Curve::Outside::Repeat ? Repeat(time - start, length) : PingPong(time - start, length));
}

/// Between two keys whose tangents have weights: a Bezier curve in time and value.
static float Weighted(const CurveKey& a, const CurveKey& b, float time) {
    const float length = b.time - a.time;
    const float w0 = a.weighted ? a.outWeight : 1 / 3.0f, w1 = b.weighted ? b.inWeight : 1 / 3.0f;
    const auto bezier = [](float p0, float p1, float p2, float p3, float s) {
        const float r = 1 - s;
        return r * r * r * p0 + 3 * r * r * s * p1 + 3 * r * s * s * p2 + s * s * s * p3;
    };
    const float wanted = (time - a.time) / length;
    float low = 0, high = 1;
    // Time has no simple inverse here, so 32 halvings search for s. That needs time to grow with
    // s, which it does for weights from 0 to 1.
    for (int i = 0; i < 32; ++i) {
        const float middle = (low + high) / 2;
        (bezier(0, w0, 1 - w1, 1, middle) < wanted ? low : high) = middle;
    }
    return bezier(a.value, a.value + a.out * w0 * length, b.value - b.in * w1 * length, b.value, (low + high) / 2);
}

float Curve::Evaluate(float time) const {
    if (keys.empty()) return 0;
    if (keys.size() == 1) return keys.front().value;
    if (time < keys.front().time) time = engine::Outside(before, time, keys.front().time, keys.back().time);
    if (time > keys.back().time) time = engine::Outside(after, time, keys.front().time, keys.back().time);

    // Finds the first key later than `time`, so a.time <= time < b.time and `length` is above 0
    // even where keys share a time.
    const auto next = std::ranges::upper_bound(keys, time, {}, &CurveKey::time);
    if (next == keys.begin()) return keys.front().value;
    if (next == keys.end()) return keys.back().value;
    const CurveKey &a = next[-1], &b = *next;
    // An infinite tangent makes a step: the value stays a's until b's time.
    if (std::isinf(a.out) || std::isinf(b.in)) return a.value;
    if (a.weighted || b.weighted) return Weighted(a, b, time);

    const float length = b.time - a.time;
    const float s = (time - a.time) / length, s2 = s * s, s3 = s2 * s;
    return (2 * s3 - 3 * s2 + 1) * a.value + (s3 - 2 * s2 + s) * a.out * length + (3 * s2 - 2 * s3) * b.value +
           (s3 - s2) * b.in * length;
}

Gradient::Gradient(const Color& constant) : colors{{0, constant}}, alphas{{0, constant.a}} {}

// Times outside the keys get the first or last value, and no keys give `none`. Keys must be in
// order of time; with 10 at 0 and 20 at 2, time 0.5 gives 12.5.
template <class Key, class Value>
static auto Between(const std::vector<Key>& keys, float time, Value value, decltype(value(Key())) none) {
    if (keys.empty()) return none;
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin()) return value(keys.front());
    if (next == keys.end()) return value(keys.back());
    const Key &a = next[-1], &b = *next;
    const float share = (time - a.time) / (b.time - a.time);
    return value(a) + (value(b) - value(a)) * share;
}

Color Gradient::Evaluate(float time) const {
    // The alpha in the colour keys has no effect; WithAlpha replaces it.
    const Color color = Between(
        colors, time, [](const ColorKey& key) { return key.color; }, Color::White);
    return color.WithAlpha(Between(
        alphas, time, [](const AlphaKey& key) { return key.alpha; }, 1.0f));
}

}  // namespace engine
