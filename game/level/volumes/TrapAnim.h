#pragma once
#include "engine/animation/ClipPlayer.h"

/// Plays its animation whenever the vehicle comes in.
class TrapAnim : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;

    void OnStart() override { anim = Get<engine::ClipPlayer>(); }
    void OnTriggerEnter(engine::Collider& other) override;
};
