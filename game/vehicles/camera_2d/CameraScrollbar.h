#pragma once
#include "engine/scene/Component.h"

namespace engine {
class ScrollBar;
}

/// Looks ahead along a slingshot level while the player drags it, and springs back.
class CameraScrollbar : public engine::Component {
public:
    float returnSpeed = 4;  ///< of the whole bar, per second

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::ScrollBar> scrollbar;
};
