#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class RearWheelDrive;

/// A runway: takes over the vehicle that reaches it and lets it glide out within a second.
class LandingTrigger : public engine::Component {
public:
    float rotationLerpSpeed = 3;
    float planeMinHeightFactor = -3.5f;  ///< lowest place of the vehicle above the runway, metres
    bool enableDebug = false;
    bool landingInProgress = false;

    void DoLanding(RearWheelDrive* vehicle);

    void OnTriggerEnter(engine::Collider& other) override;

private:
    engine::Routine Land(engine::Ref<RearWheelDrive> vehicle);
    void Glide(engine::Body& body, engine::Vector3& speed, float velocityFactor) const;
    void TurnToRunway(engine::Body& body) const;
    template <class... Args>
    void Debug(const char* pattern, const Args&... args) const;
};
