#pragma once
#include "engine/scene/Component.h"

/// Marks a thing whose body may break scene cars.
class SceneContainer2D : public engine::Component {};
