/*
 * Holds the values of a material and answers reads of them. Numbers and colours come from what was
 * written, then from the default that the shader lists, then from a fixed fallback; pictures skip
 * the shader's step. The shader is kept by name and looked up at each use, so its defaults are not
 * copied into the material.
 */
#include "engine/render/Material.h"

#include "engine/core/Describe.h"
#include "engine/scene/FileValue.h"

namespace engine {

/// {"_Color": [1, 0, 0], "_Cutoff": 0.5, "_MainTex": "Textures/road", "_Detail": {"texture": ..., "scale": [2, 2]}}
static bool ReadValues(const FileValue& from, ShaderValues& values) {
    for (size_t i = 0; i < from.Count(); ++i) {
        const FileValue value = from.At(i);
        const std::string& name = from.Key(i);
        // The kind of value picks the map: a list is a colour, a text or an object is a picture,
        // and whatever is left goes to the numbers.
        if (value.IsList())
            value.Read(values.colors[name]);
        else if (value.IsText())
            value.Read(values.pictures[name].texture);
        else if (value.IsObject())
            value.Read(values.pictures[name]);
        else
            value.Read(values.numbers[name]);
    }
    return from.IsObject();
}
FILE_VALUE(ShaderValues, ReadValues);

Material::Material(const Shader* shader) {
    SetShader(shader);
}

const Shader* Material::GetShader() const {
    return Shader::Find(shader);
}
void Material::SetShader(const Shader* now) {
    shader = now ? now->name : "";
}

int Material::RenderQueue() const {
    // Any negative number counts as unwritten; 2000 is used when there is no known shader either.
    if (renderQueue >= 0) return renderQueue;
    const Shader* found = GetShader();
    return found ? found->queue : 2000;
}

const ShaderProperty* Material::Listed(PropertyId id) const {
    const Shader* found = GetShader();
    return found ? found->properties.Find(id.Name()) : nullptr;
}

float Material::GetFloat(PropertyId id) const {
    if (const double* number = values.numbers.Find(id.Name())) return float(*number);
    const ShaderProperty* property = Listed(id);
    return property ? float(property->number) : 0;
}

int Material::GetInt(PropertyId id) const {
    // Taken from the double itself, since a float cannot hold every large whole number: 16777217
    // would come back as 16777216.
    const double* number = values.numbers.Find(id.Name());
    return number ? TruncateToInt(*number) : TruncateToInt(GetFloat(id));
}

Color Material::GetColor(PropertyId id) const {
    if (const Color* color = values.colors.Find(id.Name())) return *color;
    const ShaderProperty* property = Listed(id);
    return property ? property->color : Color::White;
}

Vector4 Material::GetVector(PropertyId id) const {
    // GetColor falls back on white, which would read as (1, 1, 1, 1) here. A vector neither
    // written nor listed is zero instead.
    if (!values.colors.Contains(id.Name()) && !Listed(id)) return {};
    const Color color = GetColor(id);
    return {color.r, color.g, color.b, color.a};
}

Texture* Material::GetTexture(PropertyId id) const {
    const ShaderValues::Picture* picture = values.pictures.Find(id.Name());
    return picture ? picture->texture.Get() : nullptr;
}

Vector2 Material::GetOffset(PropertyId id) const {
    const ShaderValues::Picture* picture = values.pictures.Find(id.Name());
    return picture ? picture->offset : Vector2::Zero;
}

Vector2 Material::GetScale(PropertyId id) const {
    const ShaderValues::Picture* picture = values.pictures.Find(id.Name());
    return picture ? picture->scale : Vector2::One;
}

void Material::EnableKeyword(std::string_view keyword) {
    // Enabling a keyword twice adds it once.
    if (!HasKeyword(keyword)) keywords.emplace_back(keyword);
}

void Material::DisableKeyword(std::string_view keyword) {
    std::erase(keywords, keyword);
}

bool Material::HasKeyword(std::string_view keyword) const {
    return std::ranges::find(keywords, keyword) != keywords.end();
}

std::string Material::Tag(const std::string& key) const {
    const std::string* tag = tags.Find(key);
    return tag ? *tag : "";
}

DESCRIBE(ShaderValues::Picture) {
    FIELDS(texture, offset, scale);
}
DESCRIBE(ShaderValues) {}
DESCRIBE(Material, Asset) {
    FIELDS(shader, renderQueue, values, keywords, tags);
}

}  // namespace engine
