#pragma once
#include "engine/scene/Component.h"

class RearWheelDrive;

/// Turns its object to a target; without one to the main camera.
class LookAtTarget : public engine::Component {
public:
    engine::Ref<engine::SceneObject> customTarget;
    engine::Vector3 rotateOffset;     ///< degrees, about the own axes after it has turned
    float objectActivationDelay = 0;  ///< seconds for which the object stays hidden at first

    void OnCreate() override;
    void OnUpdate() override;

private:
    void EnableObject();
    void Initialize();

    engine::Ref<engine::SceneObject> mainCamera;
};

/// Turns its object to where it goes.
class LookAtDirection : public engine::Component {
public:
    void OnCreate() override;
    void OnUpdate() override;

private:
    engine::Vector3 lastPos, dir;
};

/// Turns a part of a vehicle along the line between two points.
class LookAtDoubleSide : public engine::Component {
public:
    engine::Ref<engine::SceneObject> a, b;

    void OnUpdate() override;
};
