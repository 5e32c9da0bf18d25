#pragma once
#include <functional>

#include "engine/scene/Routine.h"

/// Shows a broken bone and its usual look by turns, faster and faster, for so many seconds of real time. A win ends it.
engine::Routine BlinkEverFaster(float seconds, std::function<void(bool isRed)> show);
