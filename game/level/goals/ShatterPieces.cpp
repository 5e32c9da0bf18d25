#include "game/level/goals/ShatterPieces.h"

using namespace engine;

void ShatterPieces::Collect(const SceneObject& holder) {
    shatterRigids.clear();
    shatterMeshs.clear();
    for (const SceneObject* piece : holder.Children()) {
        shatterRigids.emplace_back(piece->Get<Body>());
        shatterMeshs.emplace_back(piece->Get<Collider>());
    }
}

void ShatterPieces::SetLoose(bool loose) const {
    for (Body* rigid : shatterRigids)
        if (rigid) rigid->kinematic = !loose;
    for (Collider* shape : shatterMeshs)
        if (shape) shape->isTrigger = !loose;
}
