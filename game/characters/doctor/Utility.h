#pragma once
#include <functional>

#include "engine/scene/Component.h"

/// Actions that wait for their time.
class Utility {
public:
    /// After seconds of game time, in a later frame at the earliest. Ends with the component.
    static void Invoke(engine::Component& component, std::function<void()> action, float delay);
};
