#pragma once
#include <typeinfo>

#include "engine/core/ForEach.h"

/// Marks for JSON beyond those of the field registry, which has InJson, NotInJson, As (a second key), AsText and
/// WithType.
namespace Quorvane {

/// Of a field: its value stands in the generic data of the whole object.
struct GenericObjectAttribute {};

namespace Serialization::Json {

/// Of a class: its name is written with each object, so that a derived class is made again.
struct EncodeInstanceTypeToJsonAttribute {};

/// Whether an enumeration's members are written by name.
bool IsSerializedAsString(const std::type_info& enumeration);
void SerializeAsString(const std::type_info& enumeration);

}  // namespace Serialization::Json
}  // namespace Quorvane

/// SERIALIZE_TO_JSON_AS_STRING(Colour); beside its ENUM.
#define SERIALIZE_TO_JSON_AS_STRING(E)                                      \
    [[maybe_unused]] static const bool ENGINE_JOIN(textEnum, __COUNTER__) = \
        (::Quorvane::Serialization::Json::SerializeAsString(typeid(E)), true)
