/*
 * Knocks parts off the car by counted hits. While attached, a part's shape is a trigger:
 * OnTriggerEnter2D counts hits on foreign objects once the car has jumped, and EnableRigid then
 * turns the part into a solid, dynamic body of its own, throws it with the car's motion and takes
 * partConnected along. Parts in partToEnabled start with their shapes off and get them back after
 * the one above has gone.
 */
#include "game/vehicles/car_2d/Part2D_CPI.h"

#include "engine/math/Random.h"
#include "game/vehicles/car_2d/CarController.h"

using namespace engine;

void Part2D_CPI::OnCreate() {
    SetUp();
}

/// The part above may ask for it before the own creation.
void Part2D_CPI::SetUp() {
    if (std::exchange(awaked, true)) return;
    itsFirstCollision = true;
    detachCount = Random::Shared().Inclusive(detachMinMaxRandom[0], detachMinMaxRandom[1]);
    polyColl2D = Get<PolygonCollider2D>();
    rigid2D = Get<Body2D>();
    myCar = Above<Car2D>();
}

void Part2D_CPI::OnStart() {
    for (const auto& part : partToEnabled) {
        if (!part) continue;
        // DisableCollider needs the shape that SetUp looks up, and that part's own OnCreate may
        // still be to come.
        part->SetUp();
        part->DisableCollider();
    }
}

void Part2D_CPI::SetVelocity(Vector2 velocity) const {
    if (rigid2D && rigid2D->type == Body2D::Type::Dynamic) rigid2D->SetVelocity(velocity);
}

void Part2D_CPI::AddForce(Vector2 force, ForceMode forceMode) const {
    if (IsEnabled() && rigid2D && rigid2D->type == Body2D::Type::Dynamic) rigid2D->AddForce(force, forceMode);
}

bool Part2D_CPI::CanDetach() const {
    return IsEnabled() && polyColl2D && polyColl2D->IsEnabled() && polyColl2D->isTrigger;
}

void Part2D_CPI::EnableCollider(float delay) {
    if (IsDetached()) return;
    // Several parts may uncover the same one; the mark keeps EnableRigid from starting a second
    // wait.
    waitingForEnable = true;
    StartRoutine(SwitchColliderOn(delay));
}

Routine Part2D_CPI::SwitchColliderOn(float delay) {
    co_await RealSeconds(delay);
    if (polyColl2D) polyColl2D->SetEnabled(true);
}

void Part2D_CPI::DisableCollider() const {
    if (polyColl2D) polyColl2D->SetEnabled(false);
}

// Hits

/// The jumping car's parts hold until its boost is over.
bool Part2D_CPI::HasCarJumped() const {
    const auto* jumping = dynamic_cast<const CarController*>(myCar.Get());
    return jumping ? jumping->afterJumpDelay : myCar && myCar->afterJump;
}

void Part2D_CPI::OnTriggerEnter2D(Collider2D& other) {
    if (IsDetached() || other.isTrigger || !HasCarJumped()) return;
    const SceneObject& object = *other.Host();
    if (object.layer == Layers::Number(carLayerName) || object.layer == Layers::Number(carPartLayerName) ||
        object.tag == Car2D::DontDestroyCarTag || Clock::Time() < nextDetachTime)
        return;
    // With itsFirstCollision set, the count becomes 0, then -1, and the part goes at once.
    // Otherwise a count of 3 takes three hits, at least a second of game time apart.
    if (std::exchange(itsFirstCollision.Value(), false)) detachCount = 0;
    --detachCount;
    nextDetachTime = Clock::Time() + 1;
    if (detachCount <= 0) EnableRigid(false, false);
}

void Part2D_CPI::EnableRigid(bool addForce, bool inverseForceX) {
    if (IsDetached()) return;
    SetEnabled(false);
    Host()->SetParent(nullptr);
    if (polyColl2D) {
        polyColl2D->isTrigger = false;
        polyColl2D->SetEnabled(true);  // one that still lay under another would fall through the ground
    }
    if (rigid2D) {
        rigid2D->type = Body2D::Type::Dynamic;
        ThrowOff(addForce, inverseForceX);
    }
    // This shape stopped being a trigger above, so two parts that name each other don't call back
    // and forth without end.
    for (const auto& part : partConnected)
        if (part && part->polyColl2D && part->polyColl2D->isTrigger) part->EnableRigid(addForce, inverseForceX);
    for (const auto& part : partToEnabled)
        if (part && !part->waitingForEnable) part->EnableCollider(1.5f);
}

void Part2D_CPI::ThrowOff(bool addForce, bool inverseForceX) const {
    Random& random = Random::Shared();
    const Body2D* body = myCar ? myCar->carRigid.Get() : nullptr;
    Vector2 velocity = body ? body->Velocity() : Vector2();
    float spin = body ? body->Spin() : 0;
    if (addForce) {
        // Turned 5 to 25 degrees counter-clockwise, a forward flight is tipped upward.
        velocity = (Quaternion::Euler(0, 0, random.Range(5.0f, 25.0f)) * Vector3(velocity)).XY();
        spin *= random.Range(1.0f, 1.5f);
        velocity *= random.Range(0.8f, 1.2f);
    } else {
        velocity *= random.Range(0.8f, 1.0f);
        spin *= random.Range(0.8f, 1.0f);
    }
    if (inverseForceX) {
        // Bounces it back: 18 m/s forward becomes 9 backward, and a spin of 90 becomes 270.
        velocity.x *= -0.5f;
        spin *= 3;
    }
    rigid2D->SetVelocity(velocity);
    rigid2D->SetSpin(spin);
}

DESCRIBE(Part2D_CPI, Component) {
    FIELDS(detachMinMaxRandom, partConnected, partToEnabled);
}
