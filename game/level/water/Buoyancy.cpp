/*
 * Lifts a body in one water volume at a time. OnTriggerStay adopts a WaterBody, and later calls
 * for the same host go to Lift, which refreshes the surface height and pushes up. Another volume
 * is taken only once IsAfloat says that the present one no longer holds the body.
 */
#include "game/level/water/Buoyancy.h"

#include "game/level/water/WaterBody.h"

using namespace engine;

void Buoyancy::OnStart() {
    rb = Get<Body>();
    coll = Get<Collider>();
}

void Buoyancy::SetDepthPower(float value) {
    // A value outside the range is ignored, not clamped.
    if (value >= 0 && value <= 1) depthPower = value;
}

bool Buoyancy::IsUnderWater() const {
    // yBound is the height from the last Lift and isn't updated between lifts.
    return isWaterBodySet && coll && yBound > coll->WorldBounds().High().y;
}

/// The edges don't count.
bool Buoyancy::IsWithin(const Collider& water) const {
    const Bounds bounds = water.WorldBounds();
    const Vector3 place = Position(), low = bounds.Low(), high = bounds.High();
    return place.x > low.x && place.x < high.x && place.z > low.z && place.z < high.z;
}

/// Still in the water that lifts it: others that overlap it don't count meanwhile.
bool Buoyancy::IsAfloat() const {
    const auto* volume = waterBody ? waterBody->Get<Collider>() : nullptr;
    return volume && volume->IsOn() && IsWithin(*volume) && volume->WorldBounds().Overlaps(coll->WorldBounds());
}

void Buoyancy::OnTriggerStay(Collider& other) {
    if (!IsEnabled() || !rb || !coll || other.Host()->tag != waterVolumeTag || !IsWithin(other)) return;
    if (waterBody && waterBody->Host() == other.Host()) return Lift();
    if (IsAfloat()) return;
    waterBody = other.Get<WaterBody>();
    if (waterBody) isWaterBodySet = true;
}

void Buoyancy::Lift() {
    yBound = waterBody->GetYBound();
    const float depth = yBound - (coll->WorldBounds().center.y + offsetY);
    // The mass factor gives light and heavy bodies the same acceleration. With force 8, power 1,
    // mass 10 and depth 0.5 this is 8 * 10 * 1.5 = 120 N; from 1 m down it stays at 160 N.
    if (depth > 0) rb->AddForce(Vector3::Up * (buoyantForce * rb->mass * (1 + Clamp01(depth * depthPower))));
}

DESCRIBE(Buoyancy, Component) {
    FIELDS(buoyantForce, depthPower, offsetY, waterVolumeTag);
}
