#pragma once

namespace scripted {

/// Whether the driver has left the garbage truck.
bool IsCollectingTrash();
/// Walks with a finger on the joystick to the next piece of trash, or with full hands to the truck, and taps it.
void CollectTrash();

}  // namespace scripted
