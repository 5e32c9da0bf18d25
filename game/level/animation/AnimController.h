#pragma once
#include <string>

#include "engine/animation/ClipPlayer.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"

/// Plays a prop's clip when the scene wants it: from the start, on a touch of the player, with the run or again and
/// again before it. Others can play in step with it.
class AnimController : public engine::Component {
public:
    std::string animName = "Anim";  ///< the main clip
    std::string queuedAnimName;     ///< after it
    bool playOnStart = false;
    bool playQueuedAnim = false;
    bool fixFirstFrameBug = false;  ///< the clip's first pose shows from the start
    bool playCustomAnimOnStart = false;
    std::string customAnimName = "Scene";
    engine::Vector2 customAnimNormalizedTimeRange;
    bool loopBeforeGameplay = false;
    float loopStartDelay = 0;              ///< seconds
    bool disableObjectBeforePlay = false;  ///< hidden until it plays

    // All ranges from x to y.
    bool setSpeed = false;
    float animSpeed = 0;
    bool setRandomSpeed = false;
    engine::Vector2 animSpeedRandom;
    bool setOffset = false;
    float animOffset = 0;  ///< seconds into the clip
    bool setOffsetNormalized = false;
    engine::Vector2 animOffsetNormalized;

    bool playOnTrigger = false;  ///< once
    bool stopOnTrigger = false;
    float stopOnTriggerSpeed = -1;   ///< rate of the smooth stop; at most 0: a touch stops it at once
    float slowDownSpeed = -1;        ///< where a slow-down ends; at most 0: none
    float slowDownTargetSpeed = -1;  ///< rate of the slow-down
    bool playOnGameplayStart = false;
    std::string onGameplayStartAnimName;
    Refs<AnimController> additionalAnims;  ///< driven by this one only
    engine::SceneEvent<> OnAnimationStartEvent, OnAnimationEndEvent;

    engine::Ref<engine::ClipPlayer> anim;
    bool isStopAnimCorTriggered = false;  ///< it was stopped once
    bool isSlowDownCorTriggered = false;

    void PlayAnim();
    void PlayAnim(float startTime);
    /// Nothing follows when there is no clip of that name.
    void PlayAnimAndQueueNext(const std::string& queueNextAnim);
    void PlayAnimAndQueueNext(const std::string& queueNextAnim, float nextAnimSpeed);
    void PlayAdditionalAnim();
    void StopAnim();
    void StopAnimWithCor();
    void StopAdditionalAnim();
    void SlowDownAnim();

    // For scene editing.
    void RewindAnim_EDITOR();
    void StopAnim_EDITOR() { StopAnim(); }
    void StartAnim_EDITOR();

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::ClipState* Main() const { return anim->State(animName); }
    float MainSpeed() const;
    void SetSpeeds(engine::ClipState* clip) const;
    void SetOffsets(engine::ClipState* clip, engine::Vector2 normalized) const;
    bool PlaysOnce() const;
    void Begin(engine::Routine routine, const char* name);
    void StopClips();

    engine::Routine FixFirstFrameCor();
    engine::Routine WaitingForGameplay();
    engine::Routine WaitingForAnimEnd();
    engine::Routine WaitForLoop();
    engine::Routine StopAnimCor();
    engine::Routine SlowDownCor();
    engine::Routine EaseSpeed(float goal, float rate);
};
