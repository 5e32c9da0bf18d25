#pragma once
#include <string>
#include <string_view>
#include <type_traits>
#include <typeindex>
#include <vector>

#include "engine/core/ValueTypes.h"

namespace Quorvane::Serialization::Json {

/// Writes described objects as compact JSON: equal objects give equal texts.
class JsonSerializer {
public:
    using Marks = std::vector<std::type_index>;

    /// Members that hold the class of an object, and a plain value inside generic data.
    static constexpr const char* EncodedTypeKey = "core_InstanceType";
    static constexpr const char* EncodedValueKey = "core_InstanceValue";

    /// With a key: `"key":value`. Fields that carry one of the given marks are left out.
    template <class T>
    static std::string Serialize(const T& value, std::string_view key = {}, const Marks& leftOut = {}) {
        if constexpr (std::is_polymorphic_v<T>)
            return SerializeObject(
                {const_cast<void*>(dynamic_cast<const void*>(&value)), &engine::Types::Of(typeid(value))}, key,
                leftOut);
        else
            return SerializeValue(engine::ValueTypeOf<T>(), &value, key, leftOut);
    }

private:
    static std::string SerializeObject(engine::Instance object, std::string_view key, const Marks& leftOut);
    static std::string SerializeValue(const engine::ValueType& type, const void* value, std::string_view key,
                                      const Marks& leftOut);
};

}  // namespace Quorvane::Serialization::Json
