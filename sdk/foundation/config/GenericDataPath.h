#pragma once
#include <memory>
#include <string_view>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

/// Groups of generic data by "/" path. Each part of the path names a child.
class GenericDataPath {
public:
    /// Null when a part is missing.
    static std::shared_ptr<PropertyTree> Find(std::shared_ptr<PropertyTree> tree, std::string_view path);
    /// Adds what is missing; null where a text is in the way.
    static std::shared_ptr<PropertyTree> AddPathContainers(std::shared_ptr<PropertyTree> tree, std::string_view path);
};

}  // namespace Quorvane::Serialization::Json
