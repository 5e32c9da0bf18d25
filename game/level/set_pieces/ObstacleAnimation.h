#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"

/// Plays a prop's clip once: at the start, or when something comes in.
class ObstacleAnimation : public engine::Component {
public:
    enum class PlayOn : int32_t { triggerEnter, awake };

    PlayOn playOn = PlayOn::triggerEnter;
    std::string animName = "Anim";
    float animSpeed = 1;  ///< rounds of the clip per second

    engine::Ref<engine::ClipPlayer> anim;
    bool allowPlay = true;

    void PlayAnim();

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
