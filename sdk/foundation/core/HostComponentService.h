/*
 * Declares the service that lends frames, routines and application events to code outside the
 * scene. Each event accessor asks Host() anew, which picks the live component or a substitute. An
 * event reference taken before the start therefore belongs to another object than one taken after
 * it, and handlers aren't carried over.
 */
#pragma once
#include <map>

#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/HostObjectComponent.h"
#include "sdk/foundation/core/IHostComponentService.h"

namespace Quorvane::Engine {

/// Lives in a scene object that no scene load closes.
class HostComponentService : public CoreService<IHostComponentService> {
public:
    HostComponentService();

    engine::Event<>& FrameUpdate() override { return Host().FrameEvent; }
    engine::Event<>& LateFrameUpdate() override { return Host().LateFrameEvent; }
    engine::Event<bool>& ApplicationPause() override { return Host().ApplicationPauseEvent; }
    engine::Event<bool>& ApplicationFocus() override { return Host().ApplicationFocusEvent; }
    engine::Event<>& ApplicationQuit() override { return Host().ApplicationQuitEvent; }
    engine::Event<>& Disable() override { return Host().DisableEvent; }

    void InvokeAfterRealtime(engine::Handler<> callback, float seconds) override;
    void InvokeAfter(engine::Handler<> callback, float seconds) override;
    void CancelInvokeAfter(const engine::Handler<>& callback) override;
    engine::RoutineHandle StartRoutine(engine::Routine routine, std::function<void()> onFinished = {}) override;
    void StopRoutine(const engine::RoutineHandle& routine) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    using FrameTime = float (*)();

    HostObjectComponent& Host();
    // Both public variants end here; they differ only in the function that gives the length of a
    // frame.
    void InvokeAfter(engine::Handler<> callback, float seconds, FrameTime frameTime);

    // Set between OnInitialize and OnDeinitialize; the other methods test it to see whether the
    // service runs.
    engine::Ref<HostObjectComponent> behaviour;
    HostObjectComponent nowhere;  // takes the handlers that come while nothing is started
    // Equal handlers share one entry, which holds the routine started last.
    std::map<engine::Handler<>, engine::RoutineHandle> invokeAfterCallbackMap;
};

}  // namespace Quorvane::Engine
