#pragma once
#include "sdk/foundation/config/ConfigNode.h"

namespace MultiProject {

/// Base of the game's own groups of the configuration. Each derived class names its key.
class GameConfigNode : public Quorvane::Config::ConfigNode {
public:
    bool EnableByDefault = true;

    /// Throws std::logic_error.
    std::string Key() const override;
};

}  // namespace MultiProject
