#pragma once
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/scene/Component.h"

namespace engine {
class FigureRenderer;
class ParticleSystem;
}  // namespace engine

/// Faces another figure, keeps its distance to it and plays one move at a time.
class FightingFigure : public engine::Component {
public:
    enum class State : int32_t { none, idle, walking, attacking, takingDamage, dodging, block };

    struct AnimationInfo {
        engine::Ref<engine::AnimationClip> animClip;
        engine::Ref<engine::AudioClip> sfxClip;
        engine::Ref<engine::SceneObject> actionPosition;  ///< where the impact of a fighter's move shows
        engine::Ref<engine::ParticleSystem> particle;     ///< of a sparring partner's move
        float actionDelay = 0;                            ///< seconds from its start to its impact
        bool isAHit = false;
        bool hardPlay = false;  ///< kept only
    };
    using Moves = std::vector<AnimationInfo>;

    // For trying out with a keyboard
    bool movingByKeys = false, controlsByKeys = false, shapeByKeys = false;
    float changeShapeFactor = 10;

    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::FigureRenderer> skinnedMesh;
    bool useBlendShapes = true;
    bool autoPlay = false;  ///< attacks by itself
    float optimalDistanceMin = 1.6f, optimalDistanceMax = 2.1f;
    float optimalDistanceShiftSpeed = 1;                     ///< metres per second
    float distanceRange = 2.3f;                              ///< its reach
    float damageShiftSpeed = 1, damageShiftDistance = 0.3f;  ///< of the way back after a hit

    // The moves stay as the scene fills them: the current one is known by its place.
    Moves hitAnimInfo, dodgeAnimInfo, damageAnimInfo;
    AnimationInfo specialHitAnimInfo, idleAnimInfo, idleWalkAnimInfo;

    State state = State::none;
    const AnimationInfo* currentAnimInfo = nullptr;
    double startCurrentAnimInfo = 0;  ///< game time

    void DoIdle() { Do(State::idle, idleAnimInfo); }
    void DoWalking() { Do(State::walking, idleWalkAnimInfo); }
    void DoASpecialHit() { Do(State::attacking, specialHitAnimInfo); }
    bool OpponentIsInRange() const;
    /// Of the first shape.
    virtual void ChangeBlendShape(float delta);

protected:
    virtual FightingFigure* Opponent() const = 0;
    /// Attacks by itself or by keys, while idle or walking.
    virtual void HandleControlls() = 0;
    virtual void ReactToOpponent() {}
    /// Sound and effects of the move that has just begun.
    virtual void Accompany(const AnimationInfo& info) = 0;
    virtual void CorrectDistance(float speed, float distance);

    /// One frame.
    void Act();
    void Do(State next, const AnimationInfo& info);
    /// False when there is no such move: nothing happens then.
    bool Do(State next, const Moves& moves, int index);
    void PlayAnimationInfo(const AnimationInfo& info);
    /// This frame's way along the own forward axis; a speed below 0 leads backwards.
    engine::Vector3 StepForward(float speed) const;
    float DistanceTo(const FightingFigure& other) const { return engine::Distance(Position(), other.Position()); }

    float moveSpeed = 1;  ///< by keys, metres per second
    bool blockToKeepOptimalDistance = false;
    double allowNextAutoPlay = 0;  ///< game time

private:
    DESCRIBED;

    void KeepOptimalDistance(const FightingFigure& opponent);
    bool MoveByKeys();
    void FollowState();
};
