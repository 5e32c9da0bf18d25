#pragma once
#include <array>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"

namespace engine {
class AudioClip;
class UiText;
}  // namespace engine

/// Counts "3", "2", "1", "GO!" when a run starts, on its own text and in real time.
class StartGameplayCountdown : public engine::Component {
public:
    float countDownInterval = 1;  ///< seconds for each step
    std::array<engine::Ref<engine::AudioClip>, 4> audioClips;
    bool setTimescaleTo0 = false;  ///< the game stands still until "GO!"
    engine::SceneEvent<> OnCountdownStart, OnCountdownEnd;
    engine::Color goColor{0, 1, 0, 1};

    void OnGameplayStart();
    /// From 0 to 1, past it on the way.
    static float EaseOutBack(float t);

    void OnCreate() override;
    void OnStart() override;

private:
    void OnGameplayStop();
    engine::Routine Countdown();
    engine::Routine Step(std::string text, float scale);
    engine::Routine Go();
    void ShowText(const std::string& text, const engine::Color& color);
    engine::Routine Grow(float duration, float scale);
    engine::Routine FadeTo(float duration, float times);
    engine::Routine ScreenShakeUI(float duration, float magnitude);

    engine::Ref<engine::UiText> countdownText;
};
