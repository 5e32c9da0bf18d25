#pragma once

namespace scripted {

/// Steers the vehicle or the rider for whatever speeds him up or carries him on, and for coins.
void SteerForGain();

}  // namespace scripted
