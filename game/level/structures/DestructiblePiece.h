#pragma once
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

class DestructionController;

/// One piece of a destructible structure: it tells its controller what strikes it.
class DestructiblePiece : public engine::Component {
public:
    engine::Ref<DestructionController> Controller;
    int Index = -1;  ///< in the controller's table
    engine::Ref<engine::Body> Rb;
    engine::Ref<engine::Collider> Col;  ///< the shape in use

    // As it stood in the whole structure
    engine::Vector3 InitialLocalPosition, InitialLocalScale{1, 1, 1};
    engine::Quaternion InitialLocalRotation;
    int InitialLayer = 0;

    engine::Bounds WorldBounds;  ///< when last measured

    void CapturePose();
    void RestorePose();
    void Measure();
    /// Stands still where it is.
    void Hold();

    void OnContactEnter(const engine::Contact& contact) override;
    void OnTriggerEnter(engine::Collider& other) override;
};
