#pragma once
#include "engine/core/Asset.h"
#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Config {

/// Further settings that editing tools lay over a node.
class ConfigNodeExtension : public engine::Asset {
public:
    virtual const engine::Type& ExtendedType() const = 0;
    virtual void MergeTo(ConfigNode& node) const = 0;
};

}  // namespace Quorvane::Config
