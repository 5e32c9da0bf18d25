#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

namespace Game::Character {

class CharacterContaigner;

/// The catalogue of playable characters. A scene without one plays without choosing a character.
class CharacterManager : public Utils::SceneSingleton<CharacterManager> {
public:
    /// The selected character's model has been loaded and fitted.
    static inline engine::Static<engine::Event<CharacterContaigner*>> CharacterLoadedEvent;

    bool useAfterUnlock = true;
    bool characterContainerLoaded = true;  ///< the selected character's model is there

    bool CanAddMoreCoins() const { return false; }
};

}  // namespace Game::Character
