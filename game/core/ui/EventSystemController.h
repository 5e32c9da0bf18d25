#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class UiInput;
}

/// Switches the UI's input on and off, and tells whether a finger lies on it.
class EventSystemController : public engine::Component {
public:
    bool checkPointerFlag = false;  ///< the answer is taken once a frame
    bool currentPointerFlag = false;
    engine::SceneEvent<bool> EventSystemStateChanged;
    engine::Ref<engine::UiInput> eventSystem;

    /// The scene's controller; made on the object of the UI input when there is none. Null without UI input.
    static EventSystemController* Instance();

    void SetEventSystem(bool state);
    bool IsPointerOverElement() const;

    void OnCreate() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    void Init();
    void HandlePause(bool paused);

    static inline engine::Static<engine::Ref<EventSystemController>> instance;

    int eventState = -1;  ///< -1 neither on nor off yet
};
