#pragma once
#include "game/core/audio/SfxManager.h"

/// Sounds when the player's vehicle first runs into its object.
class SFXPlayer : public engine::Component {
public:
    SfxManager::ClipType clip = SfxManager::ClipType::flag;
    std::vector<SfxManager::ClipType> clips;  ///< one of them, when there are any, in place of `clip`

    void OnContactEnter(const engine::Contact& contact) override;
    void PlaySfx();

private:
    bool played = false;
};
