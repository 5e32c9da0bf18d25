/*
 * Handles one item on the outfits page, from the click to the sound. The button does not redraw
 * itself after a click: OutfitItemsPanel refreshes all buttons when the catalogue raises its
 * events.
 */
#include "game/economy/menus/OutfitSelectButton.h"

#include "engine/math/Random.h"
#include "game/economy/menus/OutfitItemsPanel.h"

using namespace engine;
using Game::Character::Outfit::OutfitManager;

void OutfitSelectButton::Init(int position, const OutfitItemParameters& item) {
    // Set first because RefreshButton draws nothing without it.
    itemParams = &item;
    Prepare(position, item);
    RefreshButton();
}

void OutfitSelectButton::RefreshButton() {
    if (itemParams) Draw(*itemParams, itemParams->IsSelected());
}

void OutfitSelectButton::ButtonClicked() {
    auto* catalogue = OutfitManager::Instance();
    // Read before the purchase, which may change it. A click on a locked item therefore only tries
    // to buy, and the switch at the end is reached only by items that were unlocked already.
    const bool isUnlocked = itemParams->IsUnlocked();
    const bool isGained = isUnlocked ? !itemParams->IsSelected() : catalogue->TryUnlockOutfitItem(*itemParams);
    if (isGained)
        PlayUnlockOrSelectSound();
    else
        PlayLockedOrDeselectSound();
    if (isUnlocked) catalogue->SwitchSelectionOutfitItem(*itemParams);
}

static void Play(SfxManager::ClipType clip, Vector2 pitch) {
    SfxManager* sounds = SfxManager::Instance();
    if (sounds && clip != SfxManager::ClipType::flag)
        sounds->PlaySound(clip, 1, Random::Shared().Range(pitch.x, pitch.y));
}

void OutfitSelectButton::PlayUnlockOrSelectSound() const {
    auto* panel = OutfitItemsPanel::Instance();
    // The group's sound comes first; the button's own clip is the fallback, also when the panel is
    // absent.
    if (!panel || !panel->TryPlayButtonSoundForFroup(itemParams->groupType))
        Play(buttonClipUnlocked, buttonClipUnlockedPitchMinMax);
}

void OutfitSelectButton::PlayLockedOrDeselectSound() const {
    Play(buttonClipLocked, buttonClipLockedPitchMinMax);
}

DESCRIBE(OutfitSelectButton, UnlockableButton) {
    FIELDS(buttonClipUnlockedPitchMinMax, buttonClipLockedPitchMinMax);
}
