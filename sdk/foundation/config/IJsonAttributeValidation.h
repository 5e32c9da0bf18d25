#pragma once
#include "engine/core/Values.h"

namespace Quorvane::Serialization::JsonSchema {

/// Of an annotation that does not suit every field.
class IJsonAttributeValidation {
public:
    virtual ~IJsonAttributeValidation() = default;

    /// Whether it suits a field of this kind.
    virtual bool Validate(engine::Kind type) const = 0;
};

}  // namespace Quorvane::Serialization::JsonSchema
