/*
 * Builds the character buttons from one original and keeps them in step with the catalogue.
 * OnCreate makes the full list and then subscribes to the manager's events, each of which redraws
 * all buttons. A second, smaller set for the first choice of a character is made on demand from
 * the same original and is refreshed along with the first. Both sets point into the manager's
 * catalogue, so its entries must stay where they are while the buttons live.
 */
#include "game/economy/menus/CharactersPanel.h"

#include <algorithm>

#include "game/core/ui/ListItems.h"
#include "game/economy/menus/CharacterSelectButton.h"
#include "game/economy/store/StoreTabs.h"

using namespace engine;
using Game::Character::CharacterManager;

SceneObject* CharactersPanel::TrashParent() {
    return HiddenHolder(_tp, instance.Get());
}

void CharactersPanel::OnCreate() {
    SceneSingleton::OnCreate();
    // Hidden first, so without a CharacterManager the original stays out of sight. Otherwise each
    // button is switched on after its Init.
    originButton->Host()->SetActive(false);
    characterManager = CharacterManager::Instance();
    if (!characterManager) return;
    auto& characters = characterManager->Characters();
    characterButtons = MakeListItems(originButton, characters.size());
    for (int i = 0; i < int(characters.size()); ++i) {
        characterButtons[i]->Init(i, characters[i]);
        characterButtons[i]->Host()->SetActive(true);
    }
    // A separate pass, so that nothing is put away before every button has been filled.
    for (const auto& button : characterButtons) button->CleanUp();
    CharacterManager::CharacterSelectedStateEvent.Subscribe(this, &CharactersPanel::CharacterSelected);
    CharacterManager::CharacterUnlockedEvent.Subscribe(this, &CharactersPanel::CharacterUnlocked);
}

void CharactersPanel::RefreshButtons() {
    for (const auto& button : characterButtons) button->RefreshButton();
    for (const auto& button : characterButtonsOnFirstChooseScreen) button->RefreshButton();
}

/// The store's dots follow the purse, which a character for a visit leaves as it was.
void CharactersPanel::CharacterUnlocked(const CharaterParameters&) {
    RefreshButtons();
    if (auto* store = StoreTabs::Instance()) store->RefreshNotificationDot();
}

int CharactersPanel::GetAvailableCount() const {
    return int(std::ranges::count_if(characterButtons, [](const auto& button) { return button->IsAvailableToBuy(); }));
}

void CharactersPanel::InitTwoFirstCharacters() {
    // The filled list also serves as the mark that this was done, so a second call changes
    // nothing.
    if (!charactersForFirstChooseScreen.empty() || !characterManager) return;
    for (CharaterParameters& character : characterManager->Characters()) {
        if (character.ItsCrossPromo()) continue;
        // Written into the catalogue entry itself, so it holds for whoever reads that entry and
        // not just for these two buttons.
        character.isDefaultUnlocked = true;
        charactersForFirstChooseScreen.push_back(&character);
        // Promoted characters are passed over: a catalogue of promoted, A, B, C gives A and B. A
        // shorter catalogue may give one or none.
        if (charactersForFirstChooseScreen.size() == 2) break;
    }
}

std::vector<SceneObject*> CharactersPanel::GetInstanceOfTwoFirstButtons(SceneObject* parent) {
    // The buttons are made once. Later calls return the same objects, which stay under the parent
    // of the first call.
    if (characterButtonsOnFirstChooseScreen.empty()) {
        InitTwoFirstCharacters();
        for (CharaterParameters* character : charactersForFirstChooseScreen) {
            CharacterSelectButton* button = Copy(originButton, parent);
            button->Init(int(characterButtonsOnFirstChooseScreen.size()), *character);
            button->CleanUp();
            characterButtonsOnFirstChooseScreen.push_back(button);
        }
    }
    std::vector<SceneObject*> buttons;
    for (const auto& button : characterButtonsOnFirstChooseScreen) buttons.push_back(button->Host());
    return buttons;
}

DESCRIBE(CharactersPanel, Component) {
    FIELDS(originButton);
    OPERATIONS(RefreshButtons);
}
