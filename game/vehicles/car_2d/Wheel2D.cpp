/*
 * Copies position but no rotation on each update, and switches itself off when either object is
 * unset.
 */
#include "game/vehicles/car_2d/Wheel2D.h"

using namespace engine;

void Wheel2D::OnEnable() {
    if (!wheelColliderTrans || !staticSpriteTrans) SetEnabled(false);
}

void Wheel2D::OnUpdate() {
    staticSpriteTrans->SetPosition(wheelColliderTrans->Position());
}

DESCRIBE(Wheel2D, Component) {
    FIELDS(wheelColliderTrans, staticSpriteTrans);
}
