#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneEvent.h"

class RearWheelDrive;

/// Cargo: bodies frozen on a vehicle until it takes off or tips its nose up, when they fly on with its motion.
class EnableAllColliders : public engine::Component {
public:
    using Colliders = std::vector<engine::Ref<engine::Collider>>;

    bool ignoreHitWithCar = false;
    bool canCheckVehicleRotation = true;
    engine::Vector2 minMaxCheckVehicleRotation{270, 358};  ///< pitch that releases the cargo, degrees
    engine::Vector2 addVelocityMinMaxRandom{0.8f, 1.2f};   ///< share of the vehicle's velocity
    engine::Vector2 addRotateMinMaxRandom{0.9f, 1.1f};     ///< share of the vehicle's spin
    float invokeTimeToAddCustomKinematics = 1.5f;  ///< seconds after the jump until groups break up; below 0 never
    float addForceOnJumpToCustomKinematics = 575;  ///< upward push on the groups at the jump, m/s²
    std::vector<engine::Ref<engine::SceneObject>> parentWithCustomKinematicsAfterJump;  ///< groups that break up
    engine::SceneEvent<> EnableRigidsEvent;

    // Cargo of all vehicles, which keeps touching the vehicle that it lies on.
    static bool IsContainsCollider(const engine::Collider* collider);
    static bool IsContainsCollider(const Colliders& colliders);
    static void AddColliders(const Colliders& added);
    static void ClearColliders() { colliders.clear(); }

    void EnableRigids();
    void InvokedJump();
    void OnParametersSetEvent() { checkVehicleRotation = true; }
    void OnCarJumpEvent();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    struct Piece {
        engine::Ref<engine::Body> body;
        engine::Ref<engine::Collider> collider;
        float velocityShare, spinShare;
    };
    struct Group {
        engine::Ref<engine::Body> body;
        std::vector<engine::Ref<engine::SceneObject>> children;
    };
    void CollectPieces();
    void CollectGroups();
    static void BreakUp(const Group& group);

    static inline engine::Static<Colliders> colliders;

    engine::Ref<RearWheelDrive> vehicleScript;
    std::vector<Piece> pieces;
    std::vector<Group> groups;
    bool isRigidEnabled = false;
    bool checkVehicleRotation = false;
};
