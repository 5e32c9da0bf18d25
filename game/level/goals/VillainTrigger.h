#pragma once
#include "engine/animation/ClipPlayer.h"
#include "game/level/Refs.h"

/// A figure that stands in the level by hand and is the goal beside it.
class VillainTrigger : public engine::Component {
public:
    engine::Ref<engine::SceneObject> hitTarget;  ///< where the particles of the hit appear
    Refs<engine::SceneObject> hitParticles;      ///< templates
    engine::Ref<engine::ClipPlayer> targetAnim;

    /// Only the rider hurts it.
    void St_sceneWinEvent(engine::SceneObject* hero);

    void OnStart() override;
};
