#pragma once
#include "game/characters/fight/FighterController.h"

/// An object that is there only for one skin of the player's fighter.
class FighterDependentObject : public engine::Component {
public:
    FighterController::Skin enableWithSkin{};

    /// Also called by the player's fighter when it comes, which may be later or another one than before.
    void ShowFor(FighterController& player);

    void OnEnable() override;

private:
    engine::Ref<FighterController> playerFighter;
};
