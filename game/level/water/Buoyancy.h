#pragma once
#include <string>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class WaterBody;

/// Lets a body float in volumes of water.
class Buoyancy : public engine::Component {
public:
    float buoyantForce = 8;  ///< newtons for each kg
    float depthPower = 1;    ///< more lift for each metre of depth, up to twice as much
    float offsetY = 0;       ///< raises the point that floats, metres
    std::string waterVolumeTag = "Water";

    /// Only 0..1 is taken.
    void SetDepthPower(float value);
    float GetDepthPower() const { return depthPower; }
    bool IsUnderWater() const;
    bool IsFloating() const { return isWaterBodySet && !IsUnderWater(); }

    void OnStart() override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    bool IsWithin(const engine::Collider& water) const;
    bool IsAfloat() const;
    void Lift();

    engine::Ref<engine::Body> rb;
    engine::Ref<engine::Collider> coll;
    engine::Ref<WaterBody> waterBody;  ///< the one that lifts
    float yBound = 0;                  ///< height of its surface
    bool isWaterBodySet = false;       ///< some water was found
};
