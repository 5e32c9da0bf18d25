#pragma once
#include <string>
#include <vector>

#include "game/level/ball/BallSelection.h"

/// On a character who brings balls of his own to each level.
class SelectedCharacterController : public engine::Component {
public:
    struct CharacterSettings {
        std::string onTapAnimationsPerLevel;
        float kickDelay = 0.5f;  ///< seconds
        engine::Ref<BallSelection> ballSelectionsPerLevel;
    };

    std::vector<CharacterSettings> settings;  ///< by level index

    void OnCreate() override;
};
