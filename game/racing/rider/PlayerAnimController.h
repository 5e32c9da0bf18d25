#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Component.h"

enum class SfxClipType : int32_t;

/// The rider's animations on a recorded road.
class PlayerAnimController : public engine::Component {
public:
    static inline engine::Static<bool> ForceShowSlideParticles{false};
    static float CurrentSlideFactorStatic() { return 1; }

    std::vector<engine::Ref<engine::Collider>> allColliders;

    void SwitchSlideClip(SfxClipType clip, float volume, bool revert, float changeTime) {
        (void)clip, (void)volume, (void)revert, (void)changeTime;
    }
    virtual void SetJumpInGameStartStop(bool status) { (void)status; }
    void SetPreJumpStatus() {}
};
