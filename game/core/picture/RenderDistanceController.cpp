/*
 * Hides the listed objects, the children and its own renderer until the camera's target is within
 * the render distance. Init gathers them, hides them and looks once; after that OnUpdate repeats
 * the look at intervals. The first success shows everything, raises the event and switches the
 * component off, so nothing is hidden again.
 */
#include "game/core/picture/RenderDistanceController.h"

#include "engine/math/Random.h"
#include "game/core/picture/QualityManager.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

void RenderDistanceController::OnCreate() {
    if (runOnCreation) Init();
}
void RenderDistanceController::OnStart() {
    if (!runOnCreation) Init();
}

void RenderDistanceController::Init() {
    QualityManager* quality = QualityManager::Instance();
    // This leaves before anything is hidden, so on a fast device all stays as the scene has it.
    // Without a manager the device counts as slow.
    if (onlyOnSlowDevices && quality && quality->DefaultQualityLevel() == 1) return SetEnabled(false);
    if (includeOwnObject) rend = Get<Renderer>();
    if (includeChilds)
        for (SceneObject* child : Host()->Children()) childs.emplace_back(child);
    if (renderDistance <= 0) return ShowForGood();
    isVisibled = false;
    Show(false);
    CheckVisibility(false);
}

void RenderDistanceController::Show(bool on) {
    for (const auto* list : {&objectsToControll, &childs})
        for (SceneObject* object : *list)
            if (object) object->SetActive(on);
    if (rend) rend->SetEnabled(on);
}

void RenderDistanceController::ShowForGood() {
    isVisibled = true;
    Show(true);
    SetEnabled(false);
    OnRenderEnabledEvent.Raise();
}

void RenderDistanceController::OnUpdate() {
    // With an interval of 1, a look at level time 10 sets the next between 10.9 and 11.1.
    if (isVisibled || visibilityCurrentInterval >= Clock::LevelTime()) return;
    // Spread over frames, so that many of them don't look at once.
    visibilityCurrentInterval = Clock::LevelTime() + visibilityInterval + Random::Shared().Range(-0.1f, 0.1f);
    CheckVisibility(false);
}

void RenderDistanceController::CheckVisibility(bool force) {
    const CameraMove* camera = CameraMove::Instance();
    // Even a forced call needs a camera with a target; force only skips the distance.
    if (isVisibled || !camera || !camera->target) return;
    if (force || Distance(camera->target->Position(), Position()) < renderDistance) ShowForGood();
}

DESCRIBE(RenderDistanceController, Component) {
    FIELDS(runOnCreation, includeOwnObject, includeChilds, objectsToControll, renderDistance, visibilityInterval,
           onlyOnSlowDevices, OnRenderEnabledEvent);
}
