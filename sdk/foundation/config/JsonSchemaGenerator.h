#pragma once
#include "sdk/foundation/config/Schema.h"

namespace Quorvane::Serialization::Json {

/// Describes classes and all that their JSON can hold.
class JsonSchemaGenerator {
public:
    static Schema Generate(const engine::Type& type);
    static Schema Generate(const engine::Map<std::string, const engine::Type*>& types);

private:
    void ProcessField(const SchemaFieldDefinition& field);
    void InsertArrayDefinition(const SchemaFieldDefinition& field, const SchemaSubject& type);
    void InsertEnumType(const SchemaSubject& type);
    void InsertComplexObjectDefinition(const SchemaSubject& type);
    template <class Definition>
    Definition& Insert(const char* kind, const SchemaSubject& type);

    Schema currentSchema;
};

}  // namespace Quorvane::Serialization::Json
