#pragma once
#include "engine/scene/Component.h"

namespace engine {
class Button;
class UiText;
}  // namespace engine

/// Keeps a button locked for some seconds after it appeared, with a countdown over it.
class GetButtonDelay : public engine::Component {
public:
    engine::Ref<engine::SceneObject> content;  ///< the countdown; none: no delay
    engine::Ref<engine::UiText> timer;
    int BUTTON_DELAY = 0;  ///< seconds, unless remote configuration says otherwise

    void OnCreate() override;
    void OnEnable() override;

private:
    DESCRIBED;

    void Initialize();
    engine::Routine Countdown();

    engine::Ref<engine::Button> button;
    bool canUse = false;
};
