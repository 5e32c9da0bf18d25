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

bool JsonUtility::IsValidJsonNumber(std::string_view text) {
    size_t at = 0;
    const auto take = [&](std::string_view allowed) {
        const bool isThere = at < text.size() && allowed.find(text[at]) != std::string_view::npos;
        at += isThere;
        return isThere;
    };
    const auto takeDigits = [&] {
        const size_t start = at;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') ++at;
        return at > start;
    };
    take("-");
    if (!take("0") && !takeDigits()) return false;
    if (take(".") && !takeDigits()) return false;
    if (take("eE")) {
        take("+-");
        if (!takeDigits()) return false;
    }
    return at == text.size();
}

std::string JsonUtility::PrettyPrintJson(std::string_view text) {
    std::string printed;
    size_t level = 0, backslashes = 0;
    bool isQuoted = false;
    const auto newLine = [&] {
        printed += '\n';
        printed.append(level, '\t');
    };
    for (const char c : text) {
        if (c == '"' && backslashes % 2 == 0) isQuoted = !isQuoted;
        backslashes = c == '\\' ? backslashes + 1 : 0;
        const bool closes = !isQuoted && (c == '}' || c == ']');
        if (closes) {
            level -= level > 0;
            newLine();
        }
        printed += c;
        if (isQuoted) continue;
        if (c == '{' || c == '[') {
            ++level;
            newLine();
        } else if (c == ',') {
            newLine();
        } else if (c == ':') {
            printed += ' ';
        }
    }
    return printed;
}

}  // namespace Quorvane::Serialization::Json
