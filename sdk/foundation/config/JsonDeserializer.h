#pragma once
#include <memory>
#include <string_view>

#include "engine/core/ValueTypes.h"
#include "sdk/foundation/config/JsonObjectType.h"
#include "sdk/foundation/config/PropertyTree.h"
#include "sdk/foundation/config/ReflectionUtility.h"

namespace Quorvane::Serialization::Json {

/// What the text "null" gives in a field: nothing, or the text itself.
enum class StringNullTreatment { Default, NullToString };

/// Fills described objects from trees. Unknown keys are passed over; a value that does not fit is logged and replaced
/// by the default of its type. A tree can name a class that derives the wanted one, and no other.
class JsonDeserializer {
public:
    template <class T>
    static T Deserialize(const std::shared_ptr<PropertyTree>& tree,
                         StringNullTreatment nulls = StringNullTreatment::Default) {
        T made{};
        DeserializeInto(engine::ValueTypeOf<T>(), &made, tree, nulls);
        return made;
    }
    static Utility::MadeObject Deserialize(const engine::Type& type, const std::shared_ptr<PropertyTree>& tree,
                                           StringNullTreatment nulls = StringNullTreatment::Default);
    /// Into a value as its constructor leaves it.
    static void DeserializeInto(const engine::ValueType& type, void* value, const std::shared_ptr<PropertyTree>& tree,
                                StringNullTreatment nulls = StringNullTreatment::Default);

    /// False for a text that is no such value: numbers and their like become 0 then, objects stay as they are.
    static bool TryParseValueType(const engine::ValueType& type, std::string_view text, void* value,
                                  JsonObjectType kind = JsonObjectType::String);
    static void SetDefault(const engine::ValueType& type, void* value);
};

}  // namespace Quorvane::Serialization::Json
