#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Containers.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"

namespace engine {

/// Values for the properties of shaders. Only what was written stands in it.
class ShaderValues {
public:
    struct Picture {
        Ref<Texture> texture;
        Vector2 offset, scale{1, 1};
        bool operator==(const Picture&) const = default;
    };

    Map<std::string, double> numbers;
    Map<std::string, Color> colors;  ///< and vectors
    Map<std::string, Picture> pictures;

    void Set(PropertyId id, double number) { numbers[id.Name()] = number; }
    void Set(PropertyId id, const Color& color) { colors[id.Name()] = color; }
    void Set(PropertyId id, const Vector4& v) { colors[id.Name()] = {v.x, v.y, v.z, v.w}; }
    void Set(PropertyId id, Texture* texture) { pictures[id.Name()].texture = texture; }
    void Clear() { *this = {}; }
    bool IsEmpty() const { return numbers.IsEmpty() && colors.IsEmpty() && pictures.IsEmpty(); }
};

/// How a surface looks: a shader and values for its properties.
/// A write into a shared material shows on every renderer that uses it.
class Material : public Asset {
public:
    Material() = default;
    explicit Material(const Shader* shader);

    /// Null when the material has none or an unknown one.
    const Shader* GetShader() const;
    void SetShader(const Shader* now);
    /// The shader's, unless one was written; -1 gives the shader's back.
    int RenderQueue() const;
    void SetRenderQueue(int queue) { renderQueue = queue; }

    /// True exactly when the shader lists the property.
    bool Has(PropertyId id) const { return Listed(id) != nullptr; }
    /// The value written, else the shader's default, else 0, white or none. Unlisted ones are kept and read back too.
    float GetFloat(PropertyId id) const;
    int GetInt(PropertyId id) const;
    Color GetColor(PropertyId id) const;
    Vector4 GetVector(PropertyId id) const;
    Texture* GetTexture(PropertyId id) const;
    Vector2 GetOffset(PropertyId id) const;
    Vector2 GetScale(PropertyId id) const;
    void SetFloat(PropertyId id, float value) { values.Set(id, value); }
    void SetInt(PropertyId id, int value) { values.Set(id, value); }
    void SetColor(PropertyId id, const Color& value) { values.Set(id, value); }
    void SetVector(PropertyId id, const Vector4& value) { values.Set(id, value); }
    void SetTexture(PropertyId id, Texture* value) { values.Set(id, value); }
    void SetOffset(PropertyId id, Vector2 value) { values.pictures[id.Name()].offset = value; }
    void SetScale(PropertyId id, Vector2 value) { values.pictures[id.Name()].scale = value; }

    void EnableKeyword(std::string_view keyword);
    void DisableKeyword(std::string_view keyword);
    bool HasKeyword(std::string_view keyword) const;
    const ShaderValues& Values() const { return values; }
    /// Empty when it was never written.
    std::string Tag(const std::string& key) const;
    void SetTag(const std::string& key, std::string value) { tags[key] = std::move(value); }

private:
    DESCRIBED;
    const ShaderProperty* Listed(PropertyId id) const;

    std::string shader;  ///< by name
    int renderQueue = -1;
    ShaderValues values;
    std::vector<std::string> keywords;
    Map<std::string, std::string> tags;
};

}  // namespace engine
