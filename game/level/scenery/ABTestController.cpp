/*
 * Lists the six fields by which a scene configures the component; nothing here acts on them.
 */
#include "game/level/scenery/ABTestController.h"

using namespace engine;

DESCRIBE(ABTestController, Component) {
    FIELDS(abTestString, parameter1_dashboardEnabled, parameter2_automaticGameplay, parameter3_enableTurning,
           dashboardConbtroller, boostParentWhenDashboardIsDisabled);
}
