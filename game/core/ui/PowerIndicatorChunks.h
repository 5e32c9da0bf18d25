#pragma once
#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiGraphic;
}
class PowerIndicator;

/// A sector of the power indicator's dial that flashes when the needle enters it.
class PowerIndicatorChunks : public engine::Component {
public:
    engine::Ref<PowerIndicator> powerIndicator;  ///< the one above
    float angleRangeMin = 0, angleRangeMax = 0;  ///< degrees
    float sfxVolume = 1, sfxPitch = 1;
    bool allowStartAnim = true;  ///< the next entry of the needle flashes
    float alphaFactor = 0;
    engine::Color currentColor;
    engine::Vector3 s0, s1;           ///< scale at the start, and the one it swells to
    bool waitForGameplayEnds = true;  ///< the run has not begun
    bool scaleAnim = false;           ///< it caught the needle
    bool changeAlpha = true;
    bool scaleUp = false;

    bool PowerInRange() const;

    void OnStart() override;
    void OnUpdate() override;

private:
    void FlashOnEntry();
    void Animate();
    void TakeResult();

    engine::Ref<engine::UiGraphic> image;
};
