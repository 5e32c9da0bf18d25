#pragma once
#include "engine/render/Renderer.h"

/// Base of what marks places of a path: seen while a scene is made, not in play.
class PathMarker : public engine::Component {
public:
    void OnCreate() override {
        if (auto* mesh = Get<engine::Renderer>()) mesh->SetEnabled(false);
    }
};
