#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"
#include "game/level/Refs.h"

/// A wall of loose bodies that stand until something marked with AffectOnKinematicRigids comes.
class WallController : public engine::Component {
public:
    bool executeInAwake = false;                                      ///< set up at creation, not at the start
    engine::Ref<engine::SceneObject> noShutterParent, shutterParent;  ///< the whole wall and the one of bodies, or none
    bool firstHit = true;                                             ///< the whole wall still stands in for the bodies
    bool addVehicleVelocity = false;                                  ///< the bodies fly on with the vehicle
    engine::Vector2 velocityFactorMinMax{0.8f, 1.2f}, velocityAngularFactorMinMax{0.15f, 0.3f};
    engine::SceneEvent<> OnTriggerEnterEvent;

    Refs<engine::Body> wallRigids;
    bool wasTriggered = false;

    void Init();

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    void ShowBodies(bool on);
    void LetLoose(engine::Body& body) const;

    engine::Ref<engine::Collider> coll;
};
