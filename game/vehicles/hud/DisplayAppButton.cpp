/*
 * Opens an app's page on a tap, which arrives either as a pointer event or through a raycast of
 * its own. Both ways end in Click, which refuses taps during gameplay or over the interface. The
 * raycast way needs a free physics layer and a perspective main camera, and is given up at start
 * without them.
 */
#include "game/vehicles/hud/DisplayAppButton.h"

#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/vehicles/hud/RaycastHelper.h"

using namespace engine;

void DisplayAppButton::OnStart() {
    coll = Get<Collider>();
    anim = Get<AnimatedObject>();
    if (!useRaycast || !TakeOwnLayer()) SetEnabled(false);
}

bool DisplayAppButton::TakeOwnLayer() {
    // The index is static, so the buttons share one search and its result, even when that is -1.
    if (layerIndex == Unsearched) layerIndex = FreeLayer();
    if (layerIndex < 0) return false;
    Host()->layer = layerIndex;
    cam3D = Camera::Main();
    return cam3D && !cam3D->orthographic;
}

// Takes the highest layer without a name: if 31 and 30 are named, it is 29. If all are named, the
// loop runs down to -1.
int DisplayAppButton::FreeLayer() {
    int layer = 31;
    while (layer >= 0 && !Layers::Name(layer).empty()) --layer;
    return layer;
}

void DisplayAppButton::OnUpdate() {
    if (!Input::Pointer().down) return;
    // The mask holds a single bit, so colliders on other layers cannot cover the button.
    const auto hit = RaycastHelper::RayCast(cam3D, {1u << layerIndex}, 500);
    if (hit && hit->collider == coll) Click();
}

bool DisplayAppButton::IsBlocked() {
    return GameManager::inGameplay || RaycastHelper::IsPointerOverGameObject();
}

void DisplayAppButton::OnPointerDown(const PointerEvent&) {
    if (IsBlocked()) return;
    isWasDown = true;
    if (anim) anim->Enable();
}

void DisplayAppButton::OnPointerUp(const PointerEvent&) {
    // A press that was blocked never set the flag, so letting go of it plays nothing.
    if (isWasDown) Release();
}

void DisplayAppButton::OnPointerClick(const PointerEvent&) {
    Click();
}

void DisplayAppButton::Release() {
    isWasDown = false;
    if (anim) anim->EnableRewers();
}

void DisplayAppButton::Click() {
    // Asked again here because a raycast tap arrives without passing OnPointerDown.
    if (IsBlocked()) return;
    Release();
    DisplayAppController::DisplayAppPage(displayApp, "gameplay");
}

DESCRIBE(DisplayAppButton, engine::Component) {
    FIELDS(displayApp, useRaycast);
}
