#pragma once
#include "engine/scene/Component.h"

/// Marks the obstacles of a live-ops scene.
class LiveOpsObstacle : public engine::Component {};
