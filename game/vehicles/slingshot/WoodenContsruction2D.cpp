/*
 * Turns a fixed piece into a dynamic body when a contact is fast enough. Cars and other wood have
 * separate thresholds, and a piece that is loosened can loosen its neighbours in turn.
 */
#include "game/vehicles/slingshot/WoodenContsruction2D.h"

#include "engine/physics2d/Contact2D.h"
#include "engine/text/Format.h"
#include "game/vehicles/slingshot/CarSlingshotController.h"

using namespace engine;

void WoodenContsruction2D::EnableRigid() {
    Get<Body2D>()->type = Body2D::Type::Dynamic;
}

/// A fixed piece has stopped by now what hit it: the speed before counts as well.
static float HitSpeed(const Contact2D& contact, Vector2 velocity) {
    // A car that reads 0 now but met the piece at 8 metres per second counts as 8.
    return std::max(velocity.Length(), contact.relativeVelocity.Length());
}

void WoodenContsruction2D::OnContactEnter2D(const Contact2D& contact) {
    if (debug)
        Log::Error("collider = " + contact.other->ObjectName() + ", otherCollider = " + contact.own->ObjectName());
    // The collider may sit on a part below the car, so the car is looked for upwards.
    if (const auto* car = contact.other->Above<CarSlingshotController>()) {
        const float speed = HitSpeed(contact, car->MyVelocity());
        if (debug) Log::Error("csc.carRigid.velocity.magnitude = " + ToText(speed));
        if (speed > carVelocityTrigger) EnableRigid();
    } else if (contact.other->Get<WoodenContsruction2D>()) {
        const auto* wood = contact.other->Get<Body2D>();
        // Wood that is still fixed never loosens its neighbour, or pieces that merely touch could
        // bring each other down.
        if (wood->type == Body2D::Type::Dynamic && HitSpeed(contact, wood->Velocity()) > woodVelocityTrigger)
            EnableRigid();
    }
}

DESCRIBE(WoodenContsruction2D, Component) {
    FIELDS(debug, carVelocityTrigger, woodVelocityTrigger);
    OPERATIONS(EnableRigid);
}
