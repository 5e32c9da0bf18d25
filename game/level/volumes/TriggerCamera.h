#pragma once
#include "engine/render/Camera.h"

/// A fixed camera that looks at the player while the player is inside.
class TriggerCamera : public engine::Component {
public:
    engine::Ref<engine::SceneObject> cameraTrans;  ///< hidden until then
    engine::Ref<engine::SceneObject> spectacle;    ///< it is watched from the end of the run to the page of the result

    float shownHeight = 12;  ///< metres of the picture around the player once the run is over
    float headroom = 0;      ///< how far he then stands below its middle, as a share of half its height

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
    engine::Vector3 WatchedPlace(bool isSpectacleOn);
    void KeepInSight();
    void ComeNearer();

    float sinceOver = 0;  ///< seconds
    float turned = 0;     ///< 0: towards the player; 1: towards the spectacle
    float lift = 0;       ///< of the player above the middle of the picture, as a share of half its height
};
