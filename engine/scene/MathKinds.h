/*
 * Gives curves and gradients their kinds from forward declarations alone.
 */
#pragma once
#include "engine/core/ValueTypes.h"

namespace engine {
class Curve;
class Gradient;
}  // namespace engine

ENGINE_KIND(engine::Curve, Curve);
ENGINE_KIND(engine::Gradient, Gradient);
