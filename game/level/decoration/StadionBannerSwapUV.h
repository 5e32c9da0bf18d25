#pragma once
#include "engine/render/Material.h"
#include "engine/scene/Component.h"

/// A banner whose picture slides to another part, and rests after each slide.
class StadionBannerSwapUV : public engine::Component {
public:
    enum class WrapMode : int32_t { once, loop, pingpong };

    engine::Vector2 uv0, uv1;  ///< offsets of the texture
    float animSpeed = 4;       ///< slides per second
    float pauseDuration = 0;   ///< seconds
    WrapMode wrapMode = WrapMode::once;

    /// From a slide to a rest and back.
    void NextPhase();

    void OnStart() override;
    void OnUpdate() override;

private:
    void Slide();

    engine::Ref<engine::Material> myMat;
    double startPhaseTime = 0;  ///< game time
    bool updateAnim = false;    ///< it slides
    float animCursor = 0;       ///< share of the slide
};
