/*
 * Shows one operation on a gate and passes it to the handler when something on the car layer
 * drives in. Init supplies the handler and finds the parts to draw on, SetWall fills them, and the
 * trigger uses both.
 */
#include "game/level/math_gates/MathWall.h"

#include "engine/physics/Collider.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/Text3D.h"
#include "game/level/PlayerTests.h"

using namespace engine;

void MathWall::Init(MathActionMethod method) {
    // A second call keeps the first handler.
    if (isInited) return;
    isInited = true;
    mathActionMethod = std::move(method);
    if (!wallIndicator) wallIndicator = Below<Text3D>();
    if (!rend) rend = Below<MeshRenderer>();
}

void MathWall::SetWall(const MathMultiplierController::MathActionParams& action, Material* material) {
    // The operation is stored together with its display, so the gate does what it shows.
    mathActionParams = action;
    if (wallIndicator) wallIndicator->text = action.mathActionSign + std::to_string(action.mathValue);
    if (rend) rend->SetMaterial(material);
}

void MathWall::OnTriggerEnter(Collider& other) {
    // A vehicle with several colliders thus counts once.
    if (isTriggered) return;
    isTriggered = true;
    if (IsOnCarLayer(other)) mathActionMethod(mathActionParams, other.Host());
}

DESCRIBE(MathWall, Component) {
    FIELDS(wallIndicator, rend);
}
