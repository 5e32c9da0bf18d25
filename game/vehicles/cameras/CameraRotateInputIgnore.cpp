/*
 * Blocks the camera's rotation input from press to release and passes both on as scene events. The
 * block is a static flag, shared by all controls of this kind.
 */
#include "game/vehicles/cameras/CameraRotateInputIgnore.h"

#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void CameraRotateInputIgnore::OnPointerDown(const PointerEvent&) {
    CameraMove::BlockRotateInput = true;
    PointerDownEvent.Raise();
}

void CameraRotateInputIgnore::OnPointerUp(const PointerEvent&) {
    CameraMove::BlockRotateInput = false;
    PointerUpEvent.Raise();
}

DESCRIBE(CameraRotateInputIgnore, Component) {
    FIELDS(PointerDownEvent, PointerUpEvent);
    // These raise the events alone and leave BlockRotateInput as it is.
    OPERATIONS(ForcePointerDown, ForcePointerUp);
}
