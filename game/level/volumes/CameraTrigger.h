#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneEvent.h"

/// An event for the camera of the ball levels.
class CameraTrigger : public engine::Component {
public:
    engine::SceneEvent<> OnTriggerEnterEvent;
    engine::LayerMask layerMask = engine::LayerMask::None;
    bool showEventMode = false;   ///< the camera holds still for a while
    float eventModeDuration = 2;  ///< seconds
    float cameraDistanceFactor = 1;
    bool reduceCameraDistance = false;  ///< while the ball is inside

    void CallEvent() const;

    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;
};
