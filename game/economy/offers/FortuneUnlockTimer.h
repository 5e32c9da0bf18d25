#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class AnimatedObject;
class FortuneWheelPopup;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The way to the fortune wheel on the menu, with the time until its next free spin.
class FortuneUnlockTimer : public Utils::SceneSingleton<FortuneUnlockTimer> {
public:
    engine::Ref<engine::SceneObject> contentParent;                   ///< none: the own object
    engine::Ref<engine::SceneObject> timerContent, timerDoneContent;  ///< before and after a free spin is due
    std::vector<engine::Ref<AnimatedObject>> doneAnimations;
    std::vector<engine::Ref<engine::UiText>> timerTxts;
    std::vector<engine::Ref<engine::UiImage>> timerImages;  ///< fill up
    // A mark while the wallet holds the price of a spin.
    bool notificationCheckCoins = false, notificationCheckGems = false;
    engine::Ref<engine::SceneObject> notificationContent;

    bool IsActive() const;
    void Clicked();

    void OnCreate() override;

private:
    void ShowPresentState(FortuneWheelPopup& wheel);
    void TimerStart(int seconds);
    void TimerUpdate(int seconds);
    void TimerEnd(int seconds);
    void RefreshNotification();
    void WalletChanged(uint32_t, uint32_t) { RefreshNotification(); }

    int unlockTimeInterval = 1;  ///< seconds
};
