/*
 * Keeps the catalogue in the order of the store, stores which character is chosen and passes the
 * choice on by events. SelectCharacter clears the loaded model and announces the entry; the loader
 * answers with CharacterLoaded or CharacterLoadedFail. Ordinary characters are unlocked by buying,
 * those of promoted apps when the displayed-app event comes in. The current character is kept as a
 * pointer into the catalogue, so entries must not move while it is in use.
 */
#include "game/characters/roster/CharacterManager.h"

#include <algorithm>

#include "engine/render/Sprite.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"

using namespace engine;

namespace Game::Character {

using CharaterParameters = CharacterManager::CharaterParameters;

std::string CharaterParameters::UnlockKey() const {
    // Built from the stored name: changing that name loses the player's unlock.
    return "char_u_" + prefsName;
}

void CharaterParameters::TellUnlocked() const {
    CharacterUnlockedEvent.Raise(*this);
}

bool CharaterParameters::IsSelected() const {
    auto* manager = Instance();
    return manager && manager->IsCharacterSelected(*this);
}

bool CharaterParameters::CanUseCrossPromo() const {
    return ItsCrossPromo() && DisplayAppCrossPromo::IsUrlIconAvailable(crossPromoType) &&
           !TQPluginsBinding::IsInReview();
}

bool CharaterParameters::IsAvailableToBuy() const {
    // The price of a promoted app's character is its rank and says nothing about what it costs.
    return ItsCrossPromo() ? !IsUnlocked() : PricedEntry::IsAvailableToBuy();
}

bool CharaterParameters::TryUnlock() const {
    if (!ItsCrossPromo()) return PricedEntry::TryUnlock();
    DisplayAppController::DisplayAppPage(crossPromoType, "character_unlock");
    // Tells that the page was asked for, not that the character is unlocked.
    return true;
}

void CharaterParameters::UnlockByCrossPromo() const {
    if (ItsCrossPromo()) Unlock();
}

void CharacterManager::OnCreate() {
    SceneSingleton::OnCreate();
    // Makes sure that a player without any unlock has someone to play. Characters() sorts first,
    // so it is the first one in the store.
    if (!characters.empty() && std::ranges::none_of(characters, &CharaterParameters::isDefaultUnlocked))
        Characters().front().isDefaultUnlocked = true;
    DisplayAppController::AppDisplayedEvent.Subscribe(this, &CharacterManager::UnlockCharacterByCrossPromo);
}

CharacterManager::Entries& CharacterManager::Characters() {
    if (itemsNeedSort) Prepare();
    return characters;
}

/// Characters of promoted apps come first.
void CharacterManager::Prepare() {
    itemsNeedSort = false;
    for (CharaterParameters& entry : characters)
        if (entry.ItsCrossPromo()) entry.price = CrossPromoOrderIndex(entry.crossPromoType);
    // False sorts before true, hence the negation. Entries with equal keys keep the scene's order.
    std::ranges::stable_sort(characters, {}, [](const CharaterParameters& entry) {
        return std::tuple_cat(std::tuple(!entry.ItsCrossPromo()), entry.Order());
    });
}

int CharacterManager::CrossPromoOrderIndex(DisplayAppEnumType app) {
    const auto found = std::ranges::find(crossPromoOrder, app);
    // Taken before push_back, which may invalidate the iterator. With two apps in the order, the
    // second gives 1 and an unknown one gets 2.
    const int index = int(found - crossPromoOrder.begin());
    if (found == crossPromoOrder.end()) crossPromoOrder.push_back(app);
    return index;
}

const CharaterParameters* CharacterManager::GetSelectedCharacter() {
    const Entries& all = Characters();
    // The present choice may be a locked character that was only looked at; then the last unlocked
    // one counts.
    for (const std::string& chosen :
         {SelectedCharacterPrefsName.ValueString(), LastSelectedUnlockedCharacter.ValueString()})
        for (const CharaterParameters& entry : all)
            if (entry.prefsName == chosen && entry.IsUnlocked()) return &entry;
    const auto free = std::ranges::find_if(all, &CharaterParameters::isDefaultUnlocked);
    if (free != all.end()) return &*free;
    // Reached when no entry is free by default; this one may be locked.
    return all.empty() ? nullptr : &all.front();
}

bool CharacterManager::IsCharacterSelected(const CharaterParameters& entry) {
    return SelectedCharacterPrefsName.ValueString() == entry.prefsName;
}

// Keeps the address of the entry, so it must be one of the catalogue and not a copy.
bool CharacterManager::SelectCharacter(const CharaterParameters& entry, bool force) {
    const CharaterParameters* current = CurrentCharacterParameters;
    if (!force && current && *current == entry) return false;
    // Raised while the old character is still the current one.
    if (current) CharacterSelectedStateEvent.Raise(*current, false);
    SelectedCharacterPrefsName.SetString(entry.prefsName);
    // A locked one is not noted here, so that GetSelectedCharacter can return to the one before
    // it.
    if (entry.IsUnlocked()) LastSelectedUnlockedCharacter.SetString(entry.prefsName);
    // Cleared before the announcement, because the loader starts on it and its result sets these
    // fields.
    IsCharacterContaignerLoaded = false;
    CurrentCharacterContaigner = nullptr;
    CurrentCharacterParameters = &entry;
    CharacterSelectedStateEvent.Raise(entry, true);
    return true;
}

bool CharacterManager::SelectDefaultOrLastCharacter() {
    const CharaterParameters* selected = GetSelectedCharacter();
    // Forced, as an entry that is already current would raise no event and so load nothing.
    return selected && SelectCharacter(*selected, true);
}

bool CharacterManager::TryUnlockCharacter(const CharaterParameters& entry) {
    if (!entry.TryUnlock()) return false;
    // A promoted character has only had its page opened; it is selected in
    // UnlockCharacterByCrossPromo.
    if (useAfterUnlock && !entry.ItsCrossPromo()) SelectCharacter(entry);
    return true;
}

void CharacterManager::UnlockCharacterByCrossPromo(DisplayAppEnumType app) {
    // NONE would match the first ordinary character.
    if (app == DisplayAppEnumType::NONE) return;
    const auto entry = std::ranges::find(Characters(), app, &CharaterParameters::crossPromoType);
    if (entry == characters.end()) return;
    entry->UnlockByCrossPromo();
    if (useAfterUnlock) SelectCharacter(*entry);
}

bool CharacterManager::CanAddMoreCoins() {
    const CharaterParameters* selected = GetSelectedCharacter();
    if (!selected || !selected->ItsCrossPromo()) return false;
    // The search can't fail, since the selected entry itself has this app. If several share the
    // app, the first one decides.
    return std::ranges::find(characters, selected->crossPromoType, &CharaterParameters::crossPromoType)->addMoreCoins;
}

void CharacterManager::CharacterLoaded(CharacterContaigner* container) {
    // Set before the event, so that listeners already find the model here.
    CurrentCharacterContaigner = container;
    IsCharacterContaignerLoaded = true;
    CharacterLoadedEvent.Raise(container);
}

void CharacterManager::CharacterLoadedFail() {
    IsCharacterContaignerLoaded = false;
    CurrentCharacterContaigner = nullptr;
    // With no current character, choosing the same one again is not refused and loads anew.
    CurrentCharacterParameters = nullptr;
}

DESCRIBE(CharacterManager::CharaterParameters) {
    FIELDS(name, prefsName, isDefaultUnlocked, currency, price, icon, crossPromoType, addMoreCoins);
}
DESCRIBE(CharacterManager, Component) {
    FIELDS(characters, useAfterUnlock, crossPromoOrder, outfitTypes, coinsPrices, gemsPrices);
    OPERATIONS(EDITOR_FillPrices);
}

}  // namespace Game::Character
