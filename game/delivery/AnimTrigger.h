#pragma once
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class ClipPlayer;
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
