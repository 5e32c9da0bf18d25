/*
 * Swaps the first material of a renderer when a vehicle enters the trigger and puts the starting
 * one back when it leaves. triggerEntered tells which of the two is on. With onlyEnable the exit
 * is ignored, and only a win can still restore the old look.
 */
#include "game/vehicles/props/ChangeMaterialTrigger.h"

#include "game/level/PlayerTests.h"
#include "game/level/goals/SceneTarget.h"

using namespace engine;

void ChangeMaterialTrigger::OnStart() {
    if (!rendererToApply) rendererToApply = Get<Renderer>();
    collider = Get<Collider>();
    // Read before a trigger can call Apply, since this is the material that both the exit and the
    // win restore.
    materialOnExit = rendererToApply->FirstMaterial();
    SceneTarget* goal = SceneTarget::Ins;
    if (setExitAfterSceneWin && goal) goal->sceneWinEvent.Subscribe(this, &ChangeMaterialTrigger::HandleWin);
}

/// The renderer's further materials stay.
void ChangeMaterialTrigger::Apply(Material* material) const {
    auto materials = rendererToApply->Materials();
    // A renderer without materials gets a list of one, so that front() is valid.
    materials.resize(std::max<size_t>(materials.size(), 1));
    materials.front() = material;
    rendererToApply->SetMaterials(std::move(materials));
}

void ChangeMaterialTrigger::OnTriggerEnter(Collider& other) {
    if (triggerEntered || !VehicleOf(other)) return;
    if (enterCounter == 0) {
        Apply(materialOnEnter);
        triggerEntered = true;
    }
    ++enterCounter;
}

void ChangeMaterialTrigger::OnTriggerExit(Collider& other) {
    if (onlyEnable || !triggerEntered || !VehicleOf(other)) return;
    if (enterCounter-- >= 2) return;
    enterCounter = std::max(enterCounter, 0);
    Apply(materialOnExit);
    triggerEntered = false;
}

void ChangeMaterialTrigger::HandleWin(SceneObject*) {
    Apply(materialOnExit);
    triggerEntered = false;
    // Keeps the vehicle from bringing the entered look back after the win.
    if (collider) collider->SetEnabled(false);
}

DESCRIBE(ChangeMaterialTrigger, Component) {
    FIELDS(materialOnEnter, rendererToApply, onlyEnable, setExitAfterSceneWin);
}
