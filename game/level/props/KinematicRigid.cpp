/*
 * Prepares a prop to stand still until touched, and decides which touches release it. OnStart
 * gathers body and shapes, makes the body kinematic and normally turns the shapes into triggers,
 * so that the trigger callbacks see what comes in. Accepted touches go on to EnableRigid or
 * EnableRigid2D, while others may be ignored as a pair from then on. Once the prop is loose, its
 * first solid contact can wake the props of relatedKinematicsOnFirstHit, which InvokedStart had
 * put to sleep.
 */
#include "game/level/props/KinematicRigid.h"

#include "engine/physics/Contact.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/Puff.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/vehicles/VehicleLayers.h"

using namespace engine;

bool KinematicRigid::IsInGameplay() {
    // The delivery group counts as in gameplay from the outset; others need wasInGameplay.
    return ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup) || GameManager::wasInGameplay;
}

void KinematicRigid::SetAsSpecialForJumpTrigger() {
    ignoreCollisionsWithCar = false;
    // From here on OnTriggerEnter reacts only to marked shapes, and the vehicle's layer alone no
    // longer releases the prop.
    isSpecialKinematicForJumpTrigger = true;
}

// Standing

void KinematicRigid::OnCreate() {
    nextSoundTime = 0;
    // The sounds belong to the release, so they must not start with the scene.
    for (AudioClipPlayer* sound : audioClips)
        if (sound) sound->playOnStart = false;
}

void KinematicRigid::OnStart() {
    static constexpr EditionSet OftenHeard{Edition29, Edition36};
    static constexpr EditionSet AlwaysHeard = ProjectTypeHelper::RacingGroup | EditionSet{Edition30, Edition33};
    PrepareShapes();
    PrepareShapes2D();
    CallAfter(0.01, &KinematicRigid::InvokedStart);
    // Reads what the two Prepare calls found, so it must follow them. A body and at least one
    // shape are needed, both in 3D or both in 2D.
    if ((!rigid || collTab.empty()) && (!rigid2D || coll2DTab.empty())) SetEnabled(false);
    if (ProjectTypeHelper::Is(OftenHeard)) nextSoundTimeDelta = 0.3f;
    if (ProjectTypeHelper::Is(AlwaysHeard)) nextSoundTimeDelta = 0.15f;
}

void KinematicRigid::PrepareShapes() {
    rigid = Get<Body>();
    coll = Get<Collider>();
    // Falls back on the first child only, and only if the object has no shape of its own.
    if (const SceneObject* child = Host()->Child(0); child && !coll) coll = child->Get<Collider>();
    if (grabAllColliders)
        for (Collider* shape : AllBelow<Collider>(Inactive::Include)) collTab.emplace_back(shape);
    else if (coll)
        collTab = {coll};
    // Keeps gravity and hits from moving the prop before its release.
    if (rigid) rigid->kinematic = true;
    if (Scores() && !collTab.empty()) Host()->tag = VehicleLayers::hitPointAddedTag;
    for (Collider* shape : collTab) {
        // Done before the shape becomes a trigger and the body is let go, as physics engines
        // commonly accept only convex meshes for triggers and moving bodies.
        if (auto* mesh = dynamic_cast<MeshCollider*>(shape)) mesh->TryMakeConvex();
        if (!dontUseTrigger) shape->isTrigger = true;
        if (Scores()) shape->Host()->tag = VehicleLayers::hitPointAddedTag;
    }
}

void KinematicRigid::PrepareShapes2D() {
    rigid2D = Get<Body2D>();
    coll2D = Get<Collider2D>();
    if (grabAllColliders)
        for (Collider2D* shape : AllBelow<Collider2D>(Inactive::Include)) coll2DTab.emplace_back(shape);
    else if (coll2D)
        coll2DTab = {coll2D};
    if (rigid2D) rigid2D->type = Body2D::Type::Kinematic;
    // The shapes then stay solid, but the body has already been made kinematic.
    if (dontUseTrigger) return;
    for (Collider2D* shape : coll2DTab) shape->isTrigger = true;
}

/// What only reacts after this one's first contact, sleeps until then.
void KinematicRigid::InvokedStart() {
    if (relatedKinematicsOnFirstHit.empty()) canEnableRelatedKinematicsOnFirstHit = false;
    for (KinematicRigid* other : relatedKinematicsOnFirstHit)
        if (other) other->SetEnabled(false);
}

// A shape held both singly and in a list is switched off twice, with the same result.
void KinematicRigid::DisableAllColliders() {
    const auto switchOff = [](Component* shape) {
        if (shape) shape->SetEnabled(false);
    };
    switchOff(coll);
    switchOff(coll2D);
    for (Collider* shape : collTab) switchOff(shape);
    for (Collider2D* shape : coll2DTab) switchOff(shape);
}

// Touches

void KinematicRigid::OnTriggerEnter(Collider& other) {
    const bool isVehicle = IsOnCarLayer(other), isMarked = other.Get<AffectOnKinematicRigids>();
    // A special prop asks only for the mark here; EnableRigid still makes its own check.
    if (isSpecialKinematicForJumpTrigger) {
        if (!isMarked) return;
    } else {
        if (!CanBeReleased()) return;
        // The prop stays in place after a touch by anything else, and that shape may be ignored
        // from now on.
        if (!isVehicle && !isMarked) return IgnoreForGood(other);
    }
    // Shown before EnableRigid, so the puff appears even if the chance draw there fails.
    if (showTriggerEnterParticles)
        ShowPuff(Position(), triggerEnterParticles, setParticleColor ? &particleColor : nullptr);
    // Passing isVehicle on lets only touches by the car layer score; a shape that is merely marked
    // releases the prop without points.
    EnableRigid(other.Position(), true, isVehicle);
}

void KinematicRigid::IgnoreForGood(Collider& other) const {
    if (!ignoreGroundCollisions && !ignoreCollisionsWithRigid) return;
    // With ignoreCollisionsWithRigid set, shapes that have no body above them stay in play,
    // whatever ignoreGroundCollisions says.
    if (ignoreCollisionsWithRigid && !other.Above<Body>()) return;
    for (Collider* shape : collTab)
        if (shape) Collider::IgnorePair(shape, &other);
}

void KinematicRigid::OnContactEnter(const Contact&) {
    if (removeAffectOnKinematicAfterCollision && aokr) Destroy(aokr);
    // Cleared by the first contact whether or not there was a mark, so later contacts remove
    // nothing.
    removeAffectOnKinematicAfterCollision = false;
    // A body that is still kinematic has not been released, so its contacts do not wake the
    // others.
    if (!canEnableRelatedKinematicsOnFirstHit || !rigid || rigid->kinematic || relatedKinematicsOnFirstHit.empty())
        return;
    // Cleared before the delay starts, so further contacts in the meantime do not schedule
    // ArmOthers again.
    canEnableRelatedKinematicsOnFirstHit = false;
    CallAfter(delayForKinematicsOnFirstHit, &KinematicRigid::ArmOthers);
}

void KinematicRigid::ArmOthers() {
    for (KinematicRigid* other : relatedKinematicsOnFirstHit)
        if (other) other->SetEnabled(true);
}

void KinematicRigid::OnTriggerEnter2D(Collider2D& other) {
    if (!CanBeReleased()) return;
    const int layer = other.Host()->layer;
    if (layer == Layers::Number("car2D") || layer == Layers::Number("carPart2D"))
        return EnableRigid2D(other.Position());
    // Ground stays solid for the prop unless ignoreGroundCollisions is set; shapes on other layers
    // are ignored below in either case.
    if (!ignoreGroundCollisions && layer == Layers::Number("ground2D")) return;
    for (Collider2D* shape : coll2DTab)
        if (shape) Collider2D::IgnorePair(shape, &other);
}

DESCRIBE(KinematicRigid, Component) {
    FIELDS(isSpecialKinematicForJumpTrigger, activeOnlyInGameplay, unparent, customParent, disableGameobject,
           disableGameobjectDelay, showTriggerEnterParticles, triggerEnterParticles, setParticleColor, particleColor,
           useGameElementHelper, disableAttachedRotationScripts, grabAllColliders, dontUseTrigger, pointsToAdd,
           addForwardVelocity, forwardVelocityFactor, addCarVelocity, addCarVelocityMultiplier, addCarVelocityRand);
    FIELDS(addCustomLocalVelocity, customLocalVelocity, customLocalAngularMinVelocity, customLocalAngularMaxVelocity,
           addRagdollStartVelocity, addRagdollVelocityMultiplier, addRagdollVelocityConst, addRagdollVelocityRand,
           addTorque, torqueAfterCollision, useTorqueRandom, torqueAfterCollisionMax, playSound, playSoundForce,
           playSoundDistance, playSoundDelay, playSoundClips, playAudioClip, playAudioClipForce, playAudioDistance,
           audioClips);
    FIELDS(ignoreGroundCollisions, ignoreCollisionsWithCar, addAffectOnKinematicRigidOnCollision,
           addAffectOnKinematicProbability, removeAffectOnKinematicAfterCollision, ignoreCollisionsWithRigid,
           callRelatedRecursively, relatedKinematics, delayForKinematicsOnFirstHit, relatedKinematicsOnFirstHit,
           relatedGameObjects, disableGameObjects, OnTriggerEnterEvent, useProbabilityEnableRigid,
           probabilityEnableRigid);
    // EnableRigid is overloaded, so the cast picks the form without arguments.
    OPERATION_AS(EnableRigid, static_cast<void (KinematicRigid::*)()>(&KinematicRigid::EnableRigid));
    OPERATIONS(SetAsSpecialForJumpTrigger, DisableAllColliders);
}
