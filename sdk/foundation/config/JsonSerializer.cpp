#include "sdk/foundation/config/JsonSerializer.h"

#include <unordered_set>

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "sdk/foundation/config/ICustomJsonSerialization.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonMarks.h"
#include "sdk/foundation/config/JsonWriter.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Serialization::Json {

static std::unordered_set<std::type_index>& TextEnumerations() {
    static auto* enumerations = new std::unordered_set<std::type_index>;
    return *enumerations;
}
bool IsSerializedAsString(const std::type_info& enumeration) {
    return TextEnumerations().contains(enumeration);
}
void SerializeAsString(const std::type_info& enumeration) {
    TextEnumerations().insert(enumeration);
}

std::string JsonSerializer::SerializeObject(Instance object, std::string_view key, const Marks& leftOut) {
    JsonWriter writer(leftOut, ReflectionUtility::Cast<IGenericDataProvider>(object));
    writer.WriteKey(key);
    writer.WriteObject(object, nullptr);
    return std::move(writer.json);
}

std::string JsonSerializer::SerializeValue(const ValueType& type, const void* value, std::string_view key,
                                           const Marks& leftOut) {
    if (const Instance object = type.kind == Kind::Pointer ? type.Target(const_cast<void*>(value)) : Instance())
        return SerializeObject(object, key, leftOut);
    JsonWriter writer(leftOut, nullptr);
    writer.WriteKey(key);
    writer.Write(type, const_cast<void*>(value), nullptr);
    return std::move(writer.json);
}

std::string ObjectValueToString(const ValueType& type, const void* value) {
    const auto text = [&]<class T>(const T*, std::string_view spec = "") {
        return ToText(FormatValue(*static_cast<const T*>(value)), spec, Locale::Invariant());
    };
    switch (type.kind) {
        case Kind::Bool:
            return type.Whole(value) ? "true" : "false";
        case Kind::Text:
            return *static_cast<const std::string*>(value);
        case Kind::UInt64:
            return text(static_cast<uint64_t*>(nullptr));
        case Kind::Float:
            return text(static_cast<float*>(nullptr));
        case Kind::Double:
            return text(static_cast<double*>(nullptr));
        case Kind::Decimal:
            return text(static_cast<long double*>(nullptr));
        case Kind::DateTime:
            return text(static_cast<DateTime*>(nullptr), "s");
        case Kind::TimeSpan:
            return text(static_cast<TimeSpan*>(nullptr), "c");
        default:
            return std::to_string(type.Whole(value));
    }
}

static bool IsAbstract(const ValueType* type) {
    const Type* declared = type ? type->Class() : nullptr;
    return declared && (declared->isAbstract || declared->isInterface);
}

bool ShouldEncodeInstanceType(const Field* field, const Type& type) {
    if (type.InheritedMark<EncodeInstanceTypeToJsonAttribute>()) return true;
    return field && (field->withType || field->Mark<GenericObjectAttribute>() || IsAbstract(field->type) ||
                     IsAbstract(field->type->Element()));
}

JsonWriter::Step::Step(JsonWriter& writer, std::string_view name) : writer(writer), length(writer.currentPath.size()) {
    if (!writer.dataProvider || name.empty()) return;
    if (length > 0) writer.currentPath += PropertyTree::ConfigTreeSeparatorChar;
    writer.currentPath += name;
}

void JsonWriter::WriteKey(std::string_view key) {
    if (key.empty()) return;
    json += key.find('"') == std::string_view::npos ? Json::Enquote(key) : std::string(key);
    json += ':';
}

void JsonWriter::Write(const ValueType& type, void* value, const Field* field) {
    size_t next = 0;
    switch (type.kind) {
        case Kind::List:
            return WriteList(type, value);
        case Kind::Array:
            return WriteArray(type, value, 0, next);
        case Kind::Map:
            return WriteMap(type, value);
        case Kind::Optional:
            if (type.Count(value) > 0) return Write(*type.Element(), type.At(value, 0), field);
            break;
        case Kind::Record:
        case Kind::Pointer:
            if (const Instance object = type.Target(value)) return WriteObject(object, field);
            if (dataProvider) return WriteGenericData(type, field, dataProvider->GetGenericData(currentPath).get());
            break;
        case Kind::Curve:
        case Kind::Gradient:
        case Kind::Event:
        case Kind::Other:
            Log::Error("Unable to parse object of type " + Types::ReadableName(type.cpp) + " with key " +
                       (field ? field->name : ""));
            break;
        default:
            return WriteScalar(type, value, field && field->asText);
    }
    json += "null";
}

void JsonWriter::WriteScalar(const ValueType& type, const void* value, bool isQuoted) {
    if (type.Enumeration() && (isQuoted || IsSerializedAsString(type.cpp)))
        json += Json::Enquote(type.Enumeration()->NameOf(type.Whole(value)));
    else if (isQuoted || type.kind == Kind::Text || type.kind == Kind::DateTime || type.kind == Kind::TimeSpan)
        json += Json::Enquote(Json::Escape(ObjectValueToString(type, value)));
    else
        json += ObjectValueToString(type, value);
}

void JsonWriter::WriteObject(Instance object, const Field* field) {
    if (Value* any = ReflectionUtility::Cast<Value>(object))
        return *any ? Write(any->Type(), any->Data(), field) : void(json += "null");
    if (PropertyTree* tree = ReflectionUtility::Cast<PropertyTree>(object)) return WriteTree(tree);
    if (auto* custom = ReflectionUtility::Cast<ICustomJsonSerialization>(object))
        return WriteTree(custom->Serialize().get());

    const char* separator = "";
    json += '{';
    if (ShouldEncodeInstanceType(field, *object.type)) {
        WriteClass(*object.type);
        separator = ",";
    }
    for (const Field* member : FieldsOf(*object.type)) {
        const Step step(*this, member->name);
        json += separator;
        separator = ",";
        WriteKey(member->alias.empty() ? member->name : member->alias);
        if (member->Mark<GenericObjectAttribute>())
            WriteGenericData(*member->type, member,
                             dataProvider ? dataProvider->GetGenericData(currentPath).get() : nullptr);
        else
            Write(*member->type, member->Get(object.object), member);
    }
    json += '}';
}

const std::vector<const Field*>& JsonWriter::FieldsOf(const Type& type) {
    const auto [place, isNew] = fields.try_emplace(&type);
    if (isNew) place->second = JsonUtility::GetSerializableFields(type, leftOut);
    return place->second;
}

void JsonWriter::WriteClass(const Type& type) {
    WriteKey(JsonSerializer::EncodedTypeKey);
    json += Json::Enquote(Json::Escape(ReflectionUtility::GetStoredName(type)));
}

void JsonWriter::WriteTree(const PropertyTree* tree) {
    json += tree ? JsonParser::GetJsonFromPropertyTree(*tree) : "null";
}

void JsonWriter::WriteList(const ValueType& type, void* list) {
    WriteItems("[]", type.Count(list), [&](size_t i) {
        const Step step(*this, std::to_string(i));
        Write(*type.Element(), type.At(list, i), nullptr);
    });
}

/// One level of brackets for each dimension, the last one innermost.
void JsonWriter::WriteArray(const ValueType& type, void* array, size_t dimension, size_t& next) {
    const std::vector<size_t> lengths = type.Lengths(array);
    WriteItems("[]", type.Count(array) > 0 ? lengths[dimension] : 0, [&](size_t) {
        if (dimension + 1 < lengths.size())
            WriteArray(type, array, dimension + 1, next);
        else
            Write(*type.Element(), type.At(array, next++), nullptr);
    });
}

void JsonWriter::WriteMap(const ValueType& type, void* map) {
    const ValueType& key = *type.Key();
    if (!JsonUtility::IsKeyType(key)) {
        Log::Error("Type " + Types::ReadableName(key.cpp) + " can't be used as a key in serialized dictionary!");
        json += "null";
        return;
    }
    WriteItems("{}", type.Count(map), [&](size_t i) {
        const void* name = type.KeyAt(map, i);
        const EnumType* members = key.Enumeration();
        json +=
            Json::Enquote(Json::Escape(members ? members->NameOf(key.Whole(name)) : ObjectValueToString(key, name)));
        json += ':';
        Write(*type.Element(), type.At(map, i), nullptr);
    });
}

DESCRIBE(ICustomJsonSerialization) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Serialization::Json
