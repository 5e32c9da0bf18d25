#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"

class CarryInventory;
class FloatingJoystickInput;
class GarbageGameController;
class TrashPickup;
class TruckLoadZone;
namespace engine {
class Camera;
class Collider;
}  // namespace engine

/// Taps of the collector: on trash to pick it up, on the truck to throw an item in. What is within reach is
/// highlighted.
class TapInteractionController : public engine::Component {
public:
    static constexpr float TrashInteractionRange = 4, TruckInteractionRange = 8;  ///< metres
    static constexpr size_t NearbyColliderBufferSize = 512;

    engine::Ref<FloatingJoystickInput> input;
    engine::Ref<engine::Camera> collectionCamera;
    engine::Ref<engine::SceneObject> collectorRoot;  ///< distances are measured from it
    engine::Ref<CarryInventory> inventory;
    engine::LayerMask interactionMask;  ///< of trash and truck
    float raycastDistance = 100;
    float highlightRefreshInterval = 0.4f;  ///< seconds

    void OnUpdate() override;
    void OnDisable() override { ClearHighlights(); }

private:
    void HandleTap(engine::Vector2 position);
    void TryPickup(TrashPickup& trash, const engine::Collider& touched);
    void TryThrowIntoTruck(TruckLoadZone& zone, const engine::Collider& touched);
    void EndCollectionOfFullTruck();
    static engine::Routine EndGameSoon(engine::Ref<GarbageGameController> controller);
    bool IsWithin(float range, const engine::Collider& collider) const;
    bool CanTakeTrash() const;

    void RefreshHighlights();
    void HighlightTrash(const std::vector<TrashPickup*>& desired);
    void HighlightZone(TruckLoadZone* desired);
    void ClearHighlights();

    Refs<TrashPickup> highlightedTrash;
    engine::Ref<TruckLoadZone> highlightedLoadZone;
    std::vector<engine::Collider*> nearbyColliders;  ///< only valid during a refresh; kept for its room
    double nextHighlightRefreshTime = 0;
};
