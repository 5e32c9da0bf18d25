#pragma once
#include "engine/scene/Component.h"

/// A balloon that carries a scene car: a car from the sling bursts it in flight, and what hung there falls.
class PoppingBalloon2D : public engine::Component {
public:
    float reach = 3;                               ///< metres between the two middles
    engine::Ref<engine::SceneObject> skin, burst;  ///< off and on from then on

    void OnUpdate() override;
};
