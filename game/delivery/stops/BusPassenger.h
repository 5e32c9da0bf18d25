#pragma once
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class ClipPlayer;
}

/// Somebody who waits at a stop or walks between it and the vehicle.
class BusPassenger : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> animation;
    std::vector<std::string> idleAnimNames;
    std::string walkAnimName;
    float speed = 0.01f;  ///< counts twice: speed * speed units per second

    float currentSpeedCalculatedFromDistance = 0;
    engine::Vector3 pos0, pos1;  ///< of the walk
    float distance = 0;
    bool inHalfWay = false, walkEnd = false;
    bool playSitSound = false;  ///< when the walk ends
    float animTimeCursor = 0;   ///< 0..1 along the walk

    engine::SceneObject* Trans() const { return Host(); }
    /// Stands there and waits.
    void Init(engine::SceneObject* slot);
    void StartWalk(engine::Vector3 _pos1, bool loadAnim);
    void WalkEnd();

    void OnUpdate() override;
};
