/*
 * Lets an object follow a target sideways at its own fixed height, while scale and alpha change
 * with the target's height above it. OnStart measures the starting distance, and OnUpdate uses it
 * as the unit that divides the lower range from the upper one.
 */
#include "game/core/ui/AnimatedShadow.h"

#include "engine/ui/UiGroup.h"

using namespace engine;

void AnimatedShadow::OnStart() {
    if (!targetTrans) return Destroy(this);
    defaultPosition = Host()->LocalPosition();
    defaultScale = Host()->LocalScale();
    canvasGroup = Host()->GetOrAdd<UiGroup>();
    // The group is here for its alpha only: it takes and blocks no input, and fading of its
    // parents still applies.
    canvasGroup->interactable = canvasGroup->blocksInput = canvasGroup->ignoreParents = false;
    const Vector3 target = targetTrans->LocalPosition();
    maxDist = std::fabs(target.y - defaultPosition.y);
    shift = defaultPosition.x - target.x;
}

void AnimatedShadow::OnUpdate() {
    if (!targetTrans) return;
    const Vector3 target = targetTrans->LocalPosition();
    Host()->SetLocalPosition({target.x + shift, defaultPosition.y, defaultPosition.z});
    // With this object at height 0 and the target starting at 4, a target at 2 gives 0.5, halfway
    // between bottomScaleFactor and 1. At 6 it gives 1.5, halfway from 1 to upperScaleFactor.
    const float factor = (target.y - defaultPosition.y) / maxDist;
    const bool isBelowStart = factor <= 1;
    Host()->SetLocalScale(defaultScale *
                          (isBelowStart ? Lerp(bottomScaleFactor, 1, factor) : Lerp(1, upperScaleFactor, factor - 1)));
    canvasGroup->alpha = isBelowStart ? bottomAlphaCurve.Evaluate(factor) : upperAlphaCurve.Evaluate(factor - 1);
}

DESCRIBE(AnimatedShadow, Component) {
    FIELDS(targetTrans, bottomScaleFactor, upperScaleFactor, bottomAlphaCurve, upperAlphaCurve);
}
