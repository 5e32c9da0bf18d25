/*
 * Watches the pointer while checking is on and raises IsPointerBlockEvent with true when a press
 * begins over the UI or over a collider outside the ad layer, and with false a few frames after
 * the release. Two ad systems share one instance, each with its own status flag and camera, and
 * the component runs while either flag is set.
 */
#include "game/services/world_ads/GadsmePointerBlockHelper.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/UiInput.h"
#include "game/services/world_ads/GadsmeBinding.h"

using namespace engine;

static Camera* WithDepth(Camera* camera) {
    // Null switches off the ray test in IsCovered, so only the UI check remains.
    return camera && !camera->orthographic ? camera : nullptr;
}

void GadsmePointerBlockHelper::SetInstance(GadsmePointerBlockHelper* blocker) {
    instance = blocker ? blocker : FindFirst<GadsmePointerBlockHelper>();
    SetEnabled(false);
}
void GadsmePointerBlockHelper::UpdateGadsmeCamera(Camera* camera) {
    gadsmeCamera = WithDepth(camera);
}
void GadsmePointerBlockHelper::UpdateGoogleImmersiveCamera(Camera* camera) {
    googleImmersiveCamera = WithDepth(camera);
}

void GadsmePointerBlockHelper::EnableCheckingInput(bool state, bool itsGadsme) {
    // A held press that raised the block is unblocked here at once, since a resting component
    // wouldn't see the pointer go up.
    if (std::exchange(wasDownAndBlock, false)) Unblock();
    (itsGadsme ? statusGadsme : statusGoogleImmersive) = state;
    SetEnabled(statusGadsme || statusGoogleImmersive);
}

void GadsmePointerBlockHelper::Unblock() {
    canCallUnblockTouches = false;
    IsPointerBlockEvent.Raise(false);
}

void GadsmePointerBlockHelper::OnUpdate() {
    // The release sets the counter to 3 after this line, so the next updates count 2, 1, 0 and the
    // third one unblocks. The block thus outlasts the release itself.
    if (canCallUnblockTouches && --waitFramesToUnblockTouches <= 0) Unblock();
    if (Input::AnyDown() && IsCovered()) {
        wasDownAndBlock = true;
        canCallUnblockTouches = false;
        IsPointerBlockEvent.Raise(true);
    }
    if (Input::Pointer().up) {
        wasDownAndBlock = false;
        canCallUnblockTouches = true;
        waitFramesToUnblockTouches = 3;
    }
}

bool GadsmePointerBlockHelper::IsCovered() const {
    if (UiInput::IsPointerOver()) return true;
    const Camera* camera = gadsmeCamera ? gadsmeCamera : googleImmersiveCamera;
    if (!camera) return false;
    const Ray sight = camera->ScreenRay(Input::Pointer().position);
    // The ray covers 70% of the view depth: a far plane of 1000 gives 700. Hitting nothing counts
    // as uncovered.
    const auto hit =
        Physics::Ray(sight.origin, sight.direction, camera->farPlane * 0.7f, LayerMask::All, Triggers::Ignore);
    return hit && hit->collider->Host()->layer != GadsmeBinding::GadsmeLayer();
}

void GadsmePointerBlockHelper::OnDestroy() {
    // A second helper that is destroyed must not unregister the current one.
    if (instance == this) instance = nullptr;
}

DESCRIBE(GadsmePointerBlockHelper, Component) {}
