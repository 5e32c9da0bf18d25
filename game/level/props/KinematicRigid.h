#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics2d/Body2D.h"
#include "engine/physics2d/Collider2D.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/RandomListVector3.h"
#include "game/level/Refs.h"

class AffectOnKinematicRigids;
class AudioClipPlayer;
class RagdollController;

/// A prop that stands exactly where it was put until the player hits it; then it flies off, once. Works for 3D and 2D.
class KinematicRigid : public engine::Component {
public:
    using ClipType = SfxManager::ClipType;

    bool isSpecialKinematicForJumpTrigger = false;  ///< the jump trigger beside it lets it loose
    bool activeOnlyInGameplay = true;               ///< nothing happens before the first run
    bool unparent = false;
    engine::Ref<engine::SceneObject> customParent;  ///< where it goes then; none: the scene
    bool disableGameobject = false;                 ///< it vanishes in place of flying
    float disableGameobjectDelay = 0;               ///< seconds
    bool useGameElementHelper = false;              ///< what vanishes stays gone in later runs
    bool showTriggerEnterParticles = false;
    ParticleController::Type triggerEnterParticles = ParticleController::Type::sparkles;
    bool setParticleColor = false;
    engine::Color particleColor{0, 0, 0, 0};
    bool disableAttachedRotationScripts = false;  ///< it stops turning
    bool grabAllColliders = false;                ///< those below it too
    bool dontUseTrigger = false;                  ///< solid while it stands
    engine::Vector2 pointsToAdd;                  ///< whole numbers from x to below y; scores when both are above 0

    // Its velocity: the first of the four ways that is switched on.
    bool addForwardVelocity = false;
    float forwardVelocityFactor = 15;
    bool addCarVelocity = true;
    float addCarVelocityMultiplier = 0.625f;
    RandomListVector3 addCarVelocityRand;  ///< in the vehicle's axes
    bool addCustomLocalVelocity = false;
    engine::Vector3 customLocalVelocity{0, 0, 555};  ///< m/s² for one step
    engine::Vector3 customLocalAngularMinVelocity{4, -1, -3}, customLocalAngularMaxVelocity{6, 1, 3};
    bool addRagdollStartVelocity = false;  ///< the rider's at the jump
    engine::Vector2 addRagdollVelocityMultiplier{1, 1};
    engine::Vector3 addRagdollVelocityConst;
    RandomListVector3 addRagdollVelocityRand;

    bool addTorque = false;
    bool useTorqueRandom = false;                                   ///< between the two
    engine::Vector3 torqueAfterCollision, torqueAfterCollisionMax;  ///< radians per second

    bool playSound = true;
    bool playSoundForce = false;     ///< however many others sound now
    float playSoundDistance = 1000;  ///< metres from the vehicle
    engine::Vector2 playSoundDelay;  ///< seconds
    std::vector<ClipType> playSoundClips{ClipType::szlabanCrack, ClipType::woodBreak1, ClipType::woodBreak2};
    bool playAudioClip = false, playAudioClipForce = false;
    float playAudioDistance = 1000;
    Refs<AudioClipPlayer> audioClips;

    bool ignoreGroundCollisions = false;                 ///< never touches what else came in while it stood
    bool ignoreCollisionsWithRigid = false;              ///< the same for bodies only
    bool ignoreCollisionsWithCar = false;                ///< once loose
    bool addAffectOnKinematicRigidOnCollision = false;   ///< it lets others loose itself
    int addAffectOnKinematicProbability = 100;           ///< percent
    bool removeAffectOnKinematicAfterCollision = false;  ///< until it touches something

    bool callRelatedRecursively = true;  ///< the related ones also let theirs loose
    Refs<KinematicRigid> relatedKinematics;
    float delayForKinematicsOnFirstHit = 2;                            ///< seconds after its first contact
    Refs<KinematicRigid> relatedKinematicsOnFirstHit;                  ///< react to nothing before
    Refs<engine::SceneObject> relatedGameObjects, disableGameObjects;  ///< shown and hidden
    engine::SceneEvent<> OnTriggerEnterEvent;                          ///< it got loose

    bool useProbabilityEnableRigid = false;
    float probabilityEnableRigid = 1;

    engine::Ref<engine::Body> rigid;
    engine::Ref<engine::Collider> coll;  ///< the main one
    Refs<engine::Collider> collTab;
    engine::Ref<engine::Body2D> rigid2D;
    engine::Ref<engine::Collider2D> coll2D;
    Refs<engine::Collider2D> coll2DTab;

    static bool IsInGameplay();
    void SetAsSpecialForJumpTrigger();
    void DisableAllColliders();

    /// Lets it loose, hit from `position`. Only the player's vehicle scores.
    void EnableRigid(const engine::Vector3& position, bool relatedRecursively, bool itsFromPlayerCar);
    void EnableRigid(const engine::Vector3& position, bool itsFromPlayerCar) {
        EnableRigid(position, true, itsFromPlayerCar);
    }
    void EnableRigid(bool itsFromPlayerCar);
    void EnableRigid() { EnableRigid(false); }
    void EnableRigid2D(const engine::Vector3& position);

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void OnTriggerEnter2D(engine::Collider2D& other) override;

private:
    DESCRIBED;

    // Standing
    bool Scores() const { return pointsToAdd.x > 0 && pointsToAdd.y > 0; }
    void PrepareShapes();
    void PrepareShapes2D();
    void InvokedStart();
    bool CanBeReleased() const { return IsEnabled() && (!activeOnlyInGameplay || IsInGameplay()); }
    void IgnoreForGood(engine::Collider& other) const;

    // Getting loose
    void Vanish();
    void HideObject();
    void LeaveParent() const;
    void StopTurning() const;
    void BecomeReleaser();
    void AddPoints(const engine::Vector3& position);
    engine::Vector3 NearestPoint(const engine::Vector3& position) const;
    void Spin() const;
    void Fly() const;
    void FlyWithVehicle() const;
    void FlyByOwnForce() const;
    void FlyWithRider(const RagdollController& rider) const;
    void Fly2D() const;
    void MakeSounds() const;
    bool MaySound(bool force, float distance) const;
    /// The end of both ways: told to all, and never again.
    void Released();
    void SwitchRelatedObjects() const;
    void ArmOthers();

    static inline engine::Static<float> nextSoundTimeDelta{0.66f};  ///< seconds between the sounds of all props
    static inline engine::Static<double> nextSoundTime{0};          ///< game time

    bool pointsAdded = false;  ///< or never to be
    bool canEnableRelatedKinematicsOnFirstHit = true;
    engine::Ref<AffectOnKinematicRigids> aokr;
};
