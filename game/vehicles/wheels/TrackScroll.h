#pragma once
#include "engine/scene/Component.h"

/// Lets the picture on a track run.
class TrackScroll : public engine::Component {
public:
    float scrollspeed = 0.5f;  ///< pictures per second

    void OnUpdate() override;
};
