#pragma once
#include "engine/render/Renderer.h"

/// Has the outlines worked out anew when the renderer beside it is switched on or off.
class OutlineTracker : public engine::Component {
public:
    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override;
    void OnDestroy() override;

private:
    engine::Ref<engine::Renderer> _renderer;
    bool _lastEnabledState = false;
};
