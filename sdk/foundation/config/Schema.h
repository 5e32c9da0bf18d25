#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/Types.h"

namespace Quorvane::Serialization::Json {

struct SchemaTypes {
    static constexpr const char *Object = "object", *Array = "array", *Enum = "enum", *String = "string",
                                *Decimal = "decimal", *Boolean = "boolean", *Integer = "integer";
};

/// A class, or what else a field can hold.
struct SchemaSubject {
    const engine::Type* type = nullptr;        ///< of classes
    const engine::ValueType* value = nullptr;  ///< of numbers, texts, enumerations, lists and maps

    explicit SchemaSubject(const engine::Type& type) : type(&type) {}
    explicit SchemaSubject(const engine::ValueType& value);

    std::string Name() const;
    std::string FullName() const;
};

/// A described field, or a type that the schema was asked for.
struct SchemaFieldDefinition {
    std::vector<std::string> possibleTypesId;  ///< references into `Schema::types`
    std::string title;
    std::vector<SchemaSubject> possibleTypes;
    const engine::Field* fieldInfo = nullptr;  ///< null for what was asked for
    bool hideInInspector = false;
    bool isGeneric = false;  ///< may hold objects of several classes
};

struct SchemaTypeDefinition {
    std::string type;  ///< one of SchemaTypes
    std::string assemblyType;

    SchemaTypeDefinition(std::string type, const SchemaSubject& target)
        : type(std::move(type)), assemblyType(target.FullName()) {}
    virtual ~SchemaTypeDefinition() = default;
};
struct ArraySchemaTypeDefinition : SchemaTypeDefinition {
    SchemaFieldDefinition element;
    using SchemaTypeDefinition::SchemaTypeDefinition;
};
struct ComplexSchemaTypeDefinition : SchemaTypeDefinition {
    engine::Map<std::string, SchemaFieldDefinition> properties;
    using SchemaTypeDefinition::SchemaTypeDefinition;
};
struct EnumSchemaTypeDefinition : SchemaTypeDefinition {
    std::string insertType;                        ///< integer or string
    engine::Map<std::string, std::string> values;  ///< what is shown, what is inserted
    using SchemaTypeDefinition::SchemaTypeDefinition;
};

/// Described types for editing tools.
class Schema {
public:
    engine::Map<std::string, SchemaFieldDefinition> fields;                 ///< what was asked for, by name
    engine::Map<std::string, std::shared_ptr<SchemaTypeDefinition>> types;  ///< by reference

    /// All null when absent.
    const SchemaTypeDefinition* GetTypeDefinition(const SchemaSubject& type) const;
    const SchemaTypeDefinition* GetTypeDefinitionForRef(const std::string& typeRef) const;
    const SchemaFieldDefinition* GetFieldDefinition(const std::string& fieldName,
                                                    const SchemaSubject* ownerType = nullptr) const;

    static std::string GetTypeRefForType(const SchemaSubject& type);
};

}  // namespace Quorvane::Serialization::Json
