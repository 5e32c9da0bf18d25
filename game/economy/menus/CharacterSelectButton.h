#pragma once
#include "game/characters/roster/CharacterManager.h"
#include "game/economy/menus/UnlockableButton.h"

namespace Quorvane::UI {
class Label;
}

/// A character on the characters page: a click unlocks or selects it.
class CharacterSelectButton : public UnlockableButton {
public:
    using CharaterParameters = Game::Character::CharacterManager::CharaterParameters;

    /// Decorations for the character of one promoted app.
    struct ObjectsPerProduct {
        DisplayAppEnumType crossPromoType = DisplayAppEnumType::NONE;
        Objects objects;
    };

    engine::Ref<engine::SceneObject> badgesParent;  ///< of characters of promoted apps, as all that follows
    Objects badgesMoreCoins;                        ///< runs with it pay a bonus
    std::vector<ObjectsPerProduct> objectsPerProduct;
    engine::Ref<engine::SceneObject> lockedCrossPromoContent;
    Objects crossPromoObjects;

    engine::Ref<Quorvane::UI::Label> nameLabel;      ///< optional
    engine::Map<std::string, std::string> nameKeys;  ///< what it says for each `prefsName`

    CharaterParameters* characterParams = nullptr;  ///< in the catalogue

    DisplayAppEnumType CrossPromoType() const;
    bool IsAvailableToBuy() const { return characterParams && characterParams->IsAvailableToBuy(); }

    void Init(int position, CharaterParameters& character);
    /// Once all buttons are made: puts away what only characters of promoted apps show.
    void CleanUp();
    void RefreshButton() override;
    void ButtonClicked() override;

private:
    void ShowCrossPromo();
};
