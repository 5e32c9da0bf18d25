#pragma once
#include "sdk/foundation/config/JsonObjectType.h"
#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// A text that remembers how it stood in a JSON document.
class JsonProperty final : public SmartProperty<std::string> {
public:
    JsonObjectType ObjectType = JsonObjectType::String;
    bool EnquoteValue = false;  ///< written in quotes

    JsonProperty() = default;
    explicit JsonProperty(std::string value, JsonObjectType kind = JsonObjectType::String)
        : SmartProperty(std::move(value)), ObjectType(kind), EnquoteValue(kind == JsonObjectType::String) {}

    /// Null for a property that came from elsewhere.
    static const JsonProperty* Of(const PropertyTree::Property& property) {
        return typeid(property) == typeid(JsonProperty) ? static_cast<const JsonProperty*>(&property) : nullptr;
    }
    static JsonObjectType TypeOf(const PropertyTree::Property& property) {
        const JsonProperty* own = Of(property);
        return own ? own->ObjectType : JsonObjectType::String;
    }
};

}  // namespace Quorvane::Serialization::Json
