#pragma once
#include <memory>
#include <string>
#include <vector>

#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane::Serialization::Json {

struct GenericObjectNodeChild {
    std::string name;
    std::string propertyGuid;  ///< of the child's node
};

/// One value or group of the older, flat form of generic data.
struct GenericObjectNode {
    std::string propertyGuid;
    std::string path;   ///< with "/"
    std::string value;  ///< a text or JSON
    std::string type;   ///< name of a class, may be empty
    std::vector<GenericObjectNodeChild> children;
};

class ILegacyGenericDataProvider {
public:
    virtual const std::vector<GenericObjectNode>& RootGenericObjects() const = 0;
    /// All nodes, the roots included.
    virtual const std::vector<GenericObjectNode>& GenericObjects() const = 0;

protected:
    ~ILegacyGenericDataProvider() = default;
};

/// Turns the flat form into a tree of generic data.
class LegacyGenericDataConverter {
public:
    /// Throws std::invalid_argument for an identity that is used twice or unknown.
    static std::shared_ptr<PropertyTree> ConvertLegacyGenericDataToContainer(
        const ILegacyGenericDataProvider& provider);
};

}  // namespace Quorvane::Serialization::Json
