#pragma once
#include <array>
#include <cstdint>
#include <string>

#include "engine/math/Color.h"
#include "engine/math/Matrix.h"

namespace engine {

/// What the programs of the renderer are told from outside.
enum class Uniform {
    WorldToClip,
    ToWorld,
    NormalToWorld,
    Eye,
    PictureArea,
    Color,
    AlphaCut,
    LeastAlpha,
    Ambient,
    SunColor,
    ToSun,
    FogColor,
    FogRange,
    ScreenSize,
    Picture,
    Glyphs,
    Count
};

/// A compiled pair of vertex and fragment shader.
class GpuProgram {
public:
    /// `defines` go before both sources. Throws `std::runtime_error` with the compiler's words.
    GpuProgram(const std::string& defines, const char* vertexSource, const char* fragmentSource);

    void Use() const;
    /// Of the program in use.
    void Set(Uniform which, float value) const;
    void Set(Uniform which, int value) const;
    void Set(Uniform which, Vector2 value) const;
    void Set(Uniform which, const Vector3& value) const;
    void Set(Uniform which, const Vector4& value) const;
    void Set(Uniform which, const Color& value) const { Set(which, Vector4{value.r, value.g, value.b, value.a}); }
    void Set(Uniform which, const Matrix3& value) const;
    void Set(Uniform which, const Matrix4& value) const;

private:
    uint32_t program = 0;
    std::array<int, size_t(Uniform::Count)> places{};
};

}  // namespace engine
