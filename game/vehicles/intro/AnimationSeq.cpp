/*
 * Lists the fields of one sequence step for the engine.
 */
#include "game/vehicles/intro/AnimationSeq.h"

using namespace engine;

DESCRIBE(AnimationSeq) {
    FIELDS(delayBefore, animationName, delayAfter);
}
