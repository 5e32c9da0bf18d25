/*
 * Registers components that are mostly data for scenes; the one method here,
 * UIDimmerTarget::OnEnable, lines an element up with its target.
 */
#include "game/level/scenery/ABTestController.h"
#include "game/level/scenery/BoostController.h"
#include "game/level/scenery/HeroParameterBoost.h"
#include "game/level/scenery/UIDimmerTarget.h"

using namespace engine;

void UIDimmerTarget::OnEnable() {
    // Takes over the horizontal offset and keeps its own vertical one. A target that moves later
    // is followed only at the next enabling.
    if (!targetRectTransform) return;
    myRectTransform->SetAnchorOffset({targetRectTransform->AnchorOffset().x, myRectTransform->AnchorOffset().y});
}

DESCRIBE(UIDimmerTarget, Component) {
    FIELDS(targetRectTransform);
}
DESCRIBE(HeroParameterBoost, Component) {
    FIELDS(flyingForceYMul, maxUpYvelocityMul, flyingForceZMul);
}
DESCRIBE(ABTestController, Component) {
    FIELDS(abTestString, parameter1_dashboardEnabled, parameter2_automaticGameplay, parameter3_enableTurning,
           dashboardConbtroller, boostParentWhenDashboardIsDisabled);
}
DESCRIBE(BoostController, Component) {}
