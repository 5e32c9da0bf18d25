#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Button;
}

/// Lets the back key press the close button of a screen: always that of the screen opened last.
class BackButtonHandler : public engine::Component {
public:
    static inline engine::Static<bool> IsWaitingScreen{false};  ///< nothing reacts to the back key

    bool unsubscribeOnClick = true;
    std::vector<engine::Ref<BackButtonHandler>> itsAlternativeFor;  ///< presses only when none of these can

    /// The back key went down in this frame, and it is for the game.
    static bool IsEscButtonPressed();
    /// A close button was pressed or appeared less than half a second ago.
    static bool WasPressedMomentAgo();
    /// A close button that is in sight reacts to the key.
    static bool IsAnyReady();
    /// With `checkForAlternative`: whether this handler, or one in front of it, is ready in place of its alternative.
    bool CanClick(bool checkForAlternative);
    void UnsubscribeButton();

    void OnEnable() override;
    void OnUpdate() override;
    void OnDisable() override { UnsubscribeButton(); }

private:
    DESCRIBED;

    void Init();
    void Subscribe();
    void Clicked();
    void LeaveList();

    static inline engine::Static<std::vector<engine::Ref<BackButtonHandler>>> buttons;  ///< the last one is in front
    static inline engine::Static<double> allowTimeClick{0};  ///< real time before which the back key is ignored

    engine::Ref<engine::Button> button;
    bool isInited = false;
    bool canClick = false;
};
