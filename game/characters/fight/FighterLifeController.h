#pragma once
#include <string>

#include "engine/scene/Component.h"

namespace engine {
class Sprite;
class UiImage;
}  // namespace engine
class FighterController;

/// The life of a fighter and the bar that shows it. The fight ends when it is used up.
class FighterLifeController : public engine::Component {
public:
    std::string healthBarName;  ///< of the bar's object
    float currentHealth = 1;    ///< the player's comes from the upgrades
    engine::Ref<engine::Sprite> avatarSprite;
    std::string avatarImageName;  ///< of the picture's object; a second one has a 2 behind it

    engine::Ref<FighterController> fighterController;
    engine::Ref<engine::UiImage> healthBar;

    void DecLife(float lifeToDec, float delay);
    void DecLife(float lifeToDec);
    /// The player has blocked this fighter's attack.
    void SuccessfullBlock();

    void OnStart() override;

private:
    void InitBar();
    engine::Routine SetUp();
    bool ShowAvatar(const std::string& name) const;
    engine::Routine DecLifeLater(float lifeToDec, float delay);
    void EndFight();

    float currentMaxHealth = 0;
};
