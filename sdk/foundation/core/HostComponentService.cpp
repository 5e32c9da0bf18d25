/*
 * Runs a hidden scene object for code that has none of its own. Starting the service creates the
 * object with its component, and from then on events, routines and delayed calls go through that
 * component; stopping the service destroys it. A delayed call is a waiting routine plus a second
 * one that follows it and then calls the handler. The map from handlers to routines is what makes
 * cancelling possible.
 */
#include "sdk/foundation/core/HostComponentService.h"

#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::Utility::ThreadUtility;

namespace Quorvane::Engine {

void HostObjectComponent::OnUpdate() {
    // Frame handlers come first, so the queued callbacks meet the state that the handlers have
    // left.
    FrameEvent.Raise();
    ThreadUtility::InvokeAwaitingCallbacks();
}

HostComponentService::HostComponentService() {
    // Runs what is already queued at once, without waiting for the first frame of the component.
    ThreadUtility::InvokeAwaitingCallbacks();
}

void HostComponentService::OnInitialize() {
    SceneObject* object = SceneObject::Create("SDK Host");
    behaviour = object->Add<HostObjectComponent>();
    Scenes::Keep(object);
}

void HostComponentService::OnDeinitialize() {
    if (!behaviour) return;
    behaviour->StopRoutines();
    behaviour->Host()->SetActive(false);  // no handler is called any more
    Destroy(behaviour->Host());
    // From here on Host() hands out the substitute, and StartRoutine and StopRoutine do nothing.
    behaviour = nullptr;
}

HostObjectComponent& HostComponentService::Host() {
    return behaviour ? *behaviour : nowhere;
}

/// A part of the way in each frame: at least one frame, none of it while time stands still, for ever when negative.
static Routine Wait(float seconds, float (*frameTime)()) {
    // Progress is a share of the whole: with 2 seconds and frames of 0.5 each round adds 0.25, so
    // the wait ends after four frames. Zero seconds end it after one.
    float progress = 0;
    do {
        progress += frameTime() / seconds;
        co_await NextFrame();
    } while (progress < 1);
}

void HostComponentService::InvokeAfter(Handler<> callback, float seconds, FrameTime frameTime) {
    if (!callback) return;
    // The service may be gone when the wait is over; the reference then tests false and the
    // handler is dropped.
    const Ref self = this;
    // Wait yields at least one frame, so the entry is stored before the lambda erases it.
    invokeAfterCallbackMap[callback] = StartRoutine(Wait(seconds, frameTime), [self, callback] {
        if (!self) return;
        // Erased before the call, so that a handler which asks for itself again keeps its new
        // entry.
        self->invokeAfterCallbackMap.erase(callback);
        callback();
    });
}
void HostComponentService::InvokeAfterRealtime(Handler<> callback, float seconds) {
    InvokeAfter(std::move(callback), seconds, &Clock::UnscaledFrameTime);
}
void HostComponentService::InvokeAfter(Handler<> callback, float seconds) {
    InvokeAfter(std::move(callback), seconds, &Clock::FrameTime);
}

void HostComponentService::CancelInvokeAfter(const Handler<>& callback) {
    const auto pending = invokeAfterCallbackMap.find(callback);
    // Also the case for a handler that has already been called, since its entry went just before
    // the call.
    if (pending == invokeAfterCallbackMap.end())
        return Log::Warning("Could not find delegate. Impossible to cancel invokation.");
    StopRoutine(pending->second);
    invokeAfterCallbackMap.erase(pending);
}

static Routine Follow(RoutineHandle routine, std::function<void()> onFinished) {
    co_await routine;
    onFinished();
}

RoutineHandle HostComponentService::StartRoutine(Routine routine, std::function<void()> onFinished) {
    if (!behaviour) return {};
    RoutineHandle started = behaviour->StartRoutine(std::move(routine));
    // The follower runs on the same component, so StopRoutines ends it together with the routine
    // it waits for.
    if (onFinished) behaviour->StartRoutine(Follow(started, std::move(onFinished)));
    return started;
}

void HostComponentService::StopRoutine(const RoutineHandle& routine) {
    if (behaviour) behaviour->StopRoutine(routine);
}

DESCRIBE(HostObjectComponent, Component) {}
DESCRIBE(IHostComponentService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/hostComponentServiceType",
                                 "Quorvane.Engine.HostComponentService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(HostComponentService, IHostComponentService) {
    FORMERLY("Quorvane.Engine.ComponentHost");
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService"});
}

}  // namespace Quorvane::Engine
