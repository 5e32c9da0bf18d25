/*
 * Leads a piece of trash through carrying, the truck and the dump, and remembers in the store that
 * it was cleaned. Creation records its parent, local pose, scale, layers and colliders, and the
 * later steps restore from that record. The picked flag is set by carrying and cleared only when
 * the piece is put back where it lay.
 */
#include "game/delivery/garbage/TrashPickup.h"

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/SettingsStore.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/garbage/GarbageGameController.h"

using namespace engine;

void TrashPickup::OnCreate() {
    if (trashId.empty()) {
        Log::Warning("TrashPickup has empty TrashId, generating runtime fallback: " + ObjectName());
        trashId = Host()->GetScene()->name + "_" + std::to_string(Host()->Id());
        // The flag keeps this id out of the store, so such a piece is never remembered as cleaned.
        hasRuntimeId = true;
    }
    // Leaves before anything is recorded, so a piece hidden here has no home pose, layers or
    // colliders to restore.
    if (hideIfAlreadyCleaned && IsSavedAsCleaned()) return Host()->SetActive(false);
    originalParent = Host()->Parent();
    originalLocalPosition = Host()->LocalPosition();
    originalLocalRotation = Host()->LocalRotation();
    originalLocalScale = Host()->LocalScale();
    RecordLayers(*Host());
    for (Collider* collider : AllBelow<Collider>(Inactive::Include)) colliders.push_back(collider);
    rb = Get<Body>();
    // The list has to be complete before the tint records it below.
    if (highlightRenderers.empty())
        for (Renderer* renderer : AllBelow<Renderer>(Inactive::Include)) highlightRenderers.push_back(renderer);
    tint.Record(highlightRenderers);
}

void TrashPickup::SetHighlighted(bool on) {
    on ? tint.Show(highlightRenderers, tintHighlightColor) : tint.Hide(highlightRenderers);
}

// Layers

void TrashPickup::RecordLayers(SceneObject& object) {
    originalLayers.push_back({&object, object.layer});
    for (SceneObject* child : object.Children()) RecordLayers(*child);
}

void TrashPickup::RestoreLayers() const {
    for (const auto& [object, layer] : originalLayers)
        if (object) object->layer = layer;
}

// From the ground to the dump

void TrashPickup::SetPhysical(bool on) {
    for (Collider* collider : colliders)
        if (collider) collider->SetEnabled(on);
    if (!rb) return;
    if (!on) {
        // Motion is cleared so that the piece does not resume its old speed when it becomes
        // physical again.
        rb->SetVelocity({});
        rb->SetSpin({});
    }
    rb->kinematic = !on;
}

void TrashPickup::GoHome() {
    SetHighlighted(false);
    // The parent comes first because the recorded pose and scale are relative to it. Colliders are
    // switched on last, when the piece is already in place.
    Host()->SetParent(originalParent, Keep::Local);
    Host()->SetLocalPose(originalLocalPosition, originalLocalRotation);
    Host()->SetLocalScale(originalLocalScale);
    RestoreLayers();
    SetPhysical(true);
}

void TrashPickup::PrepareForCarry() {
    isPicked = true;
    SetHighlighted(false);
    // Whoever carries the piece moves it from here on, so its body and colliders must not
    // interfere.
    SetPhysical(false);
    Host()->SetActive(true);
}

void TrashPickup::RestoreAfterCarryToOriginalPosition() {
    isPicked = false;
    GoHome();
    Host()->SetActive(true);
}

void TrashPickup::RestoreAfterUnloadAndHide() {
    isPicked = true;  // the one that ends the collection was sent home with the others before
    // It waits at home, inactive but still picked, until PrepareForDumpUnload brings it out.
    GoHome();
    Host()->SetActive(false);
}

void TrashPickup::PrepareForDumpUnload(const Vector3& position, const Quaternion& rotation) {
    isPicked = true;
    SetHighlighted(false);
    Host()->SetActive(true);
    // Detached before it is posed, so that it no longer moves with its former parent.
    Host()->SetParent(nullptr);
    Host()->SetPose(position, rotation);
    Host()->SetLocalScale(originalLocalScale);
    RestoreLayers();
    SetPhysical(false);
}

void TrashPickup::CompleteDumpUnload() {
    SetHighlighted(false);
    RestoreLayers();
    SetPhysical(true);
    // The piece stays picked and is not sent home; the controller is told once it is inactive.
    Host()->SetActive(false);
    if (auto* controller = GarbageGameController::Instance()) controller->DecLoadTruckInfo();
}

// Store

/// Each pass over the levels finds the trash again: the number of the last pass that cleaned it is stored.
static int CurrentPass() {
    const auto* game = TrainGameManager::Instance();
    // Counted from 1: loop index 0 is pass 1, which also applies without a game manager.
    return game ? game->currentLoopLevelIndex() + 1 : 1;
}

bool TrashPickup::IsSavedAsCleaned() const {
    // A piece stored with pass 2 is hidden in passes 1 and 2 and lies there again in pass 3.
    return !trashId.empty() && !hasRuntimeId && SettingsStore::GetInt(StoreKey()) >= CurrentPass();
}

void TrashPickup::MarkSavedAsCleaned() const {
    if (trashId.empty()) return Log::Warning("TrashPickup has empty TrashId: " + ObjectName());
    if (!hasRuntimeId) SettingsStore::SetInt(StoreKey(), CurrentPass());
}

void TrashPickup::ForgetCleaned() const {
    // Same guard as for saving, so a runtime id never touches the store.
    if (!trashId.empty() && !hasRuntimeId) SettingsStore::Delete(StoreKey());
}

DESCRIBE(TrashPickup, Component) {
    FIELDS(heldRotationOffset, value, pawnShopItemId, highlightRenderers, tintHighlightColor, trashId,
           trashIdOwnerGlobalId, hideIfAlreadyCleaned);
}
