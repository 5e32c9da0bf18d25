/*
 * Hands the operation of one gate out of a row to the handler given to `Init`. The walls found
 * below the row report to `DoMath`, which picks the gate, calls the handler and switches the row's
 * object off.
 */
#include "game/level/math_gates/MathWallRow.h"

using namespace engine;

using MathActionParams = MathMultiplierController::MathActionParams;

void MathWallRow::Init(MathActionMethod method) {
    if (isInited) return;
    isInited = true;
    mathActionMethod = std::move(method);
    for (MathWall* wall : AllBelow<MathWall>()) {
        wall->Init({this, &MathWallRow::DoMath});
        walls.push_back(wall);
    }
}

void MathWallRow::DoMath(const MathActionParams& action, SceneObject* vehicle) {
    if (isTriggered) return;
    isTriggered = true;
    // The gate that reports may not be the closest one. Its own action is passed on just when the
    // list is empty.
    const auto nearest = std::ranges::min_element(
        walls, {}, [&](const MathWall* wall) { return Distance(wall->Pos(), vehicle->Position()); });
    mathActionMethod(nearest == walls.end() ? action : (*nearest)->mathActionParams);
    Host()->SetActive(false);
}

DESCRIBE(MathWallRow, Component) {}
