#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"
#include "game/characters/ragdoll/RagdollDriverController.h"
#include "game/core/audio/SfxManager.h"

/// A figure in the vehicle's way: it moves a little, is seen from near only and collapses when the vehicle comes.
class RagdollObstacle : public RagdollDriverController {
public:
    bool useAnimation = true;
    engine::Ref<engine::ClipPlayer> anim;
    std::vector<std::string> animationsName;
    int forceAnimId = -1;                 ///< which of them; below 0: any
    bool shiftAnimationRandomly = false;  ///< begins somewhere in the first fifth

    engine::Ref<engine::Body> rigid;           ///< carries it while it stands
    engine::Ref<engine::BoxCollider> trigger;  ///< on an object of its own, which goes when the figure collapses
    bool disableTrigger = false;               ///< collapses only when told to
    std::vector<SfxManager::ClipType> useTriggerSounds;  ///< one of them is heard then

    engine::Ref<engine::SceneObject> render;  ///< its look
    float renderDistance2 = 150;              ///< metres from which on it is seen; -1: always

    void CheckVisibility();
    void CallTrigger() override;

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void PlayIdle();
    void SetVisible(bool visible);

    bool isVisibled = false;
    double animInterval = 0, visibilityInterval = 0;  ///< level time of the next look
};
