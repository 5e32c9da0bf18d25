#pragma once
#include "game/characters/roster/OutfitManager.h"
#include "game/economy/menus/UnlockableButton.h"

/// An item on the outfits page: a click buys it, puts it on or takes it off.
class OutfitSelectButton : public UnlockableButton {
public:
    using OutfitItemParameters = Game::Character::Outfit::OutfitManager::OutfitItemParameters;

    engine::Vector2 buttonClipUnlockedPitchMinMax{1, 1}, buttonClipLockedPitchMinMax{1, 1};

    bool IsAvailableToBuy() const { return itemParams && itemParams->IsAvailableToBuy(); }

    void Init(int position, const OutfitItemParameters& item);
    void RefreshButton() override;
    void ButtonClicked() override;
    /// The sound of its group, if there is one.
    void PlayUnlockOrSelectSound() const;
    void PlayLockedOrDeselectSound() const;

private:
    const OutfitItemParameters* itemParams = nullptr;  ///< in the catalogue
};
