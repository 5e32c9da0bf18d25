/*
 * Passes a click on the button beside it to the ScreenshotController, together with the place on
 * the screen from which to share.
 */
#include "game/services/promotion/ScreenshotButton.h"

#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "game/services/promotion/ScreenshotController.h"

using namespace engine;

namespace Utils::Screenshot {

void ScreenshotButton::OnStart() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &ScreenshotButton::ButtonClicked);
}

void ScreenshotButton::ButtonClicked() {
    auto* controller = ScreenshotController::Instance();
    if (!controller) return;
    // Without a camera the position can't be turned into pixels, so the controller's default place
    // is used.
    if (!guiCamera) return controller->OpenSharePanel();
    const Vector3 place = guiCamera->WorldToScreen(Position());
    controller->OpenSharePanel({place.x, place.y});
}

DESCRIBE(ScreenshotButton, Component) {
    FIELDS(guiCamera);
    OPERATIONS(ButtonClicked);
}

}  // namespace Utils::Screenshot
