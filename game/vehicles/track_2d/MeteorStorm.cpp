/*
 * Prepares the bodies below as hanging meteors, releases them and puts them back. OnStart draws
 * one random factor per body and stores it with the starting pose; StartRain and Revert work from
 * that list, so a storm can be repeated.
 */
#include "game/vehicles/track_2d/MeteorStorm.h"

#include "engine/math/Random.h"

using namespace engine;

static float Between(Vector2 range, float share) {
    return Lerp(range.x, range.y, share);
}

float MeteorStorm::DirectionForceMultiplier(float factor) const {
    return Between(directionForceMultiplier, factor);
}

float MeteorStorm::RotationForceMultiplier(float factor) const {
    const float spin = Between(rotationForceMultiplier, factor);
    // The sign is drawn anew at each call, so a meteor may spin the other way in the next rain.
    return Random::Shared().Value() < 0.5f ? -spin : spin;
}

void MeteorStorm::OnStart() {
    for (Body2D* body : AllBelow<Body2D>()) {
        // One factor ties all traits together: with the default ranges, 0.5 gives size 3.5, mass
        // 200 and a speed multiplier of 37.5.
        const float factor = Random::Shared().Value();
        const float size = Between(meteorSizeValues, factor);
        SceneObject* meteor = body->Host();
        meteor->SetLocalScale({size, size, 0});
        body->mass = Between(meteorMassValues, factor);
        body->angularDrag = 0.01f;
        body->type = Body2D::Type::Kinematic;
        meteors.push_back({body, factor, meteor->LocalPosition().XY(), meteor->LocalRotation()});
    }
}

void MeteorStorm::StartRain() {
    for (const Meteor& meteor : meteors) {
        if (!meteor.body) continue;
        meteor.body->type = Body2D::Type::Dynamic;
        meteor.body->SetVelocity(addDirectionDir * DirectionForceMultiplier(meteor.factor));
        meteor.body->SetSpin(RotationForceMultiplier(meteor.factor));
    }
}

void MeteorStorm::Revert() {
    for (const Meteor& meteor : meteors) {
        if (!meteor.body) continue;
        // Size and mass are left alone, as StartRain does not change them.
        meteor.body->type = Body2D::Type::Kinematic;
        meteor.body->SetVelocity({});
        meteor.body->SetSpin(0);
        meteor.body->Host()->SetLocalPose(meteor.startPosition, meteor.startRotation);
    }
}

DESCRIBE(MeteorStorm, Component) {
    FIELDS(addDirectionDir, directionForceMultiplier, rotationForceMultiplier, meteorSizeValues, meteorMassValues);
    OPERATIONS(StartRain, Revert);
}
