#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Stands where a file names a component that the program doesn't know.
class MissingComponent : public Component {};

}  // namespace engine
