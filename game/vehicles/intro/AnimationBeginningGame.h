#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/render/Renderer.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/AudioEntity.h"
#include "game/core/audio/SfxManager.h"
#include "game/vehicles/intro/AnimationSeq.h"

/// The opening of a run: after the tap something strikes the rider off, be it a clip, a row of clips or a vehicle.
/// At the hit `isDuring` ends, and whoever waits for it hands the rider to physics.
class AnimationBeginningGame : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    static inline engine::Static<int> SlowMotionCounter{-1};  ///< openings in this process, less one
    /// The tap, the hit, and just before loose props fly off.
    static inline engine::Static<engine::Event<>> OnAnimationStarting, OnAnimationEnded, OnRigidReleased;

    engine::SceneEvent<> OnJump, OnJumpWithDelayEvent;
    float onJumpEventDelay = 2;  ///< seconds after the hit
    engine::SceneEvent<> OnTapEvent;

    // What the player sees after the tap
    bool USE_AnimationSeqOnTap = false;
    std::vector<AnimationSeq> animationsSeqOnTap;  ///< used up while it plays
    std::string animationToPlay;                   ///< empty: the player's default clip
    bool animationSeqOnStart = false;              ///< "Steps" and "Idle" while the tap is awaited
    float actionTime = 0;                          ///< seconds from the tap to the hit
    float animationSpeed = 1;
    bool animationIgnoreTimeScale = false;
    engine::Ref<engine::ClipPlayer> animation;

    // Sounds of the hit
    bool audioOnTap = false;  ///< at the tap already
    bool hitAudioEnabled = true;
    SfxManager::ClipType clipType = SfxManager::ClipType::flag;
    engine::Ref<engine::AudioSource> hitAudio;
    Refs<engine::AudioSource> hitSounds;
    std::vector<AudioEntity> onTapAudios;

    bool isDuring = false;  ///< from the tap to the hit

    // Loose props
    bool relesedRigidsWillIgnoreActionTime = false;  ///< they fly off at the tap
    Refs<engine::Body> releaseRigids;
    float releaseRigidAdditionalDelay = 0;     ///< seconds of real time
    float usePowerupsMultiplierFactor = 0;     ///< more speed for each upgrade level
    engine::Vector3 velocityMin, velocityMax;  ///< metres per second
    bool addAngularVelocity = false;
    engine::Vector3 angularMin, angularMax;  ///< radians per second

    // A vehicle that strikes the rider: this object
    bool isRigidVehicle = false;
    float ZPos = -1;                       ///< where it rolls on by itself, along the world's z
    bool checkPlayerAnimationPos = false;  ///< at the rider's pelvis instead
    bool useTrigger = false;               ///< the player's vehicle in the own volume is the hit
    bool ignoreCollision = true;           ///< it passes through the player's vehicle
    float ignoreCollisionFromAvgLvl = 0;   ///< from that mean upgrade level on
    float velocityMgn = 25;                ///< metres per second once it rolls by itself

    engine::Ref<engine::SceneObject> startCameraTarget;  ///< what the camera follows at first
    float startCameraTargetDelay = 0;                    ///< seconds after the tap

    // One entry for each further clip
    Refs<engine::ClipPlayer> additionalAnimationList;
    std::vector<std::string> additionalAnimationNames;
    std::vector<float> additionalAnimationDelay;  ///< seconds after the tap

    Refs<engine::SceneObject> enableObjectsOnStartAnimation;
    Refs<engine::Renderer> rendererToEnable;  ///< seen from the tap on
    bool disableRendersToEnableAfterAnimationEnd = false;
    Refs<engine::SceneObject> disableObjectsOnTapList;
    Refs<engine::ClipPlayer> stopOnTapAnimationList;

    bool isStarded = false;  ///< the tap has come
    bool useSlowMotionOnHit = false;

    /// The tap.
    void StartAnimation();
    bool IsDuring() const { return isDuring; }
    /// Every how many openings time slows down.
    static int SlowMotionInterval();
    /// Whether this opening is one of them.
    static bool SlowMotionEnabled();

    void ReleaseRigids();
    void IgnoreCollision(engine::SceneObject* strikingElement);
    void PlayAudio();
    void CheckPlayerAnimationPos();
    void AnimationEndInvoked();

    void OnCreate() override;
    void OnStart() override;
    void OnPhysicsStep() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    DESCRIBED;

    // The tap
    void StartVehicle();
    void StartClips();
    void PlayTapClip();
    void StartAdditionalClips();
    engine::ClipState* PlayClip(const std::string& name, float speed) const;
    void SetRenderers(bool on) const;
    engine::Routine AnimationSeqOnStartCoro();
    engine::Routine AnimationSequenceCoro();
    static engine::Routine PlayLater(engine::Ref<engine::ClipPlayer> player, std::string name, float delay);
    engine::Routine ChangeCameraTargetCoro();

    // The hit and after
    engine::Routine AnimationEndCoro();
    void ReleaseRigidsAfterDelay();
    engine::Routine ReleaseRigidCor();
    void DriveVehicle();

    engine::Ref<engine::SceneObject> pelvis;
    engine::Ref<engine::Body> vehicleRigid;  ///< until it rolls by itself
    engine::Vector3 dir;                     ///< of the vehicle
    float velocity = 0;                      ///< on the way to the rider, metres per second
    bool triggered = false;
};
