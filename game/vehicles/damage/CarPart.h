#pragma once
#include <vector>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/render/FigureRenderer.h"
#include "engine/scene/SceneEvent.h"

class CarDamageController;

/// A part that falls off a vehicle once it was touched often enough or the dent that it hangs on is deep enough.
class CarPart : public engine::Component {
public:
    enum class CarPartEnum : int32_t { CUSTOM, MASK, DOOR_FRONT, DOOR_REAR, TRUNK };

    CarPartEnum partType = CarPartEnum::CUSTOM;
    int minCollisionCounter = 0, maxCollisionCounter = -1;   ///< touches it survives; below 0: 3 more than the least
    engine::Ref<engine::FigureRenderer> dependentBlendMesh;  ///< whose dents count; none: no dents do
    int dependentBlendMeshID = 0;                            ///< number of the dent there; -1 = any of any mesh
    float fallOffTrigger = 0.5f;                             ///< depth of the dent, 1 = full
    bool disableOnFallOff = false;                           ///< is gone in place of falling
    std::vector<engine::Ref<CarPart>> dependentCarParts;     ///< fall with it
    std::vector<engine::Ref<CarPart>> enableCarPartsColliderOnFallOff;  ///< covered by it: can't be touched before
    std::vector<engine::Ref<engine::Component>> disableScriptOnFallOff;
    engine::SceneEvent<> FallOffEvent;
    engine::Ref<engine::Body> carRigid;  ///< whose motion it takes over; none: the rider's or the vehicle's

    engine::Ref<engine::Body> rigid;

    engine::Body* Rigid() const { return rigid; }
    engine::Collider* MyCollider() const { return meshCollider; }
    /// It falls, if it hasn't yet.
    void EnableRigid();
    /// False when its object isn't active.
    bool EnableRigidIfCan();
    /// The part falls; null when it can't.
    engine::Body* EnableAndGetRigid();
    void SetCarPartState(bool on);

    void OnCreate() override;
    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    engine::Body* FindCarRigid() const;
    const engine::Body* MovingBody() const;
    bool IsAttached() const { return meshCollider && meshCollider->isTrigger; }
    bool CanBreak() const { return IsEnabled() && rigid && rigid->kinematic; }
    bool IsTouchedBy(const engine::Collider& other) const;
    void DamageChanged(engine::FigureRenderer* mesh, int blendID, float depth);
    void BreakOff();

    engine::Ref<engine::Collider> meshCollider;  ///< a trigger while the part is attached
    engine::Ref<CarDamageController> myCdc;
    int collisionCounter = 0;  ///< touches left
};
