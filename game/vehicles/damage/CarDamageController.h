#pragma once
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"
#include "engine/render/FigureRenderer.h"
#include "engine/scene/SceneEvent.h"

class CarPart;

/// The damage of a vehicle, on an object below it: hits dent the body, and wheels and parts come off. While it is
/// switched off the vehicle touches its surroundings softly and takes no damage.
class CarDamageController : public engine::Component {
public:
    template <class T>
    using Refs = std::vector<engine::Ref<T>>;

    /// Further dents of a mesh that go with the main one.
    struct ClassBlendID {
        std::vector<int> blendID;

        void SetBlend(engine::FigureRenderer& mesh, float value_0_100) const;
    };
    /// Raised when the first or second wheel of an axle comes off.
    struct AdditionalWheelEvents {
        engine::SceneEvent<> FrontFirstWheelEvent, FrontSecondWheelEvent, RearFirstWheelEvent, RearSecondWheelEvent;
    };

    /// Mesh, number of its dent and depth, 0 to 3 (1 = the full dent); of any vehicle.
    static inline engine::Static<engine::Event<engine::FigureRenderer*, int, float>> DamageChangedEvent;
    engine::Event<const std::string&> WheelDetachEvent;  ///< name of the simulated wheel
    AdditionalWheelEvents additionalWheelEvents;

    bool DEBUG = false;
    bool useCarCollisions = false;                     ///< looks after contacts between the vehicle's own shapes
    engine::Ref<engine::PhysicsMaterial> iceMaterial;  ///< of the vehicle until it takes damage

    // Dents, each described by the entries of one number; there are as many as meshes. Number 0 is the front, 2 the
    // rear.
    bool useBlendShapes = false;           ///< else hits only take wheels off
    float collisionForceFactor = 0.0075f;  ///< depth for each metre per second
    float blendValueMultiplier = 1;        ///< weight for each percent of a dent
    Refs<engine::FigureRenderer> blendedMesh;
    std::vector<int> blendedMeshID = std::vector<int>(3);  ///< number of the dent on its mesh
    bool useAdditionalBlendID = false;
    std::vector<ClassBlendID> blendedMeshAdditionalIDs = std::vector<ClassBlendID>(3);
    std::vector<engine::Vector3> blendDirection;  ///< of the hits that count, in the vehicle's axes
    std::vector<float> blendForceMultiplier;
    Refs<engine::SceneObject> collidersTrans;       ///< shapes that shrink with the dent
    std::vector<engine::Vector3> colliderMinScale;  ///< at the full dent
    float collisionBlendInterval = 0.33f;           ///< seconds; hits between are dropped

    // Wheels
    Refs<engine::Wheel> frontWheelColliders, rearWheelColliders;
    float frontWheelDetachFactor = 0, rearWheelDetachFactor = 0;  ///< depth from which they come off
    bool addForceToDetachedWheels = false;                        ///< they fly on with the vehicle

    bool checkHeadlights = true;  ///< still to be switched off by the first dent in front
    Refs<engine::SceneObject> headlights;

    /// Takes a hit by its velocity, in the world's axes.
    void AddCollisionVector(const engine::Vector3& vector);

    int WheelsCount() const { return int(frontWheelColliders.size() + rearWheelColliders.size()); }
    /// Front wheels first. True when it came off.
    bool DetachWheel(int index, float propability, bool addForce);
    void DetachAllFrontWheels() { DetachAllWheels(true, false); }
    void DetachAllRearWheels() { DetachAllWheels(false, true); }
    void DetachAllWheels() { DetachAllWheels(true, true); }
    void DetachAllWheels(bool front, bool rear);
    static void AddForceToWheel(engine::Body* wheel, const engine::Body* vehicle);
    /// Blows off all parts that can fall.
    void DetachAllParts(const engine::Vector3& position);

    void EnableColliders() { SetBodySolid(true); }
    void DisableColliders() { SetBodySolid(false); }
    void EnableCollislions() { SetTakesDamage(true); }
    void DisableCollislions() { SetTakesDamage(false); }
    void EnableCollisionForPart(engine::Collider* partCollider);

    void OnStart() override;

private:
    DESCRIBED;

    enum class Axle { Front, Rear };
    /// A shape whose surface is slippery until the vehicle takes damage.
    struct PhysicMaterialHelper {
        engine::Ref<engine::Collider> collider;
        engine::Ref<engine::PhysicsMaterial> physicMaterial;  ///< its own
        bool isEnabled = false;                               ///< has its own material

        void SetPhysicMaterialEnabled(bool on);
    };

    // Setting up
    void IgnoreOwnContacts(const engine::SceneObject& root);
    void CollectParts(const engine::SceneObject& root);
    void MakeSlippery();
    void CollectBodyColliders();

    // A hit
    void TakeHit(size_t slot, float depth);
    float Dent(size_t slot, float depth);
    void SwitchHeadlightsOff();
    void LoseWheels(Axle axle, float depth);

    const Refs<engine::Wheel>& WheelsOf(Axle axle) const {
        return axle == Axle::Front ? frontWheelColliders : rearWheelColliders;
    }
    void DetachRandomWheel(Axle axle);
    engine::Body* Detach(Axle axle, size_t index, bool addForce);
    void RaiseWheelEvent(Axle axle, size_t index) const;

    void SetBodySolid(bool solid) const;
    void SetTakesDamage(bool on);

    engine::Ref<engine::SceneObject> transParent;
    engine::Ref<engine::Body> vehicleRigid;
    std::vector<engine::Vector3> colliderMaxScale;  ///< without dents
    Refs<engine::Collider> allColliders;            ///< of the vehicle, when its own contacts are looked after
    Refs<engine::Collider> bodyColliders;           ///< those that shrink
    Refs<CarPart> carParts;
    std::vector<PhysicMaterialHelper> physicMaterials;
    std::vector<float> depths;               ///< of the dents
    double allowNextCollisionBlendTime = 0;  ///< game time
};
