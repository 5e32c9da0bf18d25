#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"

/// Sets where and how fast an object's clip runs, and lets it run down at the end of the run.
class SimpleAnimationPlayer : public engine::Component {
public:
    float animNormalizeTime = 1;  ///< 0 = the clip's start, 1 = its end
    bool randomNormalizeTime = false;
    engine::Vector2 randomNormalizeRange{0, 1};
    float animSpeed = 1;
    bool enableRandomSpeed = false;
    engine::Vector2 randSpeed;
    std::string animName = "Take001";
    bool stopOnGameplayEnd = false;

    engine::Ref<engine::ClipPlayer> anim;

    void OnStart() override;

private:
    void HandleGameplayStop();
    engine::Routine StopAnimCor();
};
