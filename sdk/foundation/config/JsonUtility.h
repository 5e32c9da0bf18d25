#pragma once
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/core/Types.h"

namespace Quorvane::Serialization::Json {

class JsonUtility {
public:
    static bool IsValidJsonNumber(std::string_view text);
    /// A line for each value, indented by tabs.
    static std::string PrettyPrintJson(std::string_view text);

    /// Texts, enumerations, numbers, characters and bools can be keys of maps.
    static bool IsKeyType(const engine::ValueType& type);

    /// The fields of a class that take part in JSON, without those that carry one of the given marks.
    static std::vector<const engine::Field*> GetSerializableFields(
        const engine::Type& type, const std::vector<std::type_index>& ignoreFieldAttributesTypes = {});
};

}  // namespace Quorvane::Serialization::Json
