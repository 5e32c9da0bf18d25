#pragma once
#include "engine/render/Camera.h"

/// A fixed camera that looks at the player while the player is inside.
class TriggerCamera : public engine::Component {
public:
    engine::Ref<engine::SceneObject> cameraTrans;  ///< hidden until then

    engine::Ref<engine::Camera> cam;
    bool cameraEnabled = false;
    engine::Ref<engine::SceneObject> playerMainRigidTrans;

    void ForceTriggerCamera();

    void OnStart() override;
    void OnLateUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    engine::SceneObject* FindPlayer();
    void Switch(bool on);
};
