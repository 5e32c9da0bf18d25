#pragma once

namespace scripted {

/// Knows how one game mode is played.
class Player {
public:
    virtual ~Player() = default;
    /// Plays until the next pay, takes it and reports the run. False when the game got stuck or paid a wrong sum.
    virtual bool PlayRun() = 0;
    /// Whether it has seen all that it wants to see.
    virtual bool IsDone() const = 0;
};

}  // namespace scripted
