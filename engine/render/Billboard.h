#pragma once
#include "engine/scene/Component.h"

namespace engine {

/// Turns its object to the main camera before each picture.
class Billboard : public Component {};

}  // namespace engine
