#pragma once
#include "engine/animation/ClipPlayer.h"
#include "engine/render/Renderer.h"
#include "game/level/Refs.h"

// What passes by or lights up in the background once the run has begun.

/// A train that comes now and then.
class TrainAnim : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;

    void OnStart() override;

private:
    void HandleGameplayStart();
    engine::Routine AnimLoop();
    void StartAnim();
};

/// A plane that flies over again and again, in every third run.
class PlaneAnim : public engine::Component {
public:
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Renderer> rend;

    void OnStart() override;

private:
    void HandleGameplayStart();
    engine::Routine AnimLoop();
    void StartAnim();
    engine::Routine DisableRenderer(float delay);
};

/// Flashes of the spectators: one child at a time.
class ArenaFlashes : public engine::Component {
public:
    float flashInterval = 0.1f;  ///< seconds

    Refs<engine::SceneObject> childsObjs;

    void OnStart() override;

private:
    void HandleGameplayStart();
    engine::Routine AnimCor();
};
