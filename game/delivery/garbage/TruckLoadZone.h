#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/delivery/garbage/MaterialTint.h"

class CarryCounterUI;
namespace engine {
class ClipPlayer;
}

/// The opening of the garbage truck: counts its load and pulses while something can be thrown in.
class TruckLoadZone : public Utils::SceneSingleton<TruckLoadZone> {
public:
    engine::Ref<engine::SceneObject> unloadTargetPoint;  ///< where thrown items arrive and leave at the dump
    float interactionRange = 3;                          ///< metres; taps have ranges of their own
    int maxLoadCapacity = 20;
    int currentLoad = 0;
    Refs<engine::Renderer> highlightRenderers;  ///< none: all below
    engine::Color canLoadTintColor{1, 0.55f, 0, 0.45f};
    float highlightPulseSpeed_ = 10;  ///< radians per second
    float highlightMinAlphaMultiplier_ = 0.1f, highlightMaxAlphaMultiplier_ = 1;
    float myAnimSpeed = 2;  ///< of the loading animation

    /// The zone itself when it has no point.
    engine::SceneObject* UnloadTargetPoint() const { return unloadTargetPoint ? unloadTargetPoint.Get() : Host(); }
    float InteractionRange() const { return interactionRange; }
    int CurrentLoad() const { return currentLoad; }
    int MaxLoadCapacity() const { return maxLoadCapacity; }
    int GetTruckCapacity() const { return maxLoadCapacity; }
    bool IsFull() const { return currentLoad >= maxLoadCapacity; }
    bool CanAcceptTrash(int amount) const { return amount < 1 || amount <= maxLoadCapacity - currentLoad; }

    /// False when there is no room for all of it.
    bool TryAddTrash(int amount);
    void RemoveTrash(int amount);
    void SetTruckCapacity(int capacity);
    void SetCurrentLoad(int load);
    void ClearTruckLoad() { SetCurrentLoad(0); }
    void RegisterCounterUI(CarryCounterUI* counter);
    void SetHighlighted(bool on);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void UpdateCounter() const;
    void Pulse() const;

    engine::Ref<CarryCounterUI> counterUI;
    engine::Ref<engine::ClipPlayer> myAnim;
    MaterialTint tint;
    bool isHighlightActive = false;
};
