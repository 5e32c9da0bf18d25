#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/math/Curve.h"
#include "engine/physics/Collider.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/Refs.h"

namespace engine {
class ParticleSystem;
class Trail;
}  // namespace engine
namespace Game::Character {
class CharacterContaigner;
}
class BaseAnimController;
class ObjectsPerLevel;
class ParticlesEnabler;
class PitStopWheel;
class PlayerVehiclePart;
class RagdollAudio;
class TransformMoveOnInput;

/// The rider on a racer of the track race. It never moves the racer: it reads speed, slope and turns from it and plays
/// the clips that fit. Into bends it leans: a slide or tilt clip is laid over the riding loop by hand.
/// A clip that the rider doesn't have switches its feature off.
class PlayerAnimController : public engine::Component {
public:
    /// Draws a hand or a foot toward one of two places as the rider slides.
    struct FollowObject {
        engine::Ref<engine::SceneObject> follower, rightTargetTrans, leftTargetTrans;
        engine::Curve rightTargetCurve = engine::Curve::Linear(0, 0, 1, 1);  ///< share of the way by the slide
        engine::Curve leftTargetCurve = engine::Curve::Linear(0, 0, 1, 1);
        bool onlyWhenZero = false;    ///< left to the clips during a slide, then eased back to rest
        float onlyWhenZeroSpeed = 5;  ///< share of the way per second

        void Init();
        /// -1 = the whole slide to the left, 1 = to the right.
        void UpdateFollow(float rightFactor);

    private:
        void GoToward(const engine::SceneObject& target, float share) const;
        void EaseToRest() const;

        bool isInited = false, isFollowing = false;
        engine::Vector3 followerDefLocPos;
        engine::Quaternion followerDefLocRot;
    };

    /// Turns a front wheel or a head to where the rider moves, or as far as the steering has turned the vehicle.
    struct AdditionalRotateTransformParams {
        engine::Ref<engine::SceneObject> transform;
        float rotateSpeed = 120;         ///< degrees per second
        engine::Vector3 rotationOffset;  ///< degrees
        bool inverseDirection = false;
        bool copyMoverRotation = false;  ///< in place of the movement
        engine::Vector3 moverRotationMultiplier{1, 1, 1};

        void RotateToDirection(const engine::SceneObject* parent, const engine::SceneObject* moverTrans);

    private:
        std::optional<engine::Vector3> lastPos;  ///< of the rider at the last turn
    };

    // Settings that belong together.

    /// How the racer turns with the road; copied to it. Degrees.
    struct Turning {
        bool clampInAxisY = false;
        float maxRotAxisY = 15;
        bool rotateInAxisZ = false;
        float multiplierAxisZ = -1.5f;
        float maxRotAxisZ = 10;
    };
    struct Slopes {
        engine::Vector2 upAndDownAngleTreshold{-10,
                                               10};  ///< uphill below the first, downhill above the second; degrees
        bool uphillAndDownhillFromStart = false;     ///< the player's slope clips also at low speed
        Refs<engine::SceneObject> uphillObjects, downhillObjects;
        Refs<ParticlesEnabler> uphillParticles, downhillParticles;
    };
    struct Riding {
        std::string rideLoopAnim = "RideLoop", rideFastLoopAnim = "RideFastLoop";
        std::string rideFastUphillAnim = "RideFastUphill", rideFastDownhillAnim = "RideFastDownhill";
        bool useRideBlendByGameSpeed = false;             ///< else always the fast loop
        bool useRideBlendWithNormalizeCrossFade = false;  ///< a new loop goes on where the old one was
        float rideBlendNormalizedOffset = 0;
        int rideBlendUsedAnims = 2;             ///< speed bands; the lowest has the slow loop
        Refs<engine::AudioSource> rideSources;  ///< one of them sounds in each run
        engine::Vector2 rideSoundPitchRange{1, 1};
        engine::Curve rideSoundVolume = engine::Curve::Linear(0, 0.25f, 1, 0.7f);  ///< by speed
    };
    /// On the road.
    struct Jump {
        std::string inGameStartJumpAnim = "JumpStart", inGameJumpAnim = "RideLoop", inGameEndJumpAnim = "JumpEnd";
        float jumpSteeringFactor = 0.4f;
        Refs<engine::ParticleSystem> jumpParticles;
        Refs<engine::Trail> jumpTrails;
    };
    /// Durations in seconds.
    struct Standing {
        std::string stopIdleAnim = "Idle";
        float stopIdleCrossFadeTime = 0.3f;
        bool useStopIdleLoopAnims = false;
        std::vector<std::string> stopIdleLoopAnimsAfter{"Idle_0", "Idle_1"};
        float stopIdleLoopCrossFadeTime = 0.5f;
        float minSpeedToIdleAnim = 0.075f;  ///< of the racer
    };
    /// -1 = all the way to the left, 1 = to the right. Rates are shares per second.
    struct Sliding {
        std::string rideSlideLeftAnim = "RideFastSlideLeft", rideSlideRightAnim = "RideFastSlideRight";
        float rideSlideIncreaseSpeed = 5, rideSlideDecreaseSpeed = 1;
        engine::Curve rideSlideByVel = engine::Curve::Linear(5, 0, 10, 1);  ///< by degrees per second
        bool useSlideFactorSum = false;                                     ///< counts the turns of the vehicle as well
        bool useSlideWithBlend = false;  ///< goes back to the riding loop by blending
        bool useSlideOnlyOnInput = false;
        bool useSlideFactorBasedOnRotCurve = false;  ///< slides by the bends of the road and turns the next node
        float slideFactorRotCurveMultiplier = 1;
        engine::Ref<engine::SceneObject> slideFactorRotTrans;
        float slideFactorRotTransAngle = 45;  ///< degrees of the whole slide
        float playerToGameplayFactor = 1.25f;
        engine::Curve minMaxFixCurve = FastTurnCurve();  ///< rate of the sum while the vehicle spins
    };
    struct SlideEffects {
        engine::Ref<engine::SceneObject> slideParticlesParent, slideParticlesParent2;
        engine::Curve slideParticlesAlpha = engine::Curve::Linear(0, 0, 1, 1);
        std::vector<float> slideParticlesAlphaMultiplier{1, 1, 1, 1};               ///< by particle system
        SfxManager::ClipType slideSoundClip = SfxManager::ClipType::skidmarksLoop;  ///< the flag's means none
        engine::Vector2 slideSoundPitchMinMax{0.35f, 0.8f};
        float slideSoundVolumeMax = 0.8f;
        engine::Curve slideSoundFactoreCurve = engine::Curve::Linear(0, 0, 1, 1);
    };
    /// When nothing slides.
    struct Tilting {
        std::string rideTiltLeftAnim = "RideFastLeft", rideTiltRightAnim = "RideFastRight";
        float rideTiltIncreaseSpeed = 5, rideTiltDecreaseSpeed = 1;
        engine::Curve rideTiltByVel = engine::Curve::Linear(0, 0, 5, 1);  ///< by metres per second to the side
    };

    /// Slide particles show whatever the rider does; set by the ground.
    static inline engine::Static<bool> ForceShowSlideParticles{false};

    engine::Ref<engine::ClipPlayer> playerAnim;
    engine::Ref<TransformMoveOnInput> playerMover;  ///< the steering of the player's racer
    engine::Ref<ObjectsPerLevel> playerObjectsPerLevel;
    bool canAddDriftPoints = false;
    Refs<engine::Trail> trails;        ///< on the ground
    Refs<PitStopWheel> pitStopWheels;  ///< none: all below the rider
    Turning turning;
    Slopes slopes;
    Riding riding;
    Jump jump;
    Standing standing;
    std::vector<std::string> endHappyAnims{"Dance1", "Dance2"}, endSadAnims{"Idle"};
    Sliding sliding;
    SlideEffects slideEffects;
    Tilting tilting;
    std::vector<FollowObject> followObjects;
    std::vector<AdditionalRotateTransformParams> additionalRotateTrans;

    Refs<engine::Collider> allColliders;  ///< of the rider

    // Of the player's rider.
    static bool IsGoingToUphill() { return instance && instance->isGoingToUphill; }
    static bool IsGoingToDownhill() { return instance && instance->isGoingToDownhill; }
    static float CurrentSlideFactorStatic() { return instance ? instance->CurrentSlideFactor() : 1; }
    static void RegisterVehiclePartStatic(PlayerVehiclePart* part) {
        if (instance) instance->RegisterVehiclePart(part);
    }

    virtual bool itsOpponent() const { return false; }
    bool IsCrashed() const;
    float CurrentSlideFactor() const { return sliding.useSlideFactorSum ? rideSlideFactorSum : rideSlideFactor; }
    /// Parts that landings may break.
    void RegisterVehiclePart(PlayerVehiclePart* part);

    // Told by the volumes of a jump on the road.
    void SetPreJumpStatus();
    void SetJumpInGameStartStop(bool status);
    /// For good: the rider plays nothing any more.
    void PlayerCrashed();
    /// For good: the rider stands at the finish.
    void PlayMetaAnim(bool win, int placeIndex);
    /// The ground sounds another way; `revert` leaves it.
    void SwitchSlideClip(SfxManager::ClipType clipType, float clipVolume, bool revert, float changeTime);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

protected:
    /// The end of the creation: joins the racer.
    virtual void InitGameplayAnim();
    void InitFollowObjects();
    void PlaySlideParticles() const;

    bool Has(const std::string& clip) const { return playerAnim && playerAnim->Has(clip); }
    /// Reading it lets the rider change to it.
    std::string RideLoopAnim();
    void CheckLastRideAnimName(const std::string& newAnim, bool normalizeTimeFromLastAnim);

    static float DeltaTime() { return engine::Clock::SmoothFrameTime(); }

    engine::Ref<BaseAnimController> gameplayAnim;  ///< the racer
    std::string lastRideLoopAnim;

private:
    static engine::Curve FastTurnCurve();

    // The race
    void ConfigureRacer();
    void CollectColliders();
    void CharacterLoaded(Game::Character::CharacterContaigner* character);
    void GameplayStarted();
    void StartRideSound();
    void FollowRacer();
    void FollowSlope();
    void AccompanyJump();
    void StopRiding();

    // Clips
    void PlayerGameplayChangeSpeed(BaseAnimController* racer, float speed);
    engine::Routine WaitForStartIdleAnimCor(engine::Ref<BaseAnimController> racer);
    void FadeTo(const std::string& clip, float seconds = 0.3f);
    bool IsInFirstRound(const std::string& clip) const;
    /// The speed band, from 0.
    static int GetAnimIndexBySpeed(float gameSpeed, int animCount);
    /// False when speed and slope don't choose the loop.
    bool CheckRideFastAnim();
    bool IsFasterThanPlayer() const;
    bool IsJumpClipPlaying() const;

    // Leaning. A side is -1 for left, 1 for right and 0 for neither.
    bool CalculateRideSlideFactor(bool forceDoZero);
    void CalculateRideTiltFactor();
    float SlideTarget() const;
    float ApproachSlide(float previous, float target, float multiplier = 1) const;
    bool TurnsSlideNode() const { return sliding.useSlideFactorBasedOnRotCurve && sliding.slideFactorRotTrans; }
    bool HasSlideClips() const { return Has(sliding.rideSlideLeftAnim) && Has(sliding.rideSlideRightAnim); }
    void LeanIntoBends();
    void TurnSlideNode() const;
    void PoseSide(int& side, float factor, const std::string& left, const std::string& right, bool blends);
    void LayOver(const std::string& loop, const std::string& over, float weight) const;

    // Slide effects
    void CollectSlideParticles();
    void SetSlideParticlesAndSound(bool disable);
    void ColorSlideParticles(float amount) const;
    static void ScoreDrift(bool drifts);
    SfxManager::ClipType currentSlideSoundClip() const;
    void StartSlideSound(float pitch, float volume) const;
    void UpdateSlideSound(float amount, bool disable);
    float SlideSoundPitch() const;
    float SlideSoundVolume() const;
    engine::Routine SlideSoundChangeVolumeCor(float duration);

    static inline engine::Static<engine::Ref<PlayerAnimController>> instance;

    bool isGameplayStarted = false, isEndAnimPlaying = false, isStopIdleAnimActive = false;
    bool isInGameJumpActive = false, isInPreJumpStatus = false;
    bool isGoingToUphill = false, isGoingToDownhill = false;
    engine::Ref<engine::AudioSource> ridePlayedSource;
    engine::Ref<RagdollAudio> playerAudio;  ///< the voice
    Refs<PlayerVehiclePart> vehicleParts;

    // The racer's values, smoothed
    float playerDownUpWorldAngle = 0;
    engine::Vector3 playerLocalVelocty, playerAngularVelocity, gameplayAngularVelocity;

    float rideSlideFactor = 0, rideSlideFactorSum = 0, rideTiltFactor = 0;
    int slideSide = 0, tiltSide = 0;
    Refs<engine::ParticleSystem> slideParticles;
    engine::RoutineHandle idle, soundFade;
    float slideSoundFactor = 0;
    float slideSoundChangeVolumeMultiplier = 1;                                ///< below 1 while a new sound fades in
    SfxManager::ClipType overrideSlideSoundClip = SfxManager::ClipType::flag;  ///< of the ground
    float overrideSlideSoundVolumeMax = -1;
};
