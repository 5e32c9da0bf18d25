#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class AudioSource;
class BoxCollider;
class ClipPlayer;
class FigureRenderer;
class Renderer;
}  // namespace engine

/// Plays an animation beside the path when a vehicle passes.
class AnimTrigger : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;
    bool updateSpeed = false;  ///< plays at `animSpeed`
    float animSpeed = 1;
    bool onlyOnce = false;
    std::string optionalAnimName;  ///< empty: the player's default clip
    engine::SceneEvent<> triggerEvent, onAnimationEndEvent;
    bool invokeEvent = true;  ///< `triggerEvent` is armed
    bool DEBUG = false;

    engine::Ref<engine::Renderer> rend;
    bool animationEndEventInvoked = false;

    void ResetInvokeEventFlag() { invokeEvent = true; }

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    std::string ClipName() const;
    void PlayClip();
    engine::Routine WaitForEnd(std::string clip);
};

/// Ground that is pressed down by who drives over it and slowly rises again.
class BlendShapeTrigger : public engine::Component {
public:
    enum class State : int32_t { waitForCar, waitForDry };

    engine::Ref<engine::FigureRenderer> skinnedMesh;  ///< none: the own one
    int blendShapeIndex = 0;
    bool resizeBoxCollider = true;  ///< to a tenth of its width and height
    float targetBlendShapeValue = 100;
    float animationDuration = 1;  ///< seconds

    engine::Ref<engine::BoxCollider> collider;
    State myState = State::waitForCar;
    bool anyRoutineInProgress = false;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Change(State from, State to, float weight, float seconds);
    engine::Routine ChangeWeight(float target, float seconds);
};

/// A bump in the road, felt by the player's vehicle.
class BumpTrigger : public engine::Component {
public:
    float bumpHeight = 0.2f;  ///< metres at full speed

    engine::Ref<engine::Renderer> rend;
    engine::Ref<engine::AudioSource> audioSource;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};

/// A stretch of the route on which the player's vehicle shows that it turns.
class TurnSignalsTrigger : public engine::Component {
public:
    bool isLeftSignal = false;

    engine::Ref<engine::Renderer> rend;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override { Signal(other, true); }
    void OnTriggerExit(engine::Collider& other) override { Signal(other, false); }

private:
    void Signal(engine::Collider& other, bool on) const;
};

/// Plays and stops the clips of its object for wired events.
class AnimSimpleControler : public engine::Component {
public:
    bool playAnimOnStart = false;
    bool updateSpeed = false;  ///< plays at `animSpeed`
    bool updateAnimTimeOffset = false;
    float animSpeed = 1;
    float animTimeOffset = 0;  ///< seconds into the clip

    void PlayAnim(const std::string& name);
    void StopAnim();

    void OnStart() override;

private:
    engine::ClipPlayer* Player();

    engine::Ref<engine::ClipPlayer> player;
};

/// Stretches its object for wired events.
class AddScale : public engine::Component {
public:
    void AddScaleX(float d) { Host()->SetLocalScale(Host()->LocalScale() + engine::Vector3::Right * d); }
};
