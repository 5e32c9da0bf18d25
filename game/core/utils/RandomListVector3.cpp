#include "game/core/utils/RandomListVector3.h"

#include "engine/core/Describe.h"

DESCRIBE(RandomVector3) { FIELDS(minRange, maxRange); }
DESCRIBE(RandomListVector3) { FIELDS(randoms); }
