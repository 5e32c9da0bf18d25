#pragma once
#include "engine/ui/UiText.h"

class ThirdPersonController;

/// Shows how fast the player's runner can be, and lets buttons change it while a level is tuned.
class PlayerSpeedController : public engine::Component {
public:
    engine::Ref<engine::UiText> sceneText, speedText;
    engine::Ref<ThirdPersonController> player;

    /// In metres per second.
    void UpdateSpeed(float speedChange);
    void UpdateTxt();

    void OnStart() override;
};
