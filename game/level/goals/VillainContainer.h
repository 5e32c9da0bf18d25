#pragma once
#include "engine/animation/ClipPlayer.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/Refs.h"

class SceneTarget;

/// Holds the figure that is the goal: the villain, or the level's hero when the player is the villain.
class VillainContainer : public engine::Component {
public:
    engine::Ref<engine::SceneObject> hitTarget;  ///< where the particles of the hit appear
    Refs<engine::SceneObject> hitParticles;      ///< templates
    engine::Ref<SceneTarget> st;                 ///< whose win is the hit
    float scale = 1;
    float particleScale = 1.3f;

    engine::Ref<engine::SceneObject> instaniatedTarget;
    engine::Ref<engine::ClipPlayer> villainAnim;

    /// In place of the figure before.
    void InstantiateVillainTarget();
    void St_sceneWinEvent(engine::SceneObject* hero);

    /// One of the templates, there; nothing without one.
    static void Burst(const Refs<engine::SceneObject>& templates, const engine::SceneObject* place, float size);
    /// A quarter of the usual speed, whatever the time scale.
    static void PlayHit(engine::ClipPlayer* figure);

    void OnCreate() override;
    void OnStart() override;

private:
    void CarSelected(const NewCarCounterManager::CarSettings&) { InstantiateVillainTarget(); }
    engine::Routine St_sceneWinEventCoro();
};
