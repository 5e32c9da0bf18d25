#pragma once
#include "engine/scene/Component.h"

namespace Quorvane::Engine {

/// Passes the engine's calls on to the SDK, and runs what other threads have queued for this one.
class HostObjectComponent : public engine::Component {
public:
    engine::Event<> FrameEvent, LateFrameEvent;
    engine::Event<bool> ApplicationPauseEvent, ApplicationFocusEvent;
    engine::Event<> ApplicationQuitEvent, DisableEvent;

    void OnUpdate() override;
    void OnLateUpdate() override { LateFrameEvent.Raise(); }
    void OnPause(bool paused) override { ApplicationPauseEvent.Raise(paused); }
    void OnFocus(bool focused) override { ApplicationFocusEvent.Raise(focused); }
    void OnQuit() override { ApplicationQuitEvent.Raise(); }
    void OnDisable() override { DisableEvent.Raise(); }
};

}  // namespace Quorvane::Engine
