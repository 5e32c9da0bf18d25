/*
 * Lists the bone types for the engine's ENUM macro, in their declared order.
 */
#include "game/characters/ragdoll/BoneTypes.h"

#include "engine/core/Enums.h"

ENUM(BoneTypes, None, Skull, Spine, Ribs, LeftHumerus, RightHumerus, LeftForearm, RightForearm, LeftFemur, RightFemur,
     LeftTibia, RightTibia);
