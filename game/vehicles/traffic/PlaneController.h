#pragma once
#include "engine/scene/Component.h"

namespace Tanks {

/// Planes that fly straight on and never stop.
class PlaneController : public engine::Component {
public:
    bool autoStart = false;
    bool moveInProgress = false;
    float speed = 10;                               ///< metres per second
    engine::Ref<engine::SceneObject> planesParent;  ///< hidden until then

    void Activate();

    void OnStart() override;
    void OnUpdate() override;
};

}  // namespace Tanks
