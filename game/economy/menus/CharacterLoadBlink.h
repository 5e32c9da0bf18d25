#pragma once
#include <vector>

#include "game/characters/roster/CharacterManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/roster/NewCarCounterManager.h"

namespace engine {
class SpriteRenderer;
class UiImage;
}  // namespace engine

/// A flash over the screen that hides how one character or vehicle takes the place of another.
class CharacterLoadBlink : public engine::Component {
public:
    float blinkDisplayTime = 0.05f;  ///< seconds in full view once the new one is there
    float blinkHideTime = 0.33f;     ///< seconds of fading

    void ShowBlink();
    void StartHideBlink();
    void HideBlinkDone();

    void OnCreate() override;
    void OnStart() override;

private:
    using CarSettings = NewCarCounterManager::CarSettings;
    using CharaterParameters = Game::Character::CharacterManager::CharaterParameters;

    void BeforeSelectedCar(const CarSettings&) { ShowBlink(); }
    void SelectedCar(const CarSettings&);
    void CharacterSelected(const CharaterParameters&, bool state);
    void CharacterLoaded(Game::Character::CharacterContaigner*) { StartHideBlink(); }
    void OnBoardShow(BoardManager::Board) { HideBlinkDone(); }
    engine::Routine Fade();
    void SetAlpha(float alpha) const;
    void SetVisible(bool on) const;

    std::vector<engine::Ref<engine::UiImage>> images;
    std::vector<engine::Ref<engine::SpriteRenderer>> spriteRenderers;
    bool isCharacterManager = false;  ///< a loaded character ends the flash, not the vehicle
};
