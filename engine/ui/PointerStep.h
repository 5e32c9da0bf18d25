#pragma once
#include <vector>

#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/PointerTakers.h"

namespace engine {

class Collider;
class ScrollView;
class UiControl;

/// Turns the frame's fingers into pointer events: each finger has a press of its own.
class PointerStep {
public:
    using Call = void (Component::*)(const PointerEvent&);

    static void Run();

    /// As found in this frame; the first finger is `UiInput::Primary`.
    static bool IsOver(int id);
    static bool Holds(const SceneObject& object);
    static UiControl* Selected();

private:
    /// What one finger holds from its press to its release.
    struct Press {
        PointerEvent event;
        const PointerTaker* taker = nullptr;  ///< in front of the canvases
        Ref<SceneObject> holder;              ///< heard the press; gets the drags and the release
        Ref<SceneObject> clickable;           ///< gets the click when the finger is still over it at the end
        Ref<ScrollView> scrollView;           ///< moves once the finger has gone far enough
        bool isScrolling = false;
        Ref<Collider> shape;  ///< in the world, whatever lies in front
    };
    /// One finger of the frame and what lies under it.
    struct Finger {
        Touch touch;
        const PointerTaker* taker = nullptr;
        SceneObject* hit = nullptr;  ///< the frontmost canvas element; valid within the step
        bool isOverUi = false;
    };
    /// A press of the last moments.
    struct Tapped {
        Vector2 position;
        double time;   ///< real one
        double heard;  ///< when last what lay there was still the same
        Ref<SceneObject> control;
    };
    struct State {
        std::vector<Tapped> tapped;
        std::vector<Press> presses;
        std::vector<Finger> fingers;
        Ref<UiControl> selected;
    };
    static Static<State> state;

    static void Look(bool acceptsInput);
    static void Begin(const Finger& finger);
    static void PressCanvas(Press& press, SceneObject& hit);
    static bool IsMeantForAnother(const Press& press);
    static void PressWorld(Press& press);
    static void TellWorld(const Press& press, Callback callback, Call call);
    static void Drag(Press& press);
    static void End(Press& press, const Finger& finger, bool isCancelled);
    static void LetGoOfCanvas(Press& press);
    static void ForgetHidden(Press& press);
};

}  // namespace engine
