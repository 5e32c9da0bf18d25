#pragma once
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
}

/// A second bar that trails another one: it shows for a moment what has just been lost.
class BarFollow : public engine::Component {
public:
    engine::Ref<engine::UiImage> followBar;
    float speed = 6;  ///< share of the way per second
    float delay = 1;  ///< seconds before it sets off

    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine Wait();

    engine::Ref<engine::UiImage> myBar;
    float currentAmount = 0;
    bool waiting = false, readyForWaiting = true;
};
