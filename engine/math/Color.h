/*
 * Holds colours as four floats or four bytes and converts between them. Arithmetic on Color works
 * on each channel, alpha included, and clamps nothing, so results may leave 0..1; only Lerp limits
 * its share.
 */
#pragma once
#include "engine/math/Vector.h"

namespace engine {

/// Red, green, blue and alpha, usually 0..1 but kept as given.
struct Color {
    float r = 0, g = 0, b = 0, a = 1;

    static const Color White, Black, Clear, Grey, Red, Green, Blue, Yellow;

    constexpr Color operator*(const Color& o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
    constexpr Color operator*(float f) const { return {r * f, g * f, b * f, a * f}; }
    constexpr Color operator+(const Color& o) const { return {r + o.r, g + o.g, b + o.b, a + o.a}; }
    constexpr Color operator-(const Color& o) const { return {r - o.r, g - o.g, b - o.b, a - o.a}; }
    constexpr bool operator==(const Color& o) const { return Vector4{r, g, b, a} == Vector4{o.r, o.g, o.b, o.a}; }
    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }
};

// Defined out here because Color is still incomplete inside its own body.
inline constexpr Color Color::White{1, 1, 1, 1}, Color::Black{0, 0, 0, 1}, Color::Clear{0, 0, 0, 0},
    Color::Grey{0.5f, 0.5f, 0.5f, 1}, Color::Red{1, 0, 0, 1}, Color::Green{0, 1, 0, 1}, Color::Blue{0, 0, 1, 1},
    Color::Yellow{1, 0.92f, 0.016f, 1};

// A share of 0.25 from Black to White gives 0.25 in r, g and b with alpha 1; a share of 2 counts
// as 1.
inline Color Lerp(const Color& a, const Color& b, float share) {
    return a + (b - a) * Clamp01(share);
}

/// Four bytes, as in a picture.
struct Color32 {
    uint8_t r = 0, g = 0, b = 0, a = 255;

    Color32() = default;
    constexpr Color32(uint8_t r, uint8_t g, uint8_t b, uint8_t a = 255) : r(r), g(g), b(b), a(a) {}
    Color32(const Color& color);
    // A byte of 51 becomes 0.2, and 255 becomes 1.
    operator Color() const { return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f}; }
    constexpr bool operator==(const Color32&) const = default;
};

}  // namespace engine
