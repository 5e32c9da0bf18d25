#pragma once
#include "game/core/flow/SceneSingleton.h"

namespace Game::Character {

/// The catalogue of playable characters. A scene without one plays without choosing a character.
class CharacterManager : public Utils::SceneSingleton<CharacterManager> {
public:
    bool useAfterUnlock = true;
    bool characterContainerLoaded = true;  ///< the selected character's model is there

    bool CanAddMoreCoins() const { return false; }
};

}  // namespace Game::Character
