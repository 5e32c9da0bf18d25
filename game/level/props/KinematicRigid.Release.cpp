/*
 * Releases a resting prop when it is hit, in 3D or in 2D. Both paths free it from its parent and
 * its rotators, award points, make its body dynamic and its shapes solid, set it flying, play
 * sounds and then pass the release on to related props. With disableGameobject the 3D path hides
 * the prop instead. pointsAdded and nextSoundTime carry over between calls: the first limits
 * scoring to once, the second spaces out sounds.
 */
#include "game/level/props/KinematicRigid.h"
#include "engine/math/Random.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/levels/GameElementHelper.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/props/AffectOnKinematicRigids.h"
#include "game/level/props/Rotate.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car/VehicleMotion.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

/// No two props fly alike.
static float Variation() {
    // An eighth to either side: a speed of 8 becomes 7 to 9.
    return Random::Shared().Range(0.875f, 1.125f);
}
static float ShareOfSpin() {
    return Random::Shared().Range(0.15f, 0.3f);
}

void KinematicRigid::EnableRigid(bool itsFromPlayerCar) {
    // Without a place of impact, the vehicle's own position stands in for it.
    EnableRigid(VehicleMotion::WorldPos(), true, itsFromPlayerCar);
}

void KinematicRigid::EnableRigid(const Vector3& position, bool relatedRecursively, bool itsFromPlayerCar) {
    if (!CanBeReleased()) return;
    // A failed draw leaves before anything has changed, so the prop stays as it was.
    if (useProbabilityEnableRigid && Random::Shared().Value() > probabilityEnableRigid) return;
    if (ignoreCollisionsWithCar) RearWheelDrive::SetCollisionsIgnore(true, collTab);
    // Leaves before points, forces, sounds and related props, so a vanishing prop causes none of
    // them here.
    if (disableGameobject) return Vanish();
    if (!rigid) return;
    LeaveParent();
    StopTurning();
    BecomeReleaser();
    // Marks the points as already given, so AddPoints does nothing when something other than the
    // player's car released the prop.
    if (!itsFromPlayerCar) pointsAdded = true;
    AddPoints(position);
    // Has to precede Spin and Fly, because a kinematic body does not respond to forces.
    rigid->kinematic = false;
    for (Collider* shape : collTab)
        if (shape) shape->isTrigger = false;
    if (addTorque) Spin();
    Fly();
    MakeSounds();
    // Comes before the loop, as a related prop may list this one and call back into it.
    Released();
    // If A lists B and B lists C, releasing A frees B, but C follows only if A has
    // callRelatedRecursively set. The false at the end means that props released this way earn no
    // points.
    if (relatedRecursively)
        for (KinematicRigid* other : relatedKinematics)
            if (other) other->EnableRigid(position, callRelatedRecursively, false);
    SwitchRelatedObjects();
}

// The 2D release has no chance draw and no vanishing, and it passes on to related props at every
// level. They can score too, since pointsAdded is not set for them beforehand.
void KinematicRigid::EnableRigid2D(const Vector3& position) {
    if (!CanBeReleased()) return;
    LeaveParent();
    StopTurning();
    AddPoints(position);
    if (rigid2D) rigid2D->type = Body2D::Type::Dynamic;
    for (Collider2D* shape : coll2DTab)
        if (shape) shape->isTrigger = false;
    if (rigid2D) Fly2D();
    MakeSounds();
    Released();
    for (KinematicRigid* other : relatedKinematics)
        if (other) other->EnableRigid2D(position);
    SwitchRelatedObjects();
}

/// Rings of related props end here: a released one does nothing any more.
void KinematicRigid::Released() {
    OnTriggerEnterEvent.Raise();
    SetEnabled(false);
}

void KinematicRigid::Vanish() {
    if (coll) coll->isTrigger = false;
    // The component goes off at once; only the hiding waits for the delay.
    SetEnabled(false);
    if (disableGameobjectDelay > 0)
        CallAfter(disableGameobjectDelay, &KinematicRigid::HideObject);
    else
        HideObject();
}

void KinematicRigid::HideObject() {
    Host()->SetActive(false);
    if (!useGameElementHelper) return;
    if (auto* memory = Get<GameElementHelper>()) memory->SceneObjectCollide();
}

void KinematicRigid::LeaveParent() const {
    if (unparent) Host()->SetParent(customParent);
}

void KinematicRigid::StopTurning() const {
    if (!disableAttachedRotationScripts) return;
    // Includes inactive children, so a rotator that is switched on later does not turn the
    // released prop.
    for (Rotate* rotator : AllBelow<Rotate>(Inactive::Include)) rotator->SetEnabled(false);
}

void KinematicRigid::BecomeReleaser() {
    // The upper bound is exclusive, so the draw is 0 to 99: a probability of 30 passes for 0 to
    // 29, 0 never passes and 100 always does. The added mark is kept in aokr for OnContactEnter to
    // remove.
    if (addAffectOnKinematicRigidOnCollision && Random::Shared().Range(0, 100) < addAffectOnKinematicProbability)
        aokr = Host()->Add<AffectOnKinematicRigids>();
}

void KinematicRigid::SwitchRelatedObjects() const {
    SetAllActive(relatedGameObjects, true);
    SetAllActive(disableGameObjects, false);
}

// Points

void KinematicRigid::AddPoints(const Vector3& position) {
    if (pointsAdded || !Scores()) return;
    pointsAdded = true;
    // The upper end is left out: 10 and 20 give 10 to 19 points.
    const int points = Random::Shared().Range(int(pointsToAdd.x), int(pointsToAdd.y));
    if (auto* score = PointsManager::Instance())
        score->ShowHitNotification(NearestPoint(position), points, true, false);
}

// Looks at the first 3D shape, else the first 2D one; with neither, the given position itself is
// returned.
Vector3 KinematicRigid::NearestPoint(const Vector3& position) const {
    if (!collTab.empty() && collTab[0]) return collTab[0]->Nearest(position);
    if (coll2DTab.empty() || !coll2DTab[0]) return position;
    const Collider2D& shape = *coll2DTab[0];
    // The shape's own position is the first candidate, so a shape without pieces still gives a
    // result.
    Vector3 nearest = shape.Position();
    for (const Piece2D& piece : shape.Pieces()) {
        const Vector3 first = piece.points.empty() ? Vector3() : piece.points[0];
        // Each piece is approximated by a box in the shape's own space. With corners (0, 0) and
        // (2, 1) and no radius, a hit at (3, 0.5) gives (2, 0.5).
        Bounds bounds{first, {piece.radius, piece.radius, 0}};
        for (const Vector2 corner : piece.points) bounds.Include(corner);
        const Vector3 point = shape.Host()->PointToWorld(bounds.Nearest(shape.Host()->PointToLocal(position)));
        if (Distance(point, position) < Distance(nearest, position)) nearest = point;
    }
    return {nearest.x, nearest.y, 0};
}

// Its way

void KinematicRigid::Spin() const {
    // Set ahead of the torque, so that the cap leaves room for the spin it brings.
    rigid->maxSpin = 16;
    const Vector3 spin =
        useTorqueRandom ? RandomVector3{torqueAfterCollision, torqueAfterCollisionMax}.Random() : torqueAfterCollision;
    rigid->AddTorque(spin, ForceMode::VelocityChange);
}

// The first flag set wins, in this order; the others are then ignored. With only the rider's flag
// set and no rider, the prop gets no push.
void KinematicRigid::Fly() const {
    const RagdollController* rider = RagdollController::Ins;
    if (addForwardVelocity)
        rigid->AddForce(Host()->Forward() * forwardVelocityFactor, ForceMode::VelocityChange);
    else if (addCarVelocity)
        FlyWithVehicle();
    else if (addCustomLocalVelocity)
        FlyByOwnForce();
    else if (addRagdollStartVelocity && rider)
        FlyWithRider(*rider);
}

void KinematicRigid::FlyWithVehicle() const {
    const Vector3 extra = VehicleMotion::ConvertCurrentPlayerPosToForce(addCarVelocityRand.Random());
    // One factor scales the whole vector, so the vehicle's share keeps its direction: 10 becomes
    // 8.75 to 11.25 before the multiplier.
    rigid->SetVelocity(extra + VehicleMotion::Velocity() * Variation() * addCarVelocityMultiplier);
    rigid->SetSpin(VehicleMotion::AngularVelocity() * ShareOfSpin());
}

void KinematicRigid::FlyByOwnForce() const {
    // Acceleration mode leaves mass out, so heavy and light props react alike to the same values.
    rigid->AddForce(customLocalVelocity * Variation(), ForceMode::Acceleration, Space::Own);
    const Vector3 spin = RandomVector3{customLocalAngularMinVelocity, customLocalAngularMaxVelocity}.Random();
    rigid->AddTorque(spin, ForceMode::Acceleration, Space::Own);
}

void KinematicRigid::FlyWithRider(const RagdollController& rider) const {
    const float share = Random::Shared().Range(addRagdollVelocityMultiplier.x, addRagdollVelocityMultiplier.y);
    rigid->SetVelocity(rider.StartingVelocity() * share + addRagdollVelocityConst + addRagdollVelocityRand.Random());
    rigid->SetSpin(VehicleMotion::AngularVelocity() * ShareOfSpin());
}

void KinematicRigid::Fly2D() const {
    if (addCarVelocity) {
        const CarController* car = CarController::Instance();
        const Body2D* carBody = car ? car->carRigid : nullptr;
        // Without a car its velocity counts as zero, and only the random part remains.
        const Vector2 velocity = carBody ? carBody->Velocity() : Vector2();
        rigid2D->SetVelocity(addCarVelocityRand.RandomVec2() + velocity * Random::Shared().Range(0.5f, 0.75f));
        rigid2D->SetSpin((carBody ? carBody->Spin() : 0) * ShareOfSpin());
    } else if (addCustomLocalVelocity) {
        // Unlike in 3D, this is a plain force, so a heavier prop gains less speed.
        rigid2D->AddForce(customLocalVelocity.XY() * Variation(), ForceMode::Force, Space::Own);
        // A 2D body turns about one axis, so just the x of each limit is used.
        rigid2D->AddTorque(Random::Shared().Range(customLocalAngularMinVelocity.x, customLocalAngularMaxVelocity.x));
    }
}

// Its sound

bool KinematicRigid::MaySound(bool force, float distance) const {
    // Force skips the waiting time but not the distance limit.
    return (force || Clock::Time() > nextSoundTime) && Distance(Position(), VehicleMotion::WorldPos()) <= distance;
}

void KinematicRigid::MakeSounds() const {
    Random& random = Random::Shared();
    if (playSound && !playSoundClips.empty() && MaySound(playSoundForce, playSoundDistance)) {
        nextSoundTime = Clock::Time() + nextSoundTimeDelta;
        const ClipType clip = playSoundClips[random.Range(0, int(playSoundClips.size()))];
        const float pitch = random.Range(0.85f, 1.15f), delay = random.Range(playSoundDelay.x, playSoundDelay.y);
        if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(clip, 1, pitch, delay, 0, false);
    }
    // Shares nextSoundTime with the block above: if that one has just played and set a later time,
    // this one stays silent unless forced.
    if (playAudioClip && !audioClips.empty() && MaySound(playAudioClipForce, playAudioDistance)) {
        nextSoundTime = Clock::Time() + nextSoundTimeDelta;
        if (AudioClipPlayer* sound = audioClips[random.Range(0, int(audioClips.size()))]) sound->PlayRandom();
    }
}
