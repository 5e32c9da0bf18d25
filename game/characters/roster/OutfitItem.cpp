/*
 * Shows or hides one piece of an outfit, by one of two paths. The player's piece takes its first
 * state from OutfitManager and then follows OutfitItemSelectedEvent. An opponent's piece leaves
 * the choice to OpponentOutfitGroups: it registers in OnCreate and asks for the dressing in
 * OnStart.
 */
#include "game/characters/roster/OutfitItem.h"

#include "game/characters/roster/OpponentOutfitGroups.h"
#include "game/core/ui/AnimLists.h"
#include "game/racing/rider/PlayerAnimController.h"

using namespace engine;

namespace Game::Character::Outfit {

const OutfitManager::OutfitItemParameters* OutfitItem::Parameters() const {
    const auto* catalogue = OutfitManager::Instance();
    return catalogue ? catalogue->GetOutfitItem(itemType) : nullptr;
}

void OutfitItem::RefreshObjectState(bool state) {
    Host()->SetActive(state);
    SetAllActive(enableOnSelected, state);
    SetAllActive(disableOnSelected, !state);
}

void OutfitItem::OnCreate() {
    if (itsOpponentItem) {
        const auto* rider = plyerParentObject ? nullptr : Above<PlayerAnimController>();
        if (rider) plyerParentObject = rider->Host();
        OpponentOutfitGroups::RegisterOpponentItem(plyerParentObject, *this);
    } else {
        OutfitManager::OutfitItemSelectedEvent.Subscribe(this, &OutfitItem::OutfitItemSelected);
        const auto* item = Parameters();
        // The event tells later changes, so the current state is read here; a piece whose item the
        // catalogue lacks is hidden.
        RefreshObjectState(item && item->IsSelected());
    }
}

void OutfitItem::OnStart() {
    if (itsOpponentItem) OpponentOutfitGroups::EnableOpponentItemPerGroup(plyerParentObject);
}

void OutfitItem::OnDestroy() {
    if (itsOpponentItem) OpponentOutfitGroups::Clear();
}

void OutfitItem::OutfitItemSelected(const OutfitManager::OutfitItemParameters& item, bool state) {
    // The event comes for the other items too, so a piece answers to its own type alone.
    if (item.itemType == itemType) RefreshObjectState(state);
}

DESCRIBE(OutfitItem, Component) {
    FIELDS(itemType, itsOpponentItem, plyerParentObject, enableOnSelected, disableOnSelected);
}

}  // namespace Game::Character::Outfit
