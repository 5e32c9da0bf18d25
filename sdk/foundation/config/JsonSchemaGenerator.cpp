#include "sdk/foundation/config/JsonSchemaGenerator.h"

#include "sdk/foundation/config/JsonMarks.h"
#include "sdk/foundation/config/JsonUtility.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Kind;
using engine::Type;
using engine::Types;
using engine::ValueType;

namespace Quorvane::Serialization::Json {

SchemaSubject::SchemaSubject(const ValueType& value) {
    const ValueType& held = value.kind == Kind::Optional ? *value.Element() : value;
    type = held.Class();
    if (!type) this->value = &held;
}

std::string SchemaSubject::FullName() const {
    if (type) return type->fullName;
    return value->Enumeration() ? value->Enumeration()->fullName : Types::ReadableName(value->cpp);
}
std::string SchemaSubject::Name() const {
    const std::string name = FullName();
    return name.substr(name.rfind('.') + 1);
}

static bool IsListOrArray(const SchemaSubject& subject) {
    return subject.value && Utility::ReflectionUtility::IsListOrArray(*subject.value);
}

static const char* NicknameOf(const SchemaSubject& subject) {
    switch (subject.value ? subject.value->kind : Kind::Record) {
        case Kind::Int32:
            return "int";
        case Kind::UInt32:
            return "uint";
        case Kind::Int64:
            return "long";
        case Kind::UInt64:
            return "ulong";
        case Kind::Int16:
            return "short";
        case Kind::UInt16:
            return "ushort";
        case Kind::Float:
            return "float";
        case Kind::Double:
            return "double";
        case Kind::Decimal:
            return "decimal";
        case Kind::Bool:
            return "bool";
        case Kind::Text:
            return "string";
        case Kind::Char:
            return "char";
        default:
            return nullptr;
    }
}

std::string Schema::GetTypeRefForType(const SchemaSubject& subject) {
    if (const char* nickname = NicknameOf(subject)) return nickname;
    if (!IsListOrArray(subject)) return subject.FullName();
    const std::string element = SchemaSubject(*subject.value->Element()).FullName();
    return subject.value->kind == Kind::Array ? element + "[]" : "List<" + element + ">";
}

const SchemaTypeDefinition* Schema::GetTypeDefinition(const SchemaSubject& type) const {
    return GetTypeDefinitionForRef(GetTypeRefForType(type));
}
const SchemaTypeDefinition* Schema::GetTypeDefinitionForRef(const std::string& typeRef) const {
    const auto* found = types.Find(typeRef);
    return found ? found->get() : nullptr;
}

const SchemaFieldDefinition* Schema::GetFieldDefinition(const std::string& fieldName,
                                                        const SchemaSubject* ownerType) const {
    if (!ownerType) return fields.Find(fieldName);
    const SchemaTypeDefinition* owner = GetTypeDefinition(*ownerType);
    if (const auto* array = dynamic_cast<const ArraySchemaTypeDefinition*>(owner)) return &array->element;
    const auto* object = dynamic_cast<const ComplexSchemaTypeDefinition*>(owner);
    return object ? object->properties.Find(fieldName) : nullptr;
}

Schema JsonSchemaGenerator::Generate(const Type& type) {
    return Generate({{type.fullName, &type}});
}

Schema JsonSchemaGenerator::Generate(const engine::Map<std::string, const Type*>& types) {
    JsonSchemaGenerator generator;
    for (const auto& [name, type] : types) {
        SchemaFieldDefinition& field = generator.currentSchema.fields[name];
        field.title = type->name;
        field.possibleTypes = {SchemaSubject(*type)};
        field.possibleTypesId = {Schema::GetTypeRefForType(field.possibleTypes[0])};
    }
    for (const auto& [name, field] : generator.currentSchema.fields) generator.ProcessField(field);
    return std::move(generator.currentSchema);
}

static SchemaFieldDefinition DefineField(const engine::Field& info, const ValueType& declared, std::string title) {
    const SchemaSubject subject(declared);
    SchemaFieldDefinition field;
    field.title = std::move(title);
    field.fieldInfo = &info;
    field.hideInInspector = !info.inInspector;
    field.isGeneric = info.Mark<GenericObjectAttribute>() ||
                      (subject.type && (subject.type->isAbstract || subject.type->isInterface));
    if (field.isGeneric && subject.type)
        for (const Type* type :
             Utility::ReflectionUtility::GetInheritingTypes(*subject.type, {.includeBaseType = true}))
            field.possibleTypes.emplace_back(*type);
    else
        field.possibleTypes.push_back(subject);
    for (const SchemaSubject& type : field.possibleTypes)
        field.possibleTypesId.push_back(Schema::GetTypeRefForType(type));
    return field;
}

template <class Definition>
Definition& JsonSchemaGenerator::Insert(const char* kind, const SchemaSubject& type) {
    const auto definition = std::make_shared<Definition>(kind, type);
    currentSchema.types[Schema::GetTypeRefForType(type)] = definition;
    return *definition;
}

void JsonSchemaGenerator::ProcessField(const SchemaFieldDefinition& field) {
    for (const SchemaSubject& type : field.possibleTypes) {
        if (currentSchema.GetTypeDefinition(type)) continue;
        switch (type.value ? type.value->kind : Kind::Record) {
            case Kind::Text:
            case Kind::Char:
                Insert<SchemaTypeDefinition>(SchemaTypes::String, type);
                break;
            case Kind::Int16:
            case Kind::UInt16:
            case Kind::Int32:
            case Kind::UInt32:
            case Kind::Int64:
            case Kind::UInt64:
                Insert<SchemaTypeDefinition>(SchemaTypes::Integer, type);
                break;
            case Kind::Float:
            case Kind::Double:
            case Kind::Decimal:
                Insert<SchemaTypeDefinition>(SchemaTypes::Decimal, type);
                break;
            case Kind::Bool:
                Insert<SchemaTypeDefinition>(SchemaTypes::Boolean, type);
                break;
            case Kind::List:
            case Kind::Array:
                InsertArrayDefinition(field, type);
                break;
            case Kind::Enum:
                InsertEnumType(type);
                break;
            case Kind::Other:
                Log::Error("UNKNOWN TYPE");
                break;
            default:
                InsertComplexObjectDefinition(type);
        }
    }
}

void JsonSchemaGenerator::InsertArrayDefinition(const SchemaFieldDefinition& field, const SchemaSubject& type) {
    auto& array = Insert<ArraySchemaTypeDefinition>(SchemaTypes::Array, type);
    array.element = DefineField(*field.fieldInfo, *type.value->Element(), "");
    ProcessField(array.element);
}

void JsonSchemaGenerator::InsertEnumType(const SchemaSubject& type) {
    auto& definition = Insert<EnumSchemaTypeDefinition>(SchemaTypes::Enum, type);
    definition.insertType = SchemaTypes::Integer;
    if (const engine::EnumType* enumeration = type.value->Enumeration())
        for (const auto& [name, value] : enumeration->members) definition.values[name] = std::to_string(value);
}

/// Registered before its fields are looked at: a class may hold objects of its own.
void JsonSchemaGenerator::InsertComplexObjectDefinition(const SchemaSubject& type) {
    auto& object = Insert<ComplexSchemaTypeDefinition>(SchemaTypes::Object, type);
    if (!type.type) return;
    for (const engine::Field* field : JsonUtility::GetSerializableFields(*type.type))
        object.properties[field->name] = DefineField(*field, *field->type, field->name);
    for (const auto& [name, field] : object.properties) ProcessField(field);
}

}  // namespace Quorvane::Serialization::Json
