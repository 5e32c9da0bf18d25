#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}
class FighterController;

/// A button with which the player fights. After a press it cools down; one more press is kept until then.
class FighterButton : public engine::Component {
public:
    enum class Action : int32_t { hit, block, specialHit, hit2 };

    Action action = Action::hit;
    engine::Ref<engine::UiImage> fillImage;  ///< shows the cool-down
    float highlightTime = 0.25f;             ///< seconds; 0 or less: until the release
    bool useCoolDownTimer = true;
    std::vector<engine::Ref<engine::SceneObject>> highlights;       ///< shown after a press
    float coolDownTimer = 0.5f;                                     ///< seconds; from the player's upgrades
    engine::Color coolDownColor0, coolDownColor05, coolDownColor1;  ///< at its beginning, half-way and when done

    void ButtonAction();
    void ButtonUpAction();
    void SetHighlight(bool on);

    void OnEnable() override;
    void OnPointerDown(const engine::PointerEvent&) override { ButtonAction(); }
    void OnPointerUp(const engine::PointerEvent&) override { ButtonUpAction(); }

private:
    bool TryToInitPlayerFighter();
    bool HasMoves() const;
    void Act();
    void ShowCoolDown(float share);
    engine::Routine CoolDown();
    engine::Routine WatchBlock();
    engine::Routine EndHighlight();

    engine::Ref<FighterController> playerFighter;
    bool queuedAction = false, coolingDown = false, highlighted = false;
};
