/*
 * Describes four components that scenes carry as marks, two of them with fields and two without
 * any.
 */
#include "game/delivery/driving/SceneCameraMarks.h"

using namespace engine;

DESCRIBE(TrainCamera2, Component) {}
DESCRIBE(TrainCameraController, Component) {
    FIELDS(swipeSpeed, factor, useRotationFromRailcar, checkButtonUp, trans, touchDownTime);
}
DESCRIBE(CameraLookAtEditor, Component) {}
DESCRIBE(EditorBusTest, Component) {
    FIELDS(enableEditorWalkThroughtTest);
}
