/*
 * Makes a derived group that does not override Key throw when its key is asked for.
 */
#include "game/core/edition/GameConfigNode.h"

#include <stdexcept>

#include "engine/core/Describe.h"

namespace MultiProject {

std::string GameConfigNode::Key() const {
    throw std::logic_error("GameConfigNode::Key is not implemented");
}

DESCRIBE(GameConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(EnableByDefault);
}

}  // namespace MultiProject
