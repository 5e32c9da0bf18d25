/*
 * Lines up the positioners below this object at even gaps, each with a sideways shift and a turn
 * from curves or chance. UpdateGroup works everything out anew at each call.
 */
#include "game/racing/track_race/GameplayAnimPositionerGroup.h"

#include "engine/math/Random.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/GameplayAnimPositioner.h"

using namespace engine;

void GameplayAnimPositionerGroup::UpdateGroup() {
    // The group goes first: moved afterwards, it would carry its positioners along.
    if (const auto* race = GameplayAnimController::Instance())
        race->SetAnimationPositionAndRotation(Host(), startPosition / 100);
    const auto positioners = AllBelow<GameplayAnimPositioner>();
    for (size_t i = 0; i < positioners.size(); ++i) {
        // From 10 with a gap of 5 the third stands at 20.
        const float onRoad = startPosition + positionGap * float(i);
        // The third of five gets 2 / 4 = 0.5; a single one gets 0 and avoids dividing by zero.
        const float inRow = positioners.size() > 1 ? float(i) / float(positioners.size() - 1) : 0;
        const float x = usePosCurve ? posX.Evaluate(usePosCurveAsGlobal ? onRoad : inRow) * posCurveMultiplier : 0;
        float turn = useRotCurve ? rotY.Evaluate(useRotCurveAsGlobal ? onRoad : inRow) * rotCurveMultiplier : 0;
        // Replaces the curve's turn and its multiplier; rotCurveAdd still applies.
        if (useRotRandom) turn = Random::Shared().Range(minRotY, maxRotY);
        positioners[i]->UpdateTransform(onRoad, x + posCurveAdd, turn + rotCurveAdd);
    }
}

DESCRIBE(GameplayAnimPositionerGroup, Component) {
    FIELDS(startPosition, positionGap, usePosCurve, usePosCurveAsGlobal, posCurveMultiplier, posCurveAdd, posX);
    FIELDS(useRotCurve, useRotCurveAsGlobal, rotCurveMultiplier, rotCurveAdd, rotY, useRotRandom, minRotY, maxRotY,
           message);
    OPERATIONS(UpdateGroup);
}
