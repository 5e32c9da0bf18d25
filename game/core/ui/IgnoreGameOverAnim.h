#pragma once
#include <vector>

#include "engine/scene/Component.h"

class AnimatedObject;

/// Plays tweens while the 2D car may be slow or upside down, and when a game over was near.
class IgnoreGameOverAnim : public engine::Component {
public:
    bool animOnEnterIgnoreGameOverVelocity = false, animOnEnterIgnoreGameOverUpsideDown = false;
    bool animOnTryGameOverVelocity = false, animOnTryGameOverUpsideDown = false;
    std::vector<engine::Ref<AnimatedObject>> anims;

    void OnCreate() override;

private:
    void HandleIgnoreVelocity(bool entered);
    void HandleIgnoreUpsideDown(bool entered);
    void HandleGameOverVelocity();
    void HandleGameOverUpsideDown();
    void Play(bool entered);
    void PlayOnce();

    bool state = false;  ///< inside such a zone
};
