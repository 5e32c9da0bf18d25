/*
 * Fades the barriers at the road's edges by how far the player's vehicle is to the side. OnStart
 * colours and collects the materials, then waits for a car whose steering gives the range. While
 * it has one, OnUpdate sets the alpha of each side from the vehicle's local x.
 */
#include "game/racing/track_race/GameplayBarriers.h"

#include <algorithm>

#include "engine/render/Renderer.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void GameplayBarriers::OnStart() {
    leftMaterials = Paint(leftBarrierParent);
    rightMaterials = Paint(rightBarrierParent);
    Hide();
    race = GameplayAnimController::Instance();
    if (race) {
        race->OnAnimStartEvent.Subscribe(this, &GameplayBarriers::GameplayAnimControllerStart);
        race->OnAnimStopEvent.Subscribe(this, &GameplayBarriers::GameplayAnimControllerStop);
    }
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &GameplayBarriers::EndGame);
    NewCarCounterManager::SelectedCarEvent.Subscribe(this, &GameplayBarriers::SelectedCar);
    // Covers a car that was loaded before the subscription above.
    if (const auto* roster = NewCarCounterManager::Instance(); roster && roster->IsCarLoaded) FindSteering();
}

GameplayBarriers::Materials GameplayBarriers::Paint(const SceneObject* barrier) const {
    const Renderer* renderer = barrier ? barrier->Get<Renderer>() : nullptr;
    // A side without a barrier or renderer gets an empty list, and fading it does nothing.
    if (!renderer) return {};
    for (Material* material : renderer->Materials())
        if (material) material->SetColor("_Color", barrierColor);
    return renderer->Materials();
}

void GameplayBarriers::FindSteering() {
    // Needs the playerObject that GameplayAnimController::SelectedCar sets, so that has to run
    // first. Without steering there is no range to divide by, and the barriers are hidden.
    moveInput = race && race->playerObject ? race->playerObject->Get<TransformMoveOnInput>() : nullptr;
    SetShown(bool(moveInput));
}

void GameplayBarriers::SetShown(bool on) {
    SetEnabled(on);
    isShowed = on;
    // Both sides start from the curve's value at 0, so no alpha from before remains.
    SetSpritesAlpha(0, true);
    SetSpritesAlpha(0, false);
}

void GameplayBarriers::SetSpritesAlpha(float alphaFactor, bool left) {
    // The side the vehicle is turned away from comes in negative and is read as 0.
    const float alpha = alphaCurve.Evaluate(std::max(alphaFactor, 0.0f));
    for (Material* material : left ? leftMaterials : rightMaterials)
        if (material && material->Has(materialAlphaModifier)) material->SetFloat(materialAlphaModifier, alpha);
}

void GameplayBarriers::OnUpdate() {
    if (!race || !race->playerObject || !moveInput) return;
    // At x = -2 with a range of 4 this is -0.5: the left side gets 0.5, the right one 0.
    const float side = race->playerObject->LocalPosition().x / moveInput->moveRangeMinMax;
    SetSpritesAlpha(-side, true);
    SetSpritesAlpha(side, false);
}

DESCRIBE(GameplayBarriers, Component) {
    FIELDS(barrierColor, alphaCurve, materialAlphaModifier, leftBarrierParent, rightBarrierParent);
    OPERATIONS(Show, Hide);
}
