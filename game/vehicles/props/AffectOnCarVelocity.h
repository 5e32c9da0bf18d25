#pragma once
#include "engine/physics/Body.h"

class MoveObject;

/// A bumper that pushes the vehicle once, or holds its sideways speed while they touch.
class AffectOnCarVelocity : public engine::Component {
public:
    bool addVelocity = false;
    engine::Vector3 velocityToAdd;  ///< metres per second
    float velocityToAddMultiplier = 1;
    bool velocityAdded = false;
    bool setVelocityX = false;
    float velocityXToSet = 0;                  ///< metres per second
    engine::Ref<MoveObject> moveObjectToStop;  ///< comes to rest after the push; optional

    void OnContactEnter(const engine::Contact& contact) override;
    void OnContactStay(const engine::Contact& contact) override;

private:
    void HoldVelocityX(engine::Body& vehicle) const;
};
