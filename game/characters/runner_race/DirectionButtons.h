/*
 * Turns pointer events on a button into pressed or released, lights it accordingly and leaves to
 * each subclass what the race hears of it.
 */
#pragma once
#include "engine/scene/Component.h"

class CorvalloManager;

/// A button of the runner race that lights up while it is held. Its first child is the light.
class RunnerButton : public engine::Component {
public:
    // Set by OnStart, which replaces whatever was assigned before.
    engine::Ref<engine::SceneObject> highlight;

    void OnStart() override;
    void OnPointerDown(const engine::PointerEvent&) override { SetPressed(true); }
    void OnPointerUp(const engine::PointerEvent&) override { SetPressed(false); }

protected:
    // Called for the press and for the release, before the light changes, and only while there is
    // a race manager.
    virtual void Tell(CorvalloManager& race, bool isPressed) = 0;

private:
    void SetPressed(bool isPressed);
};

class ForwardButtonDown : public RunnerButton {
    void Tell(CorvalloManager& race, bool isPressed) override;
};
class BackwardButtonDown : public RunnerButton {
    void Tell(CorvalloManager& race, bool isPressed) override;
};
class LeftButtonDown : public RunnerButton {
    void Tell(CorvalloManager& race, bool isPressed) override;
};
class RightButtonDown : public RunnerButton {
    void Tell(CorvalloManager& race, bool isPressed) override;
};
class JumpButtonDown : public RunnerButton {
    void Tell(CorvalloManager& race, bool isPressed) override;
};
