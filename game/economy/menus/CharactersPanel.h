#pragma once
#include <vector>

#include "game/characters/roster/CharacterManager.h"

class CharacterSelectButton;

/// The characters page of the store: a scrolling list with one button for each character of the catalogue.
class CharactersPanel : public Utils::SceneSingleton<CharactersPanel> {
public:
    using CharaterParameters = Game::Character::CharacterManager::CharaterParameters;

    engine::Ref<CharacterSelectButton> originButton;  ///< the first button; the others are its copies

    /// Hidden holder of decorations that nobody needs.
    static engine::SceneObject* TrashParent();

    void RefreshButtons();
    /// Characters that the player could have now.
    int GetAvailableCount() const;

    /// Makes the first two characters that cost money free for this launch.
    void InitTwoFirstCharacters();
    /// Their buttons.
    std::vector<engine::SceneObject*> GetInstanceOfTwoFirstButtons(engine::SceneObject* parent);

    void OnCreate() override;

private:
    using Buttons = std::vector<engine::Ref<CharacterSelectButton>>;

    void CharacterSelected(const CharaterParameters&, bool) { RefreshButtons(); }
    void CharacterUnlocked(const CharaterParameters&);

    static inline engine::Static<engine::Ref<engine::SceneObject>> _tp;

    engine::Ref<Game::Character::CharacterManager> characterManager;
    Buttons characterButtons;                                         ///< in the catalogue's order
    std::vector<CharaterParameters*> charactersForFirstChooseScreen;  ///< in the catalogue
    Buttons characterButtonsOnFirstChooseScreen;
};
