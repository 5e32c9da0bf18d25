#pragma once
#include "engine/scene/Component.h"

/// Turns its object at a constant rate while enabled.
class RotateConstant : public engine::Component {};
