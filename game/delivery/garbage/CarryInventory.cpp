/*
 * Holds the items being carried and keeps the visual stack, the counter and the listeners in step
 * with them. TryPickup adds an item at the end of the list. TryUnloadOne moves one into the truck
 * zone, registers it with the game controller and then gives experience and starts the throw. The
 * list decides what is carried; the visual stack follows it and may be absent.
 */
#include "game/delivery/garbage/CarryInventory.h"

#include <algorithm>

#include "game/delivery/garbage/AvatarController.h"
#include "game/delivery/garbage/CarriedTrashItem.h"
#include "game/delivery/garbage/CarryCounterUI.h"
#include "game/delivery/garbage/CarryVisualStack.h"
#include "game/delivery/garbage/GarbageGameController.h"
#include "game/delivery/garbage/GarbageModeSfxController.h"
#include "game/delivery/garbage/PawnShopController.h"
#include "game/delivery/garbage/TruckLoadZone.h"

using namespace engine;

bool CarryInventory::TryPickup(TrashPickup* trash) {
    if (!trash || trash->IsPicked() || IsFull()) return false;
    trash->PrepareForCarry();
    const bool isFind = trash->IsPawnShopSpecialItem();
    if (auto* shop = PawnShopController::Instance(); shop && isFind) shop->ShowFoundBanner(trash);
    items.push_back(std::make_shared<CarriedTrashItem>(trash));
    if (visualStack) visualStack->AddExistingItemVisual(items.back());
    if (auto* sounds = GarbageModeSfxController::Instance()) {
        sounds->PlaySfx(GarbageModeSfxType::TrashPickedUp);
        if (isFind) sounds->PlayPawnShopItemPickupSfxDelayed(trash->pawnShopItemId);
    }
    RefreshUI();
    return true;
}

size_t CarryInventory::NextToUnload() const {
    // Searches from the back, so of several finds the latest goes first. Items can, find, can give
    // index 1; without a find the answer is 2. The list must not be empty, or size() - 1 would
    // wrap around; TryUnloadOne checks that.
    for (size_t i = items.size(); i-- > 0;)
        if (const TrashPickup* trash = items[i]->sourceTrash; trash && trash->IsPawnShopSpecialItem()) return i;
    return items.size() - 1;
}

bool CarryInventory::TryUnloadOne() {
    auto* zone = TruckLoadZone::Instance();
    if (!zone || IsEmpty() || !zone->CanAcceptTrash(1)) return false;
    auto* controller = modeController ? modeController.Get() : GarbageGameController::Instance();
    if (!controller) {
        Log::Error("CarryInventory: brak GarbageGameController. Śmieć nie zostanie usunięty z inventory.");
        return false;
    }
    const size_t index = NextToUnload();
    // A copy of the shared pointer, since the item is still needed after it has been erased: to
    // put it back, or to throw it.
    const std::shared_ptr<CarriedTrashItem> item = items[index];
    if (!item->sourceTrash) {
        Log::Error("CarryInventory: nieprawidłowy obiekt w inventory.");
        return false;
    }
    if (!zone->TryAddTrash(1)) return false;
    // Must come before the registration, or a collection ending in that call would send this
    // loaded item home with the rest.
    items.erase(items.begin() + long(index));
    // The last item of a stop ends the collection inside this call, which sends all others home.
    if (!controller->RegisterTrashLoadedToTruck(item->sourceTrash)) {
        // A refused registration is undone in full: the room in the truck is given back and the
        // item returns to its old place in the order.
        zone->RemoveTrash(1);
        items.insert(items.begin() + long(index), item);
        RefreshUI();
        Log::Error(
            "CarryInventory: nie udało się zarejestrować śmiecia w GarbageGameController. Operacja została "
            "wycofana. " +
            item->sourceTrash->Describe());
        return false;
    }
    if (auto* avatar = AvatarController::Instance()) avatar->AddXp(XpForLoadedTrash);
    if (visualStack)
        visualStack->RemoveItemVisualToTarget(*item, zone->UnloadTargetPoint());
    else
        item->sourceTrash->RestoreAfterUnloadAndHide();
    RefreshUI();
    return true;
}

void CarryInventory::ReturnAllCarriedItemsToOriginalPositions() {
    // With nothing carried the visual stack is left alone. While a sole item is being registered,
    // its visual is still in the stack and has yet to be thrown.
    if (!IsEmpty() && visualStack) {
        visualStack->ReturnAllItemVisualsToOriginalPositions();
    } else {
        for (const auto& item : items)
            if (item->sourceTrash) item->sourceTrash->RestoreAfterCarryToOriginalPosition();
    }
    items.clear();
    RefreshUI();
}

void CarryInventory::SetMaxCapacity(int newCapacity) {
    // With the default limit of 6, a request for 9 gives 6 and one for 0 gives 1. Items above a
    // lowered capacity stay in hand; IsFull then refuses new ones until enough are gone.
    maxCapacity = Clamp(newCapacity, 1, absoluteMaxCapacity);
    RefreshUI();
}

void CarryInventory::RefreshUI() {
    OnCountChanged.Raise(Count(), maxCapacity);
    if (counterUI) counterUI->SetValue(Count(), maxCapacity);
}

DESCRIBE(CarryInventory, Component) {
    FIELDS(maxCapacity, absoluteMaxCapacity, visualStack, counterUI, modeController);
}
