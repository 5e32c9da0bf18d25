#pragma once
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// Tells in every scene when the player leaves the app and comes back: once for each, however the phone reports it.
class DisplayAppPauseHelper : public engine::Component {
public:
    static inline engine::Static<engine::Event<bool>> ApplicationPausedEvent;
    static inline engine::Static<bool> IsApplicationPaused{false};

    /// Makes the one that stays for the whole process.
    static void InitializeBeforeSceneLoad();

    static void SetPauseState(bool paused);

    void OnPause(bool paused) override { SetPauseState(paused); }
    void OnFocus(bool focused) override { SetPauseState(!focused); }

private:
    static inline engine::Static<engine::Ref<DisplayAppPauseHelper>> pauseHelper;
};
