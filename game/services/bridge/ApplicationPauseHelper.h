#pragma once
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"

namespace Utils {

/// Tells when the player leaves the app and comes back: once for each, however the phone reports it.
class ApplicationPauseHelper : public engine::Component {
public:
    static inline engine::Static<engine::Event<bool>> ApplicationPausedEvent;
    static inline engine::Static<bool> IsApplicationPaused{false};

    float clearGarbageOnBackFromBackgroundTime = -1;  ///< seconds after the return; 0 or less: never

    void OnPause(bool paused) override { SetPauseState(paused); }
    void OnFocus(bool focused) override { SetPauseState(!focused); }

private:
    void SetPauseState(bool paused);
    engine::Routine ReleaseMemory(float delay);
};

}  // namespace Utils
