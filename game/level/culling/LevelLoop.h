#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

namespace engine {
struct Contact;
}

/// An endless treadmill of level parts that flow past a standing scene. At the end it slows down while the train on it
/// drives on.
class LevelLoop : public engine::Component {
public:
    engine::Ref<engine::SceneObject> parent;       ///< carries the parts
    engine::Ref<engine::SceneObject> trainParent;  ///< drives on when the treadmill stops
    Refs<engine::SceneObject> parts;               ///< the one that has come farthest first
    Refs<engine::SceneObject> partEnds;            ///< where the next part follows, in the same order
    float speed = 100;                             ///< metres per second, times `speedMultiplier`
    float speedTrain = 0;
    bool stopOnHit = false;  ///< of the character on the ground
    engine::Vector3 moveDir{0, 0, 1};
    float speedMultiplier = 1;
    float flipPosition = 3000;  ///< metres along the axis at which the first part goes to the end
    bool stopOnGameplay = false;
    bool animationOnHit_v2 = false;  ///< stops evenly in 3 seconds

    bool hit = false;  ///< the character has hit the ground
    float time = 0;    ///< seconds since the stop began

    void OnStart() override;
    void OnUpdate() override;

private:
    void HandleRagdollHit(const engine::Contact& contact);
    bool IsFirstPartThrough() const;
    void MoveFirstPartToEnd();
    void SlowDown();
};
