/*
 * Describes the tattoo types and their fields to the engine.
 */
#include "game/characters/doctor/TattooMiniGame.h"

DESCRIBE(MiniGameTattoo, MiniGameBase) {
    FIELDS(mask);
}
DESCRIBE(TattooMiniGame, MiniGameBase) {}
DESCRIBE(MiniGameTarget, engine::Component) {
    FIELDS(spriteMasks, done, progress);
}
