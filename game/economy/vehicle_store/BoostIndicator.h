#pragma once
#include "engine/scene/SceneEvent.h"

namespace engine {
class UiImage;
}

/// Lights up on the run's screen while the vehicle's flying boost is on.
class BoostIndicator : public engine::Component {
public:
    engine::SceneEvent<> OnBoostEnabled, OnBoostDisabled;
    engine::Ref<engine::UiImage> indicatorImage;       ///< optional
    engine::Ref<engine::SceneObject> indicatorObject;  ///< optional

    void SetIndicatorEnabled(bool state);

    void OnUpdate() override;

private:
    double enableTime = 0;  ///< game time
    bool wasSwitchedOn = false;
};
