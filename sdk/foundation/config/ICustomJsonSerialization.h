#pragma once
#include <memory>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// A class that maps itself.
class ICustomJsonSerialization {
public:
    virtual std::shared_ptr<PropertyTree> Serialize() const = 0;
    virtual void Deserialize(const std::shared_ptr<PropertyTree>& tree) = 0;

protected:
    ~ICustomJsonSerialization() = default;
};

}  // namespace Quorvane::Serialization::Json
