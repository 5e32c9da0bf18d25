/*
 * Waits for a hard contact or, with a fuse, for something fast nearby, then blows up once after a
 * short delay. The blast loosens wood, breaks cars, throws dynamic bodies and sets off other kegs,
 * in that order, and then switches its own object off.
 */
#include "game/vehicles/slingshot/PowderKeg2D.h"

#include "engine/physics2d/Contact2D.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/vehicles/slingshot/SceneCar2D.h"
#include "game/vehicles/slingshot/WoodenContsruction2D.h"

using namespace engine;

void PowderKeg2D::OnContactEnter2D(const Contact2D& contact) {
    if (contact.relativeVelocity.Length() > triggerVelocity) Explode();
}

bool PowderKeg2D::IsLitBy(const Component* car) const {
    const auto* body = car ? car->Get<Body2D>() : nullptr;
    return body && body->type == Body2D::Type::Dynamic && Distance(body->Position(), Position().XY()) < fuse &&
           body->Velocity().Length() > triggerVelocity;
}

void PowderKeg2D::OnUpdate() {
    if (fuse <= 0 || hasExploded) return;
    const auto* slingshot = SlingshotController::Instance();
    const CarSlingshotController* shot = slingshot ? slingshot->currentCarOnSlingshot.Get() : nullptr;
    bool isLit = shot && shot->IsFlying() && IsLitBy(shot);
    // Unbroken cars don't light the fuse, however fast they drive past.
    for (const SceneCar2D* car : FindAll<SceneCar2D>()) isLit = isLit || (car->IsDestroyed() && IsLitBy(car));
    if (isLit) Explode();
}

void PowderKeg2D::Explode() {
    // Two kegs in reach of each other would otherwise set each other off without end.
    if (!std::exchange(hasExploded, true)) StartRoutine(BlowUp());
}

/// 1 at its place, 0 from the radius on.
float PowderKeg2D::ShareAt(const SceneObject& object) const {
    // With a radius of 9, an object 3 metres away gets 1 - 3/9, about 0.67.
    return Clamp01(1 - Distance(object.Position().XY(), Position().XY()) / radius);
}

/// In a row of kegs one sets off the next.
Routine PowderKeg2D::BlowUp() {
    co_await Seconds(0.08);
    if (burst) {
        // The burst must leave the keg first, or it would vanish with it at the end.
        burst->SetParent(nullptr);
        burst->SetActive(true);
    }
    // Pieces must be loosened before the bodies are thrown, since fixed ones are passed over
    // there.
    for (WoodenContsruction2D* piece : FindAll<WoodenContsruction2D>())
        if (ShareAt(*piece->Host()) > 0) piece->EnableRigid();
    for (SceneCar2D* car : FindAll<SceneCar2D>())
        if (ShareAt(*car->Host()) > 0 && !car->IsDestroyed()) car->Break(throwSpeed);
    for (Body2D* body : FindAll<Body2D>())
        if (ShareAt(*body->Host()) > 0 && body->type == Body2D::Type::Dynamic) ThrowAway(*body);
    // This finds the keg itself too, which the flag in Explode turns away.
    for (PowderKeg2D* keg : FindAll<PowderKeg2D>())
        if (ShareAt(*keg->Host()) > 0) keg->Explode();
    Host()->SetActive(false);
}

/// Upwards rather than into the ground.
void PowderKeg2D::ThrowAway(Body2D& body) const {
    const Vector2 away = Normalized(body.Position() - Position().XY() + Vector2(0, 2));
    // The root keeps the throw strong further out: a share of 0.25 still gives half of throwSpeed.
    body.SetVelocity(body.Velocity() + away * (throwSpeed * std::sqrt(ShareAt(*body.Host()))));
}

DESCRIBE(PowderKeg2D, Component) {
    FIELDS(triggerVelocity, radius, throwSpeed, fuse, burst);
    OPERATIONS(Explode);
}
