#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/SceneSingleton.h"

class AnimatedObject;
class GuiImageAnim;
class GuiRectAnim;
namespace engine {
class UiImage;
}

/// After a crash in a race offers to go on from shortly before it, for a rewarded video.
/// What the resumed race needs is static: the main scene is loaded anew in between.
class ReviveController : public Utils::SceneSingleton<ReviveController> {
public:
    static inline engine::Static<bool> ItsRevive{false};         ///< this attempt is a resumed race
    static inline engine::Static<float> ReviveTime{0.0f};        ///< race time to go on from; 0 = none
    static inline engine::Static<float> ReviveClock{0.0f};       ///< seconds that the race clock goes on from
    static inline engine::Static<float> RevivePlayerX{0.0f};     ///< sideways place to go on from
    static inline engine::Static<float> RevivePlayerMaxX{0.0f};  ///< how far the player can steer
    static inline engine::Static<int> ReviveLap{0};              ///< lap to go on in; 0 = none
    static inline engine::Static<int> ReviveReward{0};           ///< what the race had brought in before the crash
    static inline engine::Static<int> TriedLevel{-1};            ///< level that was open for this one try; -1 = none
    static inline engine::Static<engine::Event<>> OnShowEvent, OnHideEvent;

    bool useRevive = true;
    float reviveBackTime = 0.75f;  ///< seconds before the crash
    // None: all below.
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;
    bool useTimer = true;
    float timerCount = 5;          ///< seconds
    bool timerClosePopup = false;  ///< the run ends with the countdown
    std::vector<engine::Ref<AnimatedObject>> timerEndAnimsWhenNoClose;
    std::vector<engine::Ref<engine::UiImage>> timerProgress;
    bool timerInverseFill = true;                           ///< empties instead of filling
    SfxClipType timerTickSound = SfxClipType::flag;         ///< `flag`: no tick
    engine::Vector2 timerTickPitch{0.75f, 1.25f};           ///< at the start and at the end
    engine::Vector2 timerTickSoundInterval{0.225f, 0.15f};  ///< seconds

    bool isPopupShowed = false;

    bool CanUseRevive() const;
    /// To be called when the player crashes.
    void SaveReviveTime();
    void ResetRevive();
    void ShowReviewPopup();
    void HideReviewPopup();
    void ButtonYES();
    void ButtonNO();
    void StartTimer();
    void StopTimer();
    // Results of the rewarded video
    void DoReviveSuccess();
    void DoReviveFail();

    void OnCreate() override;

private:
    DESCRIBED;

    bool IsAnyPanelMoving() const;
    engine::Routine CountDown();
    void ShowProgress(float progress, bool canTick);
    void OfferAgain();

    double nextTick = 0;
    engine::RoutineHandle timer;
};
