#pragma once
#include "game/core/utils/Extensions.h"
#include "game/racing/rider/RivalRider.h"

/// The rider of an opponent. Knocking it off may give points.
class OpponentAnimController : public RivalRider {
public:
    bool itsBackwards = false;                      ///< rides against the race
    Refs<engine::SceneObject> objectsForBackwards;  ///< only then
    RandomListVector3 addLocalTorqueRand;           ///< radians per second on top of the vehicle's spin
    Extensions::IntPair pointsToAdd{};              ///< from the first to below the second; none when one of them is 0

protected:
    void InitGameplayAnim() override;
    bool CanTriggerCollider(engine::Collider& shape) override;
    void DoTrigger(engine::Collider& shape) override;
    engine::Vector3 ExtraVelocity() const override;
    engine::Vector3 ExtraSpin() const override { return addLocalTorqueRand.Random(); }

private:
    DESCRIBED;
    bool GivesPoints() const { return pointsToAdd[0] != 0 && pointsToAdd[1] != 0; }
    void AnimStartListener(BaseAnimController*) { PlaySlideParticles(); }
    void AddPoints(const engine::SceneObject& hitObject) const;
};
