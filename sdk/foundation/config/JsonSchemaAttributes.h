#pragma once
#include <any>
#include <string>
#include <vector>

#include "engine/math/Color.h"
#include "sdk/foundation/config/IJsonAttributeValidation.h"
#include "sdk/foundation/config/JsonDisableRemoteChangesAttribute.h"
#include "sdk/foundation/config/JsonDisplayFidelityAttribute.h"

/// Marks of settings fields for the JSON schema of the configuration, which is made outside of the game.
/// `SchemaPropertyName` is the keyword that a mark's value stands under.
namespace Quorvane::Serialization::JsonSchema {

/// A field that editing tools draw together with other marks. Base of those for numbers.
struct JsonMultiPropertyAttribute {
    std::vector<std::any> customAttributesList;

    virtual ~JsonMultiPropertyAttribute() = default;
    virtual std::string BuildLabel(const std::string& label) const { return label; }

protected:
    JsonMultiPropertyAttribute() = default;
};

/// The same for texts.
struct JsonStringMultiPropertyAttribute {
    std::vector<std::any> customAttributesList;

    virtual ~JsonStringMultiPropertyAttribute() = default;
    virtual std::string BuildLabel(const std::string& label) const { return label; }

protected:
    JsonStringMultiPropertyAttribute() = default;
};

// Numbers

struct JsonAlgorithmDeviationAttribute : JsonMultiPropertyAttribute {
    static constexpr const char* SchemaPropertyName = "algorithmDeviation";
    float Value;

    explicit JsonAlgorithmDeviationAttribute(float value) : Value(value) {}
};

struct JsonAlgorithmPercentageDeviationAttribute : JsonMultiPropertyAttribute {
    static constexpr const char* SchemaPropertyName = "algorithmPercentageDeviation";
    float Value;

    explicit JsonAlgorithmPercentageDeviationAttribute(float value) : Value(value) {}
};

struct JsonAlgorithmMaximumAttribute : JsonMultiPropertyAttribute {
    float Value;
    bool Exclusive = false;

    explicit JsonAlgorithmMaximumAttribute(float value) : Value(value) {}
    const char* SchemaPropertyName() const { return Exclusive ? "algorithmExclusiveMaximum" : "algorithmMaximum"; }
};

struct JsonAlgorithmMinimumAttribute : JsonMultiPropertyAttribute {
    float Value;
    bool Exclusive = false;

    explicit JsonAlgorithmMinimumAttribute(float value) : Value(value) {}
    const char* SchemaPropertyName() const { return Exclusive ? "algorithmExclusiveMinimum" : "algorithmMinimum"; }
};

struct JsonMaximumAttribute : JsonMultiPropertyAttribute, IJsonAttributeValidation {
    static const std::vector<engine::Kind> NumericType;
    float Value = 0;
    bool Exclusive = false;

    const char* SchemaPropertyName() const { return Exclusive ? "exclusiveMaximum" : "maximum"; }
    bool Validate(engine::Kind type) const override;
};

struct JsonMinimumAttribute : JsonMultiPropertyAttribute, IJsonAttributeValidation {
    static const std::vector<engine::Kind> NumericType;
    float Value = 0;
    bool Exclusive = false;

    const char* SchemaPropertyName() const { return Exclusive ? "exclusiveMinimum" : "minimum"; }
    bool Validate(engine::Kind type) const override;
};

struct JsonMultipleOfAttribute : IJsonAttributeValidation {
    static constexpr const char* SchemaPropertyName = "multipleOf";
    float Value;

    explicit JsonMultipleOfAttribute(float value) : Value(value) {}
    /// For any field, when the value itself makes sense.
    bool Validate(engine::Kind) const override { return Value > 0; }
};

// Texts

struct JsonMaxLengthAttribute : JsonStringMultiPropertyAttribute {
    static constexpr const char* SchemaPropertyName = "maxLength";
    int MaxLength = 0;
    engine::Color newColor = engine::Color::Red;
};

struct JsonMinLengthAttribute : JsonStringMultiPropertyAttribute {
    static constexpr const char* SchemaPropertyName = "minLength";
    int MinLength = 0;
    engine::Color newColor = engine::Color::Red;
};

struct JsonPatternAttribute : JsonStringMultiPropertyAttribute {
    static constexpr const char* SchemaPropertyName = "pattern";
    std::string Pattern;
    engine::Color newColor = engine::Color::Red;
};

struct JsonTextAreaAttribute : JsonStringMultiPropertyAttribute {};

// Any field

struct JsonTitleAttribute {
    static constexpr const char* SchemaPropertyName = "title";
    std::string Title;
};

struct JsonDescriptionAttribute {
    std::string Description;
};

}  // namespace Quorvane::Serialization::JsonSchema
