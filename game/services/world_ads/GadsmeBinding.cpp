/*
 * Runs the billboards of a scene: it starts them, gives them a camera, and decides from remote
 * configuration and the state of the game whether they take taps. StartUp waits for the plugins
 * bridge, and TQPluginsBindingInitialized then reads the settings, refreshes the order of promoted
 * apps and tells the listeners. Taps need two things at once, interactions switched on and no
 * block from the pointer helper; ApplyTaps joins them.
 */
#include "game/services/world_ads/GadsmeBinding.h"

#include "engine/outside/Billboards.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/world_ads/GadsmePointerBlockHelper.h"

using namespace engine;
using Utils::RemoteValue;

// A lone canvas is passed over even if it has a camera. The result may be null, and
// SwitchCameraToUI then changes nothing.
static Camera* CameraOfACanvas() {
    const std::vector<Canvas*> canvases = FindAll<Canvas>();
    if (canvases.size() > 1)
        for (const Canvas* canvas : canvases)
            if (canvas->camera) return canvas->camera;
    return nullptr;
}

void GadsmeBinding::OnCreate() {
    SceneSingleton::OnCreate();
    if (!gadsmeCamera) gadsmeCamera = Camera::Main();
    if (!gadsmeCameraUI) gadsmeCameraUI = CameraOfACanvas();
    GadsmePointerBlockHelper::IsPointerBlockEvent.Subscribe(this, &GadsmeBinding::SetCustomBlock);
    pointerBlock = Host()->GetOrAdd<GadsmePointerBlockHelper>();
    pointerBlock->SetInstance(pointerBlock);
    pointerBlock->EnableCheckingInput(true, true);
}

void GadsmeBinding::OnStart() {
    StartRoutine(StartUp());
}

Routine GadsmeBinding::StartUp() {
    // Billboards may still be running from an earlier scene and are then not started again.
    const bool wasStarted = Billboards::IsStarted();
    if (!wasStarted) {
        Billboards::consentDialog = false;
        Billboards::Start();
    }
    Billboards::takesTaps = wasStarted;
    if (gadsmeCamera) SetGadsmeCamera(gadsmeCamera);
    // Even with the bridge ready, IsInitializedEvent comes a frame after the start at the
    // earliest, which leaves other objects time to subscribe.
    co_await NextFrame();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &GadsmeBinding::LevelLoadedEvent);
    if (TQPluginsBinding::IsReady())
        TQPluginsBindingInitialized();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &GadsmeBinding::TQPluginsBindingInitialized);
}

void GadsmeBinding::TQPluginsBindingInitialized() {
    // Holds back a second call until LevelLoadedEvent lowers the flag. A level loaded later thus
    // reads the configuration again and raises IsInitializedEvent once more, so listeners must
    // cope with repeats.
    if (std::exchange(IsInitialized, true)) return;
    IsGadsmeEnabled = RemoteValue::GetParameter("GADSME_ENABLED", true) && !TQPluginsBinding::IsInReview();
    UseOnlyCP = RemoteValue::GetParameter("GADSME_USE_ONLY_CP", useOnlyCP);
    ForceClicable = RemoteValue::GetParameter("GADSME_FORCE_CLICABLE_ON_GAMEPLAY", forceClicableOnGameplay);
    // SetInteractions reads IsGadsmeEnabled and ForceClicable, so both have to be set before this
    // call.
    SetInteractions(IsGadsmeEnabled, false);
    if (IsGadsmeEnabled)
        crossPromo.Refresh(crossPromoOrder, RemoteValue::GetParameter("GADSME_USE_ALL_CROSSPROMO", useAllAvailableCP));
    else
        crossPromoOrder.clear();
    IsInitializedEvent.Raise(IsGadsmeEnabled, UseOnlyCP, ForceClicable);
}

void GadsmeBinding::LevelLoadedEvent(const std::string&, bool, const std::vector<SceneObject*>&) {
    if (!IsInitialized || !TQPluginsBinding::IsReady()) return;
    IsInitialized = false;
    TQPluginsBindingInitialized();
}

void GadsmeBinding::SetInteractions(bool state, bool fromGameplay) {
    // With billboards enabled and ForceClicable set, a call with (false, true) still leaves taps
    // on, while (false, false) turns them off. Disabled billboards take none, whatever is asked.
    const bool takesTaps = IsGadsmeEnabled && (state || (ForceClicable && fromGameplay));
    // The initial -1 differs from both 0 and 1, so the first call gets through even when it turns
    // taps off.
    if (interactionsState == int(takesTaps)) return;
    interactionsState = takesTaps;
    if (pointerBlock) pointerBlock->EnableCheckingInput(takesTaps, true);
    ApplyTaps();
}

void GadsmeBinding::SetCustomBlock(bool isBlocked) {
    if (std::exchange(touchBlockedState, isBlocked) != isBlocked) ApplyTaps();
}

void GadsmeBinding::ApplyTaps() const {
    Billboards::takesTaps = interactionsState == 1 && !touchBlockedState;
}

Camera* GadsmeBinding::GadsmeCamera() const {
    return gadsmeCamera;
}

// This overwrites gadsmeCamera, so whoever wants the former camera back has to keep it and pass it
// to SetGadsmeCamera.
void GadsmeBinding::SwitchCameraToUI() {
    if (gadsmeCameraUI) SetGadsmeCamera(gadsmeCameraUI);
}

void GadsmeBinding::SetGadsmeCamera(Camera* camera) {
    gadsmeCamera = camera;
    if (pointerBlock) pointerBlock->UpdateGadsmeCamera(camera);
    Billboards::camera = camera;
}

void GadsmeBinding::CrossPromoClicked(DisplayAppEnumType app) {
    // The same condition as in ApplyTaps, so a click that arrives during a block opens no page.
    if (interactionsState == 1 && !touchBlockedState) DisplayAppController::DisplayAppPage(app, "gadsme_billboard");
}

DESCRIBE(GadsmeBinding, Component) {
    FIELDS(forceClicableOnGameplay, useOnlyCP, useAllAvailableCP, crossPromoOrder, gadsmeCamera, gadsmeCameraUI);
}
