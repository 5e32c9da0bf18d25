/*
 * Describes the fields of the random ranges to the engine.
 */
#include "game/core/utils/RandomListVector3.h"

#include "engine/core/Describe.h"

DESCRIBE(RandomVector2) {
    FIELDS(minRange, maxRange);
}
DESCRIBE(RandomVector3) {
    FIELDS(minRange, maxRange);
}
DESCRIBE(RandomListVector3) {
    FIELDS(randoms);
}
