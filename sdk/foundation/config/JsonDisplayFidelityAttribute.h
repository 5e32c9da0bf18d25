#pragma once

namespace Quorvane::Serialization::JsonSchema {

/// How prominently the configuration's page shows a setting.
enum class DisplayFidelityLevel { All, Default, Advanced, Basic };

/// Mark of a class or field.
struct JsonDisplayFidelityAttribute {
    static constexpr const char* SchemaPropertyName = "displayFidelityLevel";

    DisplayFidelityLevel Value;
};

}  // namespace Quorvane::Serialization::JsonSchema
