#pragma once
#include "engine/scene/Component.h"

/// Base of what marks places of a path: seen while a scene is made, not in play.
class PathMarker : public engine::Component {
public:
    void OnCreate() override;
};
