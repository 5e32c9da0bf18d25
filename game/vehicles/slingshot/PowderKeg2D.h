#pragma once
#include "engine/physics2d/Body2D.h"

/// Blows up at a hard blow: it breaks the cars and constructions around it and throws everything away.
class PowderKeg2D : public engine::Component {
public:
    float triggerVelocity = 5;  ///< metres per second that the blow must exceed
    float radius = 9;           ///< metres
    float throwSpeed = 20;      ///< metres per second at its place, none at the radius
    float fuse = 0;  ///< metres to its side in which a wreck or a shot, as fast as that, sets it off without a touch
    engine::Ref<engine::SceneObject> burst;  ///< stays behind, on from then on; may be absent

    void Explode();

    void OnUpdate() override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;

private:
    engine::Routine BlowUp();
    void ThrowAway(engine::Body2D& body) const;
    bool IsLitBy(const engine::Component* car) const;
    float ShareAt(const engine::SceneObject& object) const;

    bool hasExploded = false;
};
