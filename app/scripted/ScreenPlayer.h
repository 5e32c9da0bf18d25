#pragma once

/// Opens, uses and closes the screens around the game, as a player who has been here for some runs, and reads the
/// wallet after each of them. False when one doesn't open, doesn't close or pays something else than it promised.
bool PlayScreens();
