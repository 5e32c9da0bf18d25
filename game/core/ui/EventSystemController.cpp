/*
 * Turns UI input on or off through one shared controller and announces each change of state. The
 * controller is found on demand or added to the UI input's object, and the end of an application
 * pause switches input back on. Pointer queries use the live input or a value sampled once a
 * frame.
 */
#include "game/core/ui/EventSystemController.h"

#include "engine/ui/UiInput.h"
#include "game/services/bridge/ApplicationPauseHelper.h"

using namespace engine;
using Utils::ApplicationPauseHelper;

EventSystemController* EventSystemController::Instance() {
    if (instance) return instance;
    instance = FindFirst<EventSystemController>();
    if (!instance)
        if (auto* input = FindFirst<UiInput>()) instance = input->Host()->Add<EventSystemController>();
    if (instance) instance->Init();
    return instance;
}

void EventSystemController::Init() {
    if (!eventSystem) eventSystem = FindFirst<UiInput>();
}

void EventSystemController::OnCreate() {
    Init();
    ApplicationPauseHelper::ApplicationPausedEvent.Subscribe(this, &EventSystemController::HandlePause);
}

void EventSystemController::HandlePause(bool paused) {
    if (!paused) SetEventSystem(true);
}

void EventSystemController::SetEventSystem(bool state) {
    // The state begins at -1, so the first call passes for either value; a repeated state then
    // returns before listeners hear of it.
    if (std::exchange(eventState, state) == int(state)) return;
    if (eventSystem) eventSystem->acceptInput = state;
    EventSystemStateChanged.Raise(state);
}

void EventSystemController::OnUpdate() {
    if (checkPointerFlag) currentPointerFlag = UiInput::IsPointerOver();
}

bool EventSystemController::IsPointerOverElement() const {
    return checkPointerFlag ? currentPointerFlag : UiInput::IsPointerOver();
}

DESCRIBE(EventSystemController, Component) {
    FIELDS(checkPointerFlag, EventSystemStateChanged, eventSystem);
}
