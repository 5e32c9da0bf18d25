/*
 * Binds one button to a character of the catalogue and shows it as locked, unlocked, selected or
 * belonging to a promoted app. Init stores the address of the entry, picks the decorations and
 * draws the state. RefreshButton can then be called again whenever that state changes. Clicks go
 * to the CharacterManager, and the button doesn't redraw itself afterwards: CharactersPanel does
 * that when it hears the manager's events.
 */
#include "game/economy/menus/CharacterSelectButton.h"

#include "engine/ui/UiImage.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/ListItems.h"
#include "game/economy/menus/CharactersPanel.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;
using Game::Character::CharacterManager;

// The value `flag` in a clip field means that no sound is played.
static void PlayUnlessFlag(SfxManager::ClipType clip) {
    if (clip != SfxManager::ClipType::flag) PlaySfx(clip);
}

DisplayAppEnumType CharacterSelectButton::CrossPromoType() const {
    return characterParams ? characterParams->crossPromoType : DisplayAppEnumType::NONE;
}

void CharacterSelectButton::Init(int position, CharaterParameters& character) {
    characterParams = &character;
    Prepare(position, character);
    // A character without an icon gets its image switched off, so the picture of the copied button
    // doesn't show through.
    if (icon) icon->SetEnabled(bool(character.icon));
    // A character without an entry in nameKeys keeps the text that the label already has.
    if (const std::string* key = nameKeys.Find(character.prefsName); key && nameLabel)
        nameLabel->SetLocalizedStringKey(*key);
    ShowCrossPromo();
    RefreshButton();
}

void CharacterSelectButton::ShowCrossPromo() {
    const bool isCrossPromo = characterParams->ItsCrossPromo();
    SetAllActive({badgesParent}, isCrossPromo);
    SetAllActive(crossPromoObjects, isCrossPromo);
    SetAllActive(badgesMoreCoins, isCrossPromo && characterParams->addMoreCoins);
    // Everything is switched off before the early return, so an ordinary character ends with no
    // product decorations and a promoted one starts from a known state.
    for (const ObjectsPerProduct& product : objectsPerProduct) SetAllActive(product.objects, false);
    if (!isCrossPromo) return;
    if (!crossPromoObjects.empty() && crossPromoObjects.front())
        ShiftIdleAnimation(crossPromoObjects.front()->Get<AnimatedObject>(), index);
    for (const ObjectsPerProduct& product : objectsPerProduct) {
        // Only the objects of the character's own app come back on; those of the other apps are
        // put away for good.
        if (product.crossPromoType == characterParams->crossPromoType)
            SetAllActive(product.objects, true);
        else
            PutAway<CharactersPanel>(product.objects);
    }
}

void CharacterSelectButton::CleanUp() {
    // Promoted characters are left alone because ShowCrossPromo has already sorted their objects.
    if (!characterParams || characterParams->ItsCrossPromo()) return;
    PutAway<CharactersPanel>(crossPromoObjects);
    for (const ObjectsPerProduct& product : objectsPerProduct) PutAway<CharactersPanel>(product.objects);
}

void CharacterSelectButton::RefreshButton() {
    if (!characterParams) return;
    const bool isCrossPromo = characterParams->ItsCrossPromo();
    Draw(*characterParams, characterParams->IsSelected(), !isCrossPromo);
    SetAllActive({lockedCrossPromoContent}, !characterParams->IsUnlocked() && isCrossPromo);
}

void CharacterSelectButton::ButtonClicked() {
    auto* catalogue = CharacterManager::Instance();
    if (!characterParams->IsUnlocked()) {
        PlayUnlessFlag(buttonClipLocked);
        // The result isn't read here. An unlock reaches the buttons through
        // CharacterUnlockedEvent, which makes the panel refresh them.
        catalogue->TryUnlockCharacter(*characterParams);
    } else if (catalogue->SelectCharacter(*characterParams)) {
        PlayUnlessFlag(buttonClipUnlocked);
    } else {
        PlaySfx(SfxManager::ClipType::buttonInactive);
    }
}

DESCRIBE(CharacterSelectButton::ObjectsPerProduct) {
    FIELDS(crossPromoType, objects);
}
DESCRIBE(CharacterSelectButton, UnlockableButton) {
    FIELDS(badgesParent, badgesMoreCoins, objectsPerProduct, lockedCrossPromoContent, crossPromoObjects, nameLabel,
           nameKeys);
}
