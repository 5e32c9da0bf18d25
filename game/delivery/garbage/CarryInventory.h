#pragma once
#include <memory>
#include <vector>

#include "engine/scene/SceneEvent.h"

class CarryCounterUI;
class CarryVisualStack;
class GarbageGameController;
class TrashPickup;
struct CarriedTrashItem;

/// What the collector carries, from picking it up to throwing it into the truck.
class CarryInventory : public engine::Component {
public:
    static constexpr float XpForLoadedTrash = 50;

    int maxCapacity = 1;
    int absoluteMaxCapacity = 6;
    engine::Ref<CarryVisualStack> visualStack;          ///< optional
    engine::Ref<CarryCounterUI> counterUI;              ///< optional
    engine::Ref<GarbageGameController> modeController;  ///< none: the scene's

    engine::Event<int, int> OnCountChanged;  ///< count and capacity

    int Count() const { return int(items.size()); }
    int MaxCapacity() const { return maxCapacity; }
    bool IsFull() const { return Count() >= maxCapacity; }
    bool IsEmpty() const { return items.empty(); }
    bool CanPickup() const { return !IsFull(); }

    bool TryPickup(TrashPickup* trash);
    /// One item into the truck, finds for the pawn shop first, else the last one picked up.
    bool TryUnloadOne();
    void ReturnAllCarriedItemsToOriginalPositions();
    void SetMaxCapacity(int newCapacity);
    void UpgradeCapacityByOne() { SetMaxCapacity(maxCapacity + 1); }
    void RefreshUI();

    void OnStart() override { RefreshUI(); }

private:
    size_t NextToUnload() const;

    std::vector<std::shared_ptr<CarriedTrashItem>> items;  ///< in the order of picking up
};
