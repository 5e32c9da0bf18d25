#pragma once
#include "engine/render/Camera.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

/// A camcorder that films a crash from the side for some seconds, at a third of the speed.
class SlowMotionCamera : public Utils::SceneSingleton<SlowMotionCamera> {
public:
    float cameraDeltaDistance = 20;  ///< metres from the vehicle

    // What a camcorder writes over its picture
    engine::Ref<engine::SceneObject> slowMotionCameraHud;
    engine::Ref<engine::UiText> slowMotionCameraTimerTxt, slowMotionCameraDateTxt;
    engine::Ref<engine::UiImage> slowMotionCameraRecIcon;
    Refs<engine::UiImage> slowMotionCameraBatteryChunks;  ///< from the lowest
    engine::Ref<engine::UiImage> batteryEmpty;

    engine::Ref<engine::Camera> myCamera;
    engine::Ref<engine::SceneObject> carTrans;
    double disableTime = 0;  ///< real time at which it ends
    float cameraTimer = 0;   ///< seconds of real time
    bool isBatteryEmpty = false;

    /// Looks at the vehicle across from what it hit. Nothing while it films already.
    void EnableSlowMotionCamera(engine::SceneObject* hitTrans, float duration);

    void OnStart() override;
    void OnLateUpdate() override;

private:
    void Place(const engine::Vector3& hit);
    void ShowHud();
    void ShowBattery();
    void Blink();
    void End();
};
