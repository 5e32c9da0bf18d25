#pragma once
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>

namespace engine {

/// A set of layers, one bit each.
struct LayerMask {
    uint32_t bits = ~0u;

    static const LayerMask All, None;
    bool Has(int layer) const { return bits >> layer & 1; }
    bool operator==(const LayerMask&) const = default;
};
inline constexpr LayerMask LayerMask::All{~0u}, LayerMask::None{0};

/// The 32 layers that objects lie in, with their names and who meets whom; one table for 3D and 2D.
/// The program is built with content/layers.json.
class Layers {
public:
    /// -1 when unknown.
    static int Number(std::string_view name);
    /// Empty when free.
    static std::string Name(int layer);
    static LayerMask Mask(std::initializer_list<std::string_view> names);
    static bool Collide(int a, int b);
    static void SetCollide(int a, int b, bool on);
    /// Raised by every change of the table.
    static uint32_t Changes();

    /// Back to the content's table, as the main scene begins with it.
    static void Reset();
};

}  // namespace engine
