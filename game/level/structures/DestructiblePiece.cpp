/*
 * Keeps what the controller needs to know of one piece: its original pose and layer, its bounds
 * and its body. Strikes are passed on to the controller, which decides on everything else.
 */
#include "game/level/structures/DestructiblePiece.h"

#include "engine/render/Renderer.h"
#include "game/level/structures/DestructionController.h"

using namespace engine;

// Must run while the piece still stands in its place, as RestorePose brings it back to exactly
// this.
void DestructiblePiece::CapturePose() {
    InitialLocalPosition = Host()->LocalPosition();
    InitialLocalRotation = Host()->LocalRotation();
    InitialLocalScale = Host()->LocalScale();
    InitialLayer = Host()->layer;
}

void DestructiblePiece::RestorePose() {
    Host()->SetLocalPose(InitialLocalPosition, InitialLocalRotation);
    Host()->SetLocalScale(InitialLocalScale);
    Host()->layer = InitialLayer;
}

void DestructiblePiece::Measure() {
    const auto* renderer = Get<Renderer>();
    const auto* shape = Get<Collider>();
    // What is seen goes before the shape; with neither, a tiny box at the position keeps distance
    // and overlap tests working.
    WorldBounds = renderer ? renderer->WorldBounds()
                  : shape  ? shape->WorldBounds()
                           : Bounds{Position(), Vector3::One * 0.005f};
}

/// The velocity is taken first: a kinematic body that is let loose before the next step would fly on.
void DestructiblePiece::Hold() {
    if (!Rb) return;
    Rb->SetVelocity({});
    Rb->SetSpin({});
    Rb->kinematic = true;
    Rb->useGravity = false;
}

void DestructiblePiece::OnContactEnter(const Contact& contact) {
    if (Controller) Controller->NotifyCollision(*this, contact);
}

void DestructiblePiece::OnTriggerEnter(Collider& other) {
    if (Controller) Controller->NotifyTrigger(*this, other);
}

// No fields are listed; the controller fills them when it collects and sets up the pieces.
DESCRIBE(DestructiblePiece, Component) {}
