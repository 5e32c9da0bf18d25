/*
 * Keeps a count of open raises and signals only its edges: Locked on the step from 0 to 1,
 * Unlocked on the step from 1 to 0.
 */
#pragma once
#include <cstdint>
#include <stdexcept>

#include "engine/core/Event.h"
#include "sdk/foundation/config/Exceptions.h"

namespace Quorvane {

/// Counts nested calls.
class Semaphore {
public:
    engine::Event<> Unlocked, Locked;

    int32_t Value() const { return value; }
    bool IsUnlocked() const { return value == 0; }
    bool IsLocked() const { return value != 0; }

    void Raise() {
        // The count changes before the event goes out, so a handler already sees IsLocked as true.
        if (value++ == 0) Locked.Raise();
    }
    void Release() {
        if (value == 0)
            return Exceptions::Throw(std::logic_error("Semaphore exception: Value is 0 when trying to release"));
        if (--value == 0) Unlocked.Raise();
    }

private:
    int32_t value = 0;
};

}  // namespace Quorvane
