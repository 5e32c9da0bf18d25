#include "sdk/foundation/config/JsonSchemaAttributes.h"

#include <algorithm>

using engine::Kind;

namespace Quorvane::Serialization::JsonSchema {

static std::vector<Kind> Numbers() {
    return {Kind::UInt8, Kind::Int8,  Kind::UInt16,  Kind::UInt32, Kind::UInt64, Kind::Int16,
            Kind::Int32, Kind::Int64, Kind::Decimal, Kind::Double, Kind::Float};
}
const std::vector<Kind> JsonMaximumAttribute::NumericType = Numbers(), JsonMinimumAttribute::NumericType = Numbers();

bool JsonMaximumAttribute::Validate(Kind type) const {
    return std::ranges::find(NumericType, type) != NumericType.end();
}
bool JsonMinimumAttribute::Validate(Kind type) const {
    return std::ranges::find(NumericType, type) != NumericType.end();
}

}  // namespace Quorvane::Serialization::JsonSchema
