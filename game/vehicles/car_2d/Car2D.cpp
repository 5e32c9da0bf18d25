/*
 * Handles a 2D car made of a body, jointed wheels and loose parts. CollectPieces gathers them and
 * has to run first, as the methods for moving, breaking and retiring the car work on its lists.
 * Retire shuts down exhaust and wheel tracking, then breaks the car up or lets its wheels go. Hits
 * come in through TakeHit, which decides on particles, vibration and sound, with timers that keep
 * the sounds apart.
 */
#include "game/vehicles/car_2d/Car2D.h"

#include "engine/math/Random.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/Vibration.h"
#include "game/level/HitSound.h"
#include "game/vehicles/car_2d/Part2D_CPI.h"
#include "game/vehicles/car_2d/WheelCollisions.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

using Clip = SfxManager::ClipType;

static WheelCollisions* TrackerOf(const WheelJoint2D* joint) {
    return joint && joint->connectedBody ? joint->connectedBody->Below<WheelCollisions>() : nullptr;
}

void Car2D::CollectPieces() {
    carRigid = Get<Body2D>();
    if (carRigid) carRigid->detection = Detection::Continuous;
    for (WheelJoint2D* joint : GetAll<WheelJoint2D>()) wheelJoints2D.emplace_back(joint);
    for (Part2D_CPI* part : AllBelow<Part2D_CPI>()) allPartsCPI.emplace_back(part);
    frontWheelCollision = TrackerOf(frontwheel);
    backWheelCollision = TrackerOf(backwheel);
    for (const auto& exhaust : exhoustParticles)
        if (exhaust) exhaust->emitting = false;
}

// Built anew on each call, so joints or bodies that are gone drop out. A joint that is merely
// disabled still yields its wheel, which BreakApart needs after releasing them.
std::vector<Body2D*> Car2D::Wheels() const {
    std::vector<Body2D*> wheels;
    for (const auto& joint : wheelJoints2D)
        if (joint && joint->connectedBody) wheels.push_back(joint->connectedBody);
    return wheels;
}

void Car2D::SetMyVelocity(Vector2 velocity) {
    if (carRigid) carRigid->SetVelocity(velocity);
    for (Body2D* wheel : Wheels()) wheel->SetVelocity(velocity);
    for (const auto& part : allPartsCPI)
        if (part) part->SetVelocity(velocity);
}

// Adds to what each piece already has, so differences between body and wheels remain. Unlike
// SetMyVelocity it leaves the loose parts out.
void Car2D::Push(Vector2 change) const {
    if (carRigid) carRigid->SetVelocity(carRigid->Velocity() + change);
    for (Body2D* wheel : Wheels()) wheel->SetVelocity(wheel->Velocity() + change);
}

void Car2D::MoveWheels(Vector2 offset) const {
    // Wheels below the car in the scene move along with it; only those placed elsewhere need the
    // offset.
    for (Body2D* wheel : Wheels())
        if (!wheel->Host()->IsBelow(Host())) wheel->SetPosition(wheel->Position() + offset);
}

bool Car2D::IsTouching(const WheelCollisions* tracker, const WheelJoint2D* joint) {
    // A tracker has the last word where there is one; the layer query is just for wheels without
    // it.
    if (tracker) return tracker->IsTouching;
    const Body2D* wheel = joint ? joint->connectedBody.Get() : nullptr;
    return wheel && wheel->IsTouching(Layers::Mask({"Default", "ground2D", "car2D", "carPart2D"}));
}

void Car2D::ExhaustParticles(bool state) {
    // Stores the new state and compares it with the old one, so repeated calls don't touch the
    // emitters.
    if (std::exchange(exhaustParticlesState, state) == state) return;
    for (const auto& exhaust : exhoustParticles)
        if (exhaust) exhaust->emitting = state;
}

void Car2D::ReseatWheels() const {
    for (WheelJoint2D* joint : {frontwheel.Get(), backwheel.Get()}) {
        if (!joint) continue;
        // The joint is off while the shapes are switched off and on, and comes back only once they
        // are all in place.
        joint->SetEnabled(false);
        if (const Body2D* wheel = joint->connectedBody)
            for (Collider2D* shape : wheel->Colliders()) {
                shape->SetEnabled(false);
                shape->SetEnabled(true);
            }
        joint->SetEnabled(true);
    }
}

void Car2D::Retire(bool destroyCar) {
    ExhaustParticles(false);
    StopTrackingWheels();
    if (destroyCar)
        BreakApart();
    else if (!FinishTrigger::IsDone)
        ReleaseWheels();
}

void Car2D::ReleaseWheels() const {
    for (const auto& joint : wheelJoints2D)
        if (joint) joint->SetEnabled(false);
}

void Car2D::BreakApart() const {
    for (const auto& part : allPartsCPI)
        if (part) part->EnableRigid(true, false);
    ReleaseWheels();
    if (!carRigid) return;
    Random& random = Random::Shared();
    for (Body2D* wheel : Wheels()) {
        // Each wheel leaves 5 to 25 degrees clockwise of the car's course at 0.8 to 1.2 times its
        // speed: at 20 that is 16 to 24.
        const Quaternion turn = Quaternion::Euler(0, 0, random.Range(-25.0f, -5.0f));
        wheel->SetVelocity((turn * Vector3(carRigid->Velocity())).XY() * random.Range(0.8f, 1.2f));
        wheel->SetSpin(carRigid->Spin() * random.Range(1.0f, 1.5f));
    }
}

void Car2D::StopTrackingWheels() const {
    for (WheelCollisions* tracker : {frontWheelCollision.Get(), backWheelCollision.Get()})
        if (tracker) tracker->DisableCollisions();
}

// Hits

void Car2D::TakeHit(const Contact2D& contact) {
    // The count stops at five, so the routine starts only once. Hits on car parts count as well,
    // since their layer is checked afterwards.
    if (hitCount < 5 && ++hitCount == 5) StartRoutine(ChangeCollisionDetectionMode(), "ChangeCollisionDetectionMode");
    const SceneObject& other = Touched(contact);
    if (other.layer == Layers::Number(Part2D_CPI::carPartLayerName)) return;
    if (!contact.points.empty() && MyVelocity().Length() > 25 && Random::Shared().Value() <= 0.7f &&
        other.tag != DontDestroyCarTag)
        if (auto* particles = ParticleController::Instance())
            particles->PlayParticles(contact.points[0].position, ParticleController::Type::hitParticles, *Host());
    // Particles above still appear for a disabled car, but vibration and sound do not.
    if (!IsEnabled()) return;
    Vibration::PlayMediumVibe();
    if (Clock::Time() > nextHitSoundTime) SoundHit(contact.otherBody);
}

/// From the fifth hit on the car is slow enough for the cheaper way.
Routine Car2D::ChangeCollisionDetectionMode() {
    co_await Seconds(1);
    if (carRigid) carRigid->detection = Detection::Discrete;
}

void Car2D::SoundHit(const Body2D* other) {
    const double now = Clock::Time();
    // Half of the hits on bodies of mass 10 or more sound the horn. After a horn at second 10,
    // hits are heard again after 12 and the next horn after 13.
    if (other && other->mass >= 10 && now > nextHornSoundTime && Random::Shared().Value() <= 0.5f) {
        nextHornSoundTime = now + 3;
        nextHitSoundTime = now + 2;
        PlaySfx(Clip::carHitHorn);
    } else {
        nextHitSoundTime = now + 1;
        PlayHitSound({Clip::carHit1, Clip::carHit2, Clip::carHit3}, {0.85f, 1.15f});
    }
}

void Car2D::ShowSparkles(const Contact2D& contact) const {
    auto* particles = ParticleController::Instance();
    if (!particles || Touched(contact).layer == CarLayerValue()) return;
    // The count is for each contact point: at a speed of 20 with two points, six sparkles appear
    // at both.
    const int count = RoundToInt(MyVelocity().Length() * 0.3f);
    for (const Contact2D::Point& point : contact.points)
        particles->ShowParticle(point.position, ParticleController::Type::sparkles, count);
}

DESCRIBE(Car2D, Component) {
    FIELDS(frontwheel, backwheel, boostObject, exhoustParticles);
}
