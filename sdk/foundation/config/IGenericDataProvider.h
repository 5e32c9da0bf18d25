#pragma once
#include <memory>
#include <string_view>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// An object that keeps some of its fields' values in a tree beside it.
class IGenericDataProvider {
public:
    virtual std::shared_ptr<PropertyTree> GenericData() = 0;
    virtual void MarkDirty() = 0;
    virtual void UpdateIfDirty() = 0;
    /// Null when absent.
    virtual std::shared_ptr<PropertyTree> GetGenericData(std::string_view path) = 0;
    virtual std::shared_ptr<PropertyTree> GetOrCreateGenericData(std::string_view path) = 0;

protected:
    ~IGenericDataProvider() = default;
};

}  // namespace Quorvane::Serialization::Json
