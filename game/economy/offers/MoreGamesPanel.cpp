/*
 * Describes the panel with its two empty operations, Show and Hide.
 */
#include "game/economy/offers/MoreGamesPanel.h"

using namespace engine;

DESCRIBE(MoreGamesPanel, Component) {
    OPERATIONS(Show, Hide);
}
