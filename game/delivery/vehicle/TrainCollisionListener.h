#pragma once
#include "engine/scene/Component.h"

class TrainContainer;
class TrainKinematicRigid;

/// Lets a unit of a vehicle break apart when something heavy touches its body.
class TrainCollisionListener : public engine::Component {
public:
    engine::Ref<TrainKinematicRigid> myTrainKinematicRigid;
    engine::Ref<TrainContainer> myTrainContainer;

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    void Touched(engine::SceneObject& other);
};
