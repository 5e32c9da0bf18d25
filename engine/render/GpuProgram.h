#pragma once
#include <array>
#include <cstdint>
#include <span>
#include <string>

#include "engine/math/Color.h"
#include "engine/math/Matrix.h"

namespace engine {

/// What the programs of the renderer are told from outside.
enum class Uniform {
    ToWorld,
    NormalToWorld,
    PictureArea,
    Color,
    AlphaCut,
    LeastAlpha,
    FogColor,
    ScreenSize,
    ShapeCount,
    VertexCount,
    ShapeWeights,
    SubjectRole,
    Foot,
    Rounding,
    TileMetres,
    Count
};

/// Where the programs find their textures.
enum class TextureUnit { Picture, Glyphs, Shadows, Shapes, FirstOwn };

/// A compiled pair of vertex and fragment shader.
class GpuProgram {
public:
    /// `defines` go before both sources. Throws `std::runtime_error` with the compiler's words.
    GpuProgram(const std::string& defines, const std::string& vertexSource, const std::string& fragmentSource);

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
    void Set(Uniform which, std::span<const float> values) const;

    // For programs that content brings along, by the names of its own uniforms.
    void Set(const std::string& name, float value) const;
    void Set(const std::string& name, const Color& value) const;
    void SetUnit(const std::string& name, int unit) const;

private:
    uint32_t program = 0;
    std::array<int, size_t(Uniform::Count)> places{};
};

}  // namespace engine
