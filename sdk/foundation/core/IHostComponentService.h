#pragma once
#include <functional>

#include "engine/core/Event.h"
#include "engine/scene/Routine.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Engine {

/// Gives code without a scene object frames, routines, delayed calls and the application's events.
/// Without a started service every operation does nothing. Handlers and routines end with the service.
class IHostComponentService : public ICoreService {
public:
    virtual engine::Event<>& FrameUpdate() = 0;
    virtual engine::Event<>& LateFrameUpdate() = 0;  ///< after all updates of the frame
    virtual engine::Event<bool>& ApplicationPause() = 0;
    virtual engine::Event<bool>& ApplicationFocus() = 0;
    virtual engine::Event<>& ApplicationQuit() = 0;
    virtual engine::Event<>& Disable() = 0;  ///< the service stops

    /// In real time; at the earliest in the next frame.
    virtual void InvokeAfterRealtime(engine::Handler<> callback, float seconds) = 0;
    /// In game time.
    virtual void InvokeAfter(engine::Handler<> callback, float seconds) = 0;
    /// Takes back the last call asked for with this handler.
    virtual void CancelInvokeAfter(const engine::Handler<>& callback) = 0;

    /// `InvokeAfter(this, &Owner::Method, 2)`.
    template <class Owner, class Method>
    void InvokeAfterRealtime(Owner&& owner, Method method, float seconds) {
        InvokeAfterRealtime(engine::Handler<>(std::forward<Owner>(owner), method), seconds);
    }
    template <class Owner, class Method>
    void InvokeAfter(Owner&& owner, Method method, float seconds) {
        InvokeAfter(engine::Handler<>(std::forward<Owner>(owner), method), seconds);
    }
    template <class Owner, class Method>
    void CancelInvokeAfter(Owner&& owner, Method method) {
        CancelInvokeAfter(engine::Handler<>(std::forward<Owner>(owner), method));
    }

    /// `onFinished` is called when the routine has run to its end, not when it is stopped.
    virtual engine::RoutineHandle StartRoutine(engine::Routine routine, std::function<void()> onFinished = {}) = 0;
    virtual void StopRoutine(const engine::RoutineHandle& routine) = 0;
};

}  // namespace Quorvane::Engine
