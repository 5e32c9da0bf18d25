#pragma once
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/core/Containers.h"
#include "engine/math/Color.h"

namespace engine {

/// The name of a shader's property, looked up once.
class PropertyId {
public:
    PropertyId(std::string_view name);
    PropertyId(const char* name) : PropertyId(std::string_view(name)) {}
    PropertyId(const std::string& name) : PropertyId(std::string_view(name)) {}

    const std::string& Name() const { return *name; }
    bool operator==(const PropertyId&) const = default;

private:
    const std::string* name;
};

/// A property as its shader lists it.
struct ShaderProperty {
    enum class Kind { Number, Color, Texture };

    Kind kind = Kind::Number;
    double number = 0;
    Color color = Color::White;  ///< and vectors
};

/// What a material can set and which program draws it. Described in content, found by its name.
class Shader : public Asset {
public:
    enum class Program { Lit, Unlit };
    enum class Blend { None, Alpha, Add };

    Program program = Program::Lit;
    Blend blend = Blend::None;
    int queue = 2000;  ///< lower draws first; from 2501 on far to near
    /// For command lists and copies: the path of its own fragment program, which finds the listed properties as
    /// uniforms, "pictureUv" and, in a copy, the source as "_MainTex". It writes "result".
    std::string fragment;
    Map<std::string, ShaderProperty> properties;

    /// Null when no content describes it.
    static Shader* Find(std::string_view name);
};

}  // namespace engine
