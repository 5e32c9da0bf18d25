#include "sdk/foundation/config/JsonWriter.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Serialization::Json {

/// A value of the tree that the whole object keeps beside its fields.
void JsonWriter::WriteGenericData(const ValueType& type, const Field* field, const PropertyTree* node) {
    if (!dataProvider) Log::Error("Could not serialize generic data of the " + (field ? field->name : currentPath));
    if (!node) {
        json += "null";
        return;
    }
    const auto& children = node->PropertyTrees();
    const auto child = [&](size_t i) { return children.begin()[i].second.get(); };
    if (type.kind == Kind::List || type.kind == Kind::Array) {
        WriteItems("[]", children.Count(), [&](size_t i) { WriteGenericData(*type.Element(), nullptr, child(i)); });
    } else if (type.kind == Kind::Map) {
        WriteItems("{}", children.Count(), [&](size_t i) {
            WriteKey(children.begin()[i].first);
            WriteGenericData(*type.Element(), nullptr, child(i));
        });
    } else if (type.Class()) {
        WriteGenericObject(type, field, *node);
    } else {
        const auto property = node->GetProperty(JsonSerializer::EncodedValueKey);
        const std::string value = property ? property->Value() : "";
        const bool isQuoted = type.kind == Kind::Text || (field && field->asText);
        json += isQuoted ? Json::Enquote(Json::Escape(value)) : value.empty() ? "0" : value;
    }
}

void JsonWriter::WriteGenericObject(const ValueType& type, const Field* field, const PropertyTree& node) {
    const auto tag = node.GetProperty(JsonSerializer::EncodedTypeKey);
    const Type* tagged = tag ? Utility::ReflectionUtility::GetTypeIncludingFormerNames(tag->Value()) : nullptr;
    const Type& real = tagged ? *tagged : *type.Class();
    const auto& members = FieldsOf(real);
    const bool hasClass = ShouldEncodeInstanceType(field, real);
    WriteItems("{}", members.size() + hasClass, [&](size_t i) {
        if (hasClass && i == 0) return WriteClass(real);
        const Field& member = *members[i - hasClass];
        WriteKey(member.alias.empty() ? member.name : member.alias);
        WriteGenericData(*member.type, &member, node.GetPropertyTree(member.name).get());
    });
}

}  // namespace Quorvane::Serialization::Json
