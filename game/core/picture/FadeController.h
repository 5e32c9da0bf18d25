#pragma once
#include <string>

#include "engine/render/Renderer.h"

/// Fades its renderer in and out by one property of its material. It starts invisible.
class FadeController : public engine::Component {
public:
    std::string alphaPropertyName = "_Cutoff";
    float alphaPropertyMultiplier = 1;
    float fadeTime = 0.5f;  ///< seconds
    bool disableRendererWhenInvisible = true;
    float disableThreshold = 0.02f;  ///< alpha up to which it counts as invisible

    void OnCreate() override;

    void SetAlpha(float alpha);
    /// Hard: at once.
    void RendererFadeIn(bool hard) { Fade(1, hard); }
    void RendererFadeOut(bool hard) { Fade(0, hard); }

private:
    void Fade(float target, bool hard);
    engine::Routine FadeTo(float target);

    engine::Ref<engine::Renderer> renderer;
    float _currentAlpha = 1;
    engine::RoutineHandle fadeRoutine;
};
