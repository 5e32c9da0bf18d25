#include "sdk/foundation/config/JsonUtility.h"

#include <algorithm>

namespace Quorvane::Serialization::Json {

bool JsonUtility::IsKeyType(const engine::ValueType& type) {
    using engine::Kind;
    return type.kind == Kind::Text || type.kind == Kind::Bool || type.kind == Kind::Char || type.IsNumber();
}

std::vector<const engine::Field*> JsonUtility::GetSerializableFields(
    const engine::Type& type, const std::vector<std::type_index>& ignoreFieldAttributesTypes) {
    const auto isIgnored = [&](const std::any& mark) {
        return std::ranges::find(ignoreFieldAttributesTypes, std::type_index(mark.type())) !=
               ignoreFieldAttributesTypes.end();
    };
    std::vector<const engine::Field*> fields;
    for (const engine::Field& field : type.Fields())
        if (field.inJson && field.type->kind != engine::Kind::Event && std::ranges::none_of(field.marks, isIgnored))
            fields.push_back(&field);
    return fields;
}

}  // namespace Quorvane::Serialization::Json
