#pragma once

namespace Quorvane::Serialization::JsonSchema {

/// Mark of a class or field that the maker's server must not change.
struct JsonDisableRemoteChangesAttribute {
    static constexpr const char* SchemaPropertyName = "disableRemoteChanges";
};

}  // namespace Quorvane::Serialization::JsonSchema
