#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/vehicles/hud/BoostBarAnimation.h"

namespace engine {
class UiImage;
}

/// Shows how much of the flying boost is left, in bars and with a needle.
class BoostBar : public Utils::SceneSingleton<BoostBar> {
public:
    engine::Ref<engine::UiImage> barImage;
    engine::Ref<engine::UiImage> barImage2;                              ///< optional
    engine::Ref<engine::SceneObject> indicatorParent;                    ///< the needle's pivot; optional
    engine::Curve indicatorCurve = engine::Curve::Linear(0, 0, 1, 180);  ///< degrees for a fill
    std::vector<BoostBarAnimation> boostBarAnimations;

    /// 0 empty, 1 full.
    void BarFillAmount(float fillAmount);

    void OnCreate() override;
};
