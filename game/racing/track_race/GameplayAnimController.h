#pragma once
#include "game/racing/track_race/BaseAnimController.h"

/// The player's racer and the race it controls. There is none outside the race editions.
class GameplayAnimController : public BaseAnimController {
public:
    static GameplayAnimController* Instance() {
        if (!instance) instance = engine::FindFirst<GameplayAnimController>();
        return instance;
    }
    static bool IsInstanceNotNull() { return bool(instance); }

    bool isPlayingAnim = false;
    bool isInGameJumpActive = false;
    float gameplayAnimSpeedFromZeroFactor01 = 0;
    engine::Vector3 PlayerVelocity, PlayerLocalVelocity;

    float AnimDistance() const { return 0; }           ///< length of the road, metres
    float CurrentTime() const { return 0; }            ///< seconds
    float CurrentNormalizedTime() const { return 0; }  ///< 0..1
    engine::Vector3 GetPositionForCamera(const engine::Vector3& offset) const { return Position() + offset; }
    virtual void SlowDown(float slowDownPercent) { (void)slowDownPercent; }

private:
    static inline engine::Static<engine::Ref<GameplayAnimController>> instance;
};
