#pragma once
#include "game/core/flow/SceneSingleton.h"

// Components that scenes of the delivery editions carry beside their camera. They do nothing themselves.

class TrainCamera2 : public Utils::SceneSingleton<TrainCamera2> {};

class TrainCameraController : public engine::Component {
public:
    float swipeSpeed = 5, factor = 0;
    bool useRotationFromRailcar = true, checkButtonUp = false;
    engine::Ref<engine::SceneObject> trans;
    float touchDownTime = 0;
};

class CameraLookAtEditor : public engine::Component {};

class EditorBusTest : public engine::Component {
public:
    bool enableEditorWalkThroughtTest = false;
};
