/*
 * Makes the two target references of a placement aid known by name.
 */
#include "game/level/culling/LookAtTargetEditorOnly.h"

DESCRIBE(LookAtTargetEditorOnly, engine::Component) {
    FIELDS(targetLookAt, targetPos);
}
