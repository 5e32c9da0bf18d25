#pragma once

namespace engine {

/// The sound device. It follows what the sources say is playing; without a device nothing here does anything.
class Voices {
public:
    static bool Open();
    /// Starts, moves and ends voices for the most important audible sounds.
    static void Follow();
    /// Silence while the player is away.
    static void Hold(bool isHeld);
};

}  // namespace engine
