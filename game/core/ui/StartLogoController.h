#pragma once
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class UiGroup;
}

/// The logo over the first frames of the app: holds the game back, mutes it and fades away.
class StartLogoController : public engine::Component {
public:
    static inline engine::Static<bool> IsShowed{false};  ///< the logo is up; the game waits

    bool canUseLogo = true;
    engine::Ref<engine::UiGroup> canvasGroup;
    float displayDuration = 1.5f, hideAnimDuration = 0.5f;  ///< seconds
    std::vector<engine::Ref<engine::SceneObject>> logosAtFirstLaunch, logosAfterFirstLaunch;

    void ShowLogo();
    void HideLogo();
    /// As a cover that stays until hidden.
    void ForceShowLogo();
    /// For the next launch.
    void UpdateRemoteValues();

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    DESCRIBED;

    void ShowLogosOfLaunch(bool first);
    void Cover();
    void Fade();
    void StopHolding() { holdUntil = 0; }

    static inline engine::Static<bool> itWasCalledBefore{false};   ///< the logo had its turn in this process
    static inline engine::Static<bool> itWasUpdatedValues{false};  ///< remote values were stored in this process

    bool isMuting = false;    ///< the game is silent because of this logo
    float showedCounter = 0;  ///< seconds, by one physics step a frame
    double holdUntil = 0;     ///< real time up to which the logo waits for the SDK
};
