#pragma once
#include <string>

#include "engine/math/Random.h"

namespace engine {

/// A new identifier: 32 small hexadecimal digits in groups of 8-4-4-4-12.
std::string NewGuid(Random& random = Random::Shared());

}  // namespace engine
