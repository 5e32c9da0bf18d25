#pragma once
#include <string>

#include "game/delivery/garbage/MaterialTint.h"

namespace engine {
class Body;
class Collider;
}  // namespace engine

/// A piece of trash: it lies in the level, is carried, loaded into the truck and emptied at the dump, which the store
/// remembers under its id.
class TrashPickup : public engine::Component {
public:
    engine::Vector3 heldRotationOffset;  ///< degrees, while carried
    int value = 1;
    std::string pawnShopItemId;                 ///< of a find for the pawn shop, else empty
    Refs<engine::Renderer> highlightRenderers;  ///< none: all below
    engine::Color tintHighlightColor{0, 1, 0, 0.45f};
    std::string trashId;
    std::string trashIdOwnerGlobalId;  ///< kept for scenes that carry it
    bool hideIfAlreadyCleaned = true;

    engine::Vector3 HeldRotationOffset() const { return heldRotationOffset; }
    int Value() const { return value; }
    const std::string& PawnShopItemId() const { return pawnShopItemId; }
    bool IsPawnShopSpecialItem() const { return !pawnShopItemId.empty(); }
    const std::string& TrashId() const { return trashId; }
    /// Carried, in the truck or on its way to the dump.
    bool IsPicked() const { return isPicked; }

    // Where it lay
    engine::SceneObject* OriginalParent() const { return originalParent; }
    engine::Vector3 OriginalLocalPosition() const { return originalLocalPosition; }
    engine::Quaternion OriginalLocalRotation() const { return originalLocalRotation; }
    engine::Vector3 OriginalLocalScale() const { return originalLocalScale; }

    void SetHighlighted(bool on);
    void PrepareForCarry();
    void RestoreAfterCarryToOriginalPosition();
    /// It has reached the truck.
    void RestoreAfterUnloadAndHide();
    void PrepareForDumpUnload(const engine::Vector3& position, const engine::Quaternion& rotation);
    void CompleteDumpUnload();

    bool IsSavedAsCleaned() const;
    void MarkSavedAsCleaned() const;
    void ForgetCleaned() const;

    void OnCreate() override;

private:
    struct LayerState {
        engine::Ref<engine::SceneObject> sceneObject;
        int layer = 0;
    };

    std::string StoreKey() const { return "TrashCleaned_" + trashId; }
    void RecordLayers(engine::SceneObject& object);
    void RestoreLayers() const;
    void GoHome();
    /// Solid and falling, or carried by others.
    void SetPhysical(bool on);

    bool isPicked = false;
    bool hasRuntimeId = false;  ///< which names something else in the next process life
    engine::Ref<engine::SceneObject> originalParent;
    engine::Vector3 originalLocalPosition, originalLocalScale{1, 1, 1};
    engine::Quaternion originalLocalRotation;
    std::vector<LayerState> originalLayers;
    Refs<engine::Collider> colliders;
    engine::Ref<engine::Body> rb;
    MaterialTint tint;
};
