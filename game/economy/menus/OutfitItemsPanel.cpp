/*
 * Builds the outfits page and plays the sounds of its groups. OnCreate collects the items in group
 * order, lays them out in rows made from one template, and then redraws every button whenever the
 * catalogue reports a selection or an unlock. Without an OutfitManager the page stays empty and
 * subscribes to nothing. The buttons call back into the panel for their sound.
 */
#include "game/economy/menus/OutfitItemsPanel.h"

#include <algorithm>

#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/DrawIndex.h"
#include "game/economy/menus/OutfitSelectButton.h"

using namespace engine;
using Game::Character::Outfit::OutfitManager;

bool OutfitItemsPanel::SoundPerOutfitGroup::HasClipsFor(Group groupType) const {
    return std::ranges::count(forGroupTypes, groupType) > 0;
}

AudioClip* OutfitItemsPanel::SoundPerOutfitGroup::GetRandomClip() {
    // The drawn index is remembered in the entry itself, so each sound set avoids its own last
    // clip regardless of what the others played.
    lastUsedClip = DrawOther(clips.size(), lastUsedClip);
    return lastUsedClip < 0 ? nullptr : clips[lastUsedClip].Get();
}

float OutfitItemsPanel::SoundPerOutfitGroup::GetRandomPitch() const {
    return Random::Shared().Range(pitchMinMax.x, pitchMinMax.y);
}

void OutfitItemsPanel::OnCreate() {
    SceneSingleton::OnCreate();
    // Created only when there are sounds to play; TryPlayButtonSoundForFroup reaches the source
    // only from inside its loop over those sounds.
    if (!soundPerOutfitGroups.empty() && !audioSource) audioSource = Host()->GetOrAdd<AudioSource>();
    originButton->Host()->SetActive(false);
    groupContaigner->SetActive(false);
    if (!OutfitManager::Instance()) return;
    CreateButtons(CollectItems());
    OutfitManager::OutfitItemSelectedEvent.Subscribe(this, &OutfitItemsPanel::OutfitItemSelected);
    OutfitManager::OutfitItemUnlockedEvent.Subscribe(this, &OutfitItemsPanel::OutfitItemUnlocked);
}

std::vector<const OutfitItemsPanel::OutfitItemParameters*> OutfitItemsPanel::CollectItems() {
    auto* catalogue = OutfitManager::Instance();
    // The groups from the catalogue are appended to the configured ones, so the configured order
    // leads and the rest follow.
    for (Group group : catalogue->GetUsedOutfitGroups(groupOrders)) groupOrders.push_back(group);
    std::vector<const OutfitItemParameters*> items;
    for (Group group : groupOrders)
        for (const OutfitItemParameters* item : catalogue->GetOutfitItemsByGroup(group)) items.push_back(item);
    return items;
}

/// The first row is for the first group, whether it has items or not.
void OutfitItemsPanel::CreateButtons(const std::vector<const OutfitItemParameters*>& items) {
    if (groupOrders.empty()) return;
    Group group = groupOrders.front();
    SceneObject* row = AddRow();
    for (const OutfitItemParameters* item : items) {
        // The exchange stores the new group and returns the previous one. Items of head, head,
        // chest with head first in groupOrders give two rows, the second one starting at chest.
        // This relies on items of one group being adjacent, as CollectItems delivers them.
        if (std::exchange(group, item->groupType) != item->groupType) row = AddRow();
        if (outfitButtons.empty()) {
            // The template button itself becomes the first button and moves into the first row;
            // later ones are copied from it.
            originButton->Host()->SetParent(row);
            outfitButtons.push_back(originButton);
        } else {
            outfitButtons.push_back(Copy(originButton, row));
        }
    }
    // A separate pass, so that every copy is taken before the original has been filled with an
    // item. Button i belongs to item i.
    for (int i = 0; i < int(items.size()); ++i) {
        outfitButtons[i]->Init(i, *items[i]);
        outfitButtons[i]->Host()->SetActive(true);
    }
}

SceneObject* OutfitItemsPanel::AddRow() const {
    // The template is inactive since OnCreate, and so the copy has to be switched on.
    SceneObject* row = Copy(groupContaigner, groupContaigner->Parent());
    row->SetActive(true);
    return row;
}

void OutfitItemsPanel::RefreshButtons() {
    for (const auto& button : outfitButtons) button->RefreshButton();
}

int OutfitItemsPanel::GetAvailableCount() const {
    return int(std::ranges::count_if(outfitButtons, [](const auto& button) { return button->IsAvailableToBuy(); }));
}

bool OutfitItemsPanel::TryPlayButtonSoundForFroup(Group groupType) {
    if (!SfxManager::SfxEnabled()) return false;
    for (SoundPerOutfitGroup& sounds : soundPerOutfitGroups) {
        // The first entry that covers the group and yields a clip wins. An entry without clips is
        // passed over, and a later one may still answer.
        AudioClip* clip = sounds.HasClipsFor(groupType) ? sounds.GetRandomClip() : nullptr;
        if (!clip) continue;
        audioSource->Stop();
        audioSource->SetClip(clip);
        audioSource->pitch = sounds.GetRandomPitch();
        audioSource->Play();
        return true;
    }
    return false;
}

DESCRIBE(OutfitItemsPanel::SoundPerOutfitGroup) {
    FIELDS(forGroupTypes, clips, pitchMinMax);
}
DESCRIBE(OutfitItemsPanel, Component) {
    FIELDS(groupOrders, groupContaigner, originButton, audioSource, soundPerOutfitGroups);
    OPERATIONS(RefreshButtons);
}
