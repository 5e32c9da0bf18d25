#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

class RailcarController;
namespace engine {
class Body;
}

/// A unit that breaks apart when it is struck: its pieces fly on by themselves.
class TrainKinematicRigid : public engine::Component {
public:
    bool activeOnlyInGameplay = false;              ///< only once a run was started in this scene
    engine::Ref<engine::SceneObject> customParent;  ///< kept for scenes
    bool addForwardVelocity = true;
    float forwardVelocityFactor = 15;                   ///< metres per second at full throttle
    bool addAffectOnKinematicRigidOnCollision = false;  ///< pieces break other units in turn
    int addAffectOnKinematicProbability = 100;          ///< percent
    std::vector<engine::Ref<engine::Body>> rigids;      ///< the pieces
    std::vector<engine::Ref<engine::Collider>> colls;
    engine::SceneEvent<> TriggerEnterEvent;
    bool useProbabilityEnableRigid = false;
    float probabilityEnableRigid = 1;  ///< 0..1
    bool disableOnBecameInvisible = false;
    bool checkPosYAfterEnabled = false;  ///< hides the unit once it has fallen below `fallThreshold`
    float fallThreshold = -3000;         ///< metres
    float checkInterval = 2;             ///< seconds

    engine::Ref<RailcarController> myRailcar;
    bool checkingFall = false;

    void EnableRigid(const engine::Vector3& position);

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;

private:
    void Touched(engine::SceneObject& other);
    void LeaveVehicle();
    void LetPiecesBreakOthers();
    void ReleasePieces();
    void HideWhenOutOfSight();
    engine::Routine CheckFall();
};
