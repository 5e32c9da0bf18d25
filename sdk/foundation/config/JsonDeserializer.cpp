#include "sdk/foundation/config/JsonDeserializer.h"

#include <charconv>
#include <stdexcept>

#include "engine/text/Parse.h"
#include "engine/text/Text.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/ObjectReader.h"

using namespace engine;

namespace Quorvane::Serialization::Json {

static bool IsMissing(const std::shared_ptr<PropertyTree>& tree) {
    if (!tree) Exceptions::Throw(std::invalid_argument("Property tree cannot be null (propertyTree)"));
    return !tree;
}

Utility::MadeObject JsonDeserializer::Deserialize(const Type& type, const std::shared_ptr<PropertyTree>& tree,
                                                  StringNullTreatment nulls) {
    if (IsMissing(tree)) return {};
    auto made = Utility::ReflectionUtility::CreateInstance(&ObjectReader::ClassOf(*tree, type));
    if (!made) throw std::invalid_argument("Can't create an object of type " + type.fullName);
    ObjectReader(nulls).ReadObject({made.object.get(), made.type}, tree);
    return made;
}

void JsonDeserializer::DeserializeInto(const ValueType& type, void* value, const std::shared_ptr<PropertyTree>& tree,
                                       StringNullTreatment nulls) {
    if (!IsMissing(tree)) ObjectReader(nulls).Read(type, value, tree);
}

void JsonDeserializer::SetDefault(const ValueType& type, void* value) {
    const Value first(type);
    if (first.Data()) type.Copy(value, first.Data());
}

namespace {

template <class T>
bool Store(const std::optional<T>& parsed, void* value) {
    *static_cast<T*>(value) = parsed.value_or(T());
    return parsed.has_value();
}

/// Most numbers are written plainly; others have signs, groups or blanks.
template <class T>
bool StoreNumber(std::string_view text, void* value) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), *static_cast<T*>(value));
    if (error == std::errc() && end == text.data() + text.size()) return true;
    if constexpr (std::is_integral_v<T>)
        return Store(ParseWhole<T>(text), value);
    else
        return Store(ParseNumber<T>(text), value);
}

/// One character, else its code.
bool StoreCharacter(const ValueType& type, std::string_view text, void* value) {
    const std::u16string units = ToUtf16(text);
    const auto code = units.size() == 1 ? std::optional<uint16_t>(units[0]) : ParseWhole<uint16_t>(text);
    return type.SetWhole(value, code.value_or(0)) && code;
}

bool StoreMember(const ValueType& type, std::string_view text, void* value) {
    const EnumType* members = type.Enumeration();
    const auto number = members ? members->Parse(text) : ParseWhole<int64_t>(text);
    const bool fits = number && type.SetWhole(value, *number);
    if (!fits) type.SetWhole(value, 0);
    return fits;
}

}  // namespace

bool JsonDeserializer::TryParseValueType(const ValueType& type, std::string_view text, void* value,
                                         JsonObjectType kind) {
    switch (type.kind) {
        case Kind::Text:
            static_cast<std::string*>(value)->assign(text);
            return true;
        case Kind::Bool:
            return Store(ParseBool(text), value);
        case Kind::Char:
            return StoreCharacter(type, text, value);
        case Kind::Int8:
            return StoreNumber<int8_t>(text, value);
        case Kind::UInt8:
            return StoreNumber<uint8_t>(text, value);
        case Kind::Int16:
            return StoreNumber<int16_t>(text, value);
        case Kind::UInt16:
            return StoreNumber<uint16_t>(text, value);
        case Kind::Int32:
            return StoreNumber<int32_t>(text, value);
        case Kind::UInt32:
            return StoreNumber<uint32_t>(text, value);
        case Kind::Int64:
            return StoreNumber<int64_t>(text, value);
        case Kind::UInt64:
            return StoreNumber<uint64_t>(text, value);
        case Kind::Float:
            return StoreNumber<float>(text, value);
        case Kind::Double:
            return StoreNumber<double>(text, value);
        case Kind::Decimal:
            return StoreNumber<long double>(text, value);
        case Kind::Enum:
            return StoreMember(type, text, value);
        case Kind::DateTime:
            return Store(ParseDate(text), value);
        case Kind::TimeSpan:
            return Store(ParseSpan(text), value);
        case Kind::Optional:
            type.Resize(value, 1);
            return TryParseValueType(*type.Element(), text, type.At(value, 0), kind);
        default:
            break;
    }
    if (kind == JsonObjectType::Null || kind == JsonObjectType::Object || kind == JsonObjectType::Array) {
        SetDefault(type, value);
        return true;
    }
    const bool isAny = type.cpp == typeid(Value);
    if (isAny) *static_cast<Value*>(value) = Value::Of(std::string(text));
    return isAny;
}

}  // namespace Quorvane::Serialization::Json
