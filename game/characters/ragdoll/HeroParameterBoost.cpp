/*
 * Describes the component's three multipliers as fields; it has no behaviour here.
 */
#include "game/characters/ragdoll/HeroParameterBoost.h"

using namespace engine;

DESCRIBE(HeroParameterBoost, Component) {
    FIELDS(flyingForceYMul, maxUpYvelocityMul, flyingForceZMul);
}
