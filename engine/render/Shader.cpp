/*
 * Reads shader descriptions from content and finds them by name. The first Find fills a table that
 * later calls search, and the restart hook empties it so that the next Find reads again. The
 * readers for file values turn text, lists and numbers into properties and enum values.
 */
#include "engine/render/Shader.h"

#include <unordered_set>

#include "engine/core/Describe.h"
#include "engine/core/Ref.h"
#include "engine/core/World.h"
#include "engine/scene/FileValue.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {

/// All described shaders by name; read at the first question.
struct ShaderTable {
    std::unordered_map<std::string, Ref<Shader>> shaders;
    bool isRead = false;
} table;

void ForgetShaders() {
    table = {};
}
RESTART_HOOK(RestartStage::Services, ForgetShaders);

bool ReadProperty(const FileValue& value, ShaderProperty& property) {
    // The form of the value decides the kind. Among texts only "texture" is accepted.
    if (value.IsText()) {
        property.kind = ShaderProperty::Kind::Texture;
        return value.Text() == "texture";
    }
    property.kind = value.IsList() ? ShaderProperty::Kind::Color : ShaderProperty::Kind::Number;
    return value.IsList() ? value.Read(property.color) : value.Read(property.number);
}
FILE_VALUE(ShaderProperty, ReadProperty);

/// Written in small letters.
template <class E>
bool ReadWord(const FileValue& value, E& word) {
    const auto found = Parse<E>(value.Text(), true);
    // An unknown word keeps the value that was there and reports failure.
    word = found.value_or(word);
    return found.has_value();
}
FILE_VALUE(Shader::Program, ReadWord);
FILE_VALUE(Shader::Blend, ReadWord);

}  // namespace

PropertyId::PropertyId(std::string_view text) {
    static std::unordered_set<std::string> names;  // entries stay where they are
    // Equal texts give the same entry, so ids can be compared by address instead of by letters.
    name = &*names.emplace(text).first;
}

Shader* Shader::Find(std::string_view name) {
    // The flag is set before reading, so even an empty result is not read again until a restart.
    // If two shaders share a name, the one listed later stays.
    if (!std::exchange(table.isRead, true))
        for (const std::string& path : Resources::List("Shaders"))
            if (Shader* shader = Resources::Find<Shader>(path)) table.shaders[shader->name] = shader;
    const auto found = table.shaders.find(std::string(name));
    return found == table.shaders.end() ? nullptr : found->second.Get();
}

ENUM(Shader::Program, Lit, Unlit);
ENUM(Shader::Blend, None, Alpha, Add);
DESCRIBE(Shader, Asset) {
    FIELDS(program, blend, queue, fragment, properties);
}

}  // namespace engine
