#pragma once
#include "engine/scene/Component.h"

/// The ball that the player kicks.
class BallController : public engine::Component {
public:
    float cameraDistanceFactor = 1;
};
