#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"

class BaseAnimController;

/// Plays clips as fast as their bearer moves: a racer on its road, else the player's vehicle.
class SingleAnimSpeedController : public engine::Component {
public:
    struct AnimParameters {
        std::string animName = "RideLoop";
        float animSpeedMultiplier = 1;
        float maxAnimSpeed = 3;
        bool playOnGameStart = false;

        float currentAnimSpeed = 0, unclampedAnimSpeed = 0;

        /// True when it is the one to start with.
        bool TryPlayAnim(engine::ClipPlayer& anim) const;
        void SetSpeed(engine::ClipPlayer& anim, float speed);
    };

    engine::Ref<engine::ClipPlayer> anim;
    bool usePlayerLocalSpeed = false;  ///< the racer's own way ahead in place of its speed on the road
    std::vector<AnimParameters> anims{{"RideLoop"}, {"RideFastLoop"}, {"RideFastLeft"}, {"RideFastRight"}};

    void OnCreate() override;
    void OnUpdate() override;

private:
    void PlayerStart(BaseAnimController*) { Begin(); }
    void PlayerStop(BaseAnimController* racer);
    void PlayerStands(bool, int) { StandStill(); }
    void PlayerGameplayChangeSpeed(BaseAnimController*, float) { SetEnabled(true); }
    void OnStartGame() { Begin(); }
    void OnCarJump() { SetEnabled(false); }
    void Begin();
    void TryStartAnim();
    void StandStill();
    float BearerSpeed() const;

    engine::Ref<BaseAnimController> playerAnimController;  ///< none: the vehicle counts
};
