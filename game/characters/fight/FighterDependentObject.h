#pragma once
#include "game/characters/fight/FighterController.h"

/// An object that is there only for one skin of the player's fighter.
class FighterDependentObject : public engine::Component {
public:
    FighterController::Skin enableWithSkin{};

    void OnEnable() override;

private:
    engine::Ref<FighterController> playerFighter;
};
