#pragma once
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/level/Refs.h"
#include "game/services/bridge/EventManager.h"

class AnimatedObject;
class GuiRectAnim;
class MultiplierIndicator;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// The result page of the match race: pays what the race earned, or a multiple of it for a rewarded video, brings the
/// next vehicle closer and leads to the next level.
class MatchRaceResultScreen : public Utils::SceneSingleton<MatchRaceResultScreen> {
public:
    using Board = BoardManager::Board;
    using EventType = EventManager::EventType;
    using Objects = Refs<engine::SceneObject>;
    using Texts = Refs<engine::UiText>;
    using Panel = engine::Ref<GuiRectAnim>;

    static constexpr const char* COLLECT_BUTTON_DELAY = "_GAME_RESULT_COLLECT_DELAY";
    float COLLECT_BUTTON_DELAY_DEFAULT = 0.75f;  ///< seconds

    engine::Ref<MultiplierIndicator> multiplierIndicator;
    Refs<GuiRectAnim> panelAnims;
    Objects victoryObjects, gameOverObject;

    // The next vehicle, whose picture fills with the progress
    float unlockImageButtonSpeed = 0.4f;  ///< share a second
    engine::Ref<engine::UiImage> unlockImageButton;
    engine::Ref<engine::UiImage> unlockImageButtonBackground, unlockImageButtonOutline;  ///< optional
    engine::Ref<engine::UiText> unlockImageText;
    Panel unlockImageAnim;
    Refs<AnimatedObject> unlockImageDoneAnims;
    Panel videoButtonAnim;    ///< offers more progress; optional
    Panel videoAdRewardAnim;  ///< optional

    // What the race earned, and how perfect swaps multiply it
    Objects rewardMultiplierObjects;  ///< the first for x1; at least one
    engine::Ref<engine::UiText> rewardMultiplierTxt;
    Texts rewardTxts;
    Panel rewardAnim, totalRewardAnim;  ///< optional
    Texts getButtonTxts;
    Panel getButtonAnim, continueButtonAnim;

    // A multiple of it for a video
    Panel coinsVideoButtonAnim, coinsVideoAdRewardAnim;
    engine::Ref<engine::UiText> coinsVideoRewardTxt, coinsVideoMultiplierTxt, coinsEarnedVideoRewardTxt;

    int coinsTotal = 0;

    /// During the race.
    void AddEarnedCoins(int val) { coinsTotal += std::abs(val); }
    int CurrentLevel() const { return currentLevel; }

    void ButtonGet();
    void ButtonContinue();
    void ButtonVideoAd();
    void CoinsButtonVideoAd();
    // Results of the video for progress
    void AddVideoReward();
    void VideoAdCancelOrFail();
    // Results of the video for coins
    void CoinsAddVideoReward();
    void CoinsVideoAdCancelOrFail();

    void OnCreate() override;
    void OnStart() override;

private:
    void HandleBoardShow(Board board);
    void HandleBoardHide(Board board);

    // Filling the page
    void ShowResultPage();
    void TakeOutcome();
    void UpdateNextLevelButtonSprite();
    void ShowProgress(float share);
    void MultiplyCoins(int perfects);
    void SetCoinsVideoMultiplier(int multiplier);

    // Revealing it
    engine::Routine BoardAnimation();
    engine::Routine WaitForFinishAnim();
    engine::Routine ShowSum(Panel panel);
    engine::Routine ShowUnlockProgress();
    engine::Routine ImageAnimAdd(float from, float add);
    engine::Routine CoinsVideoMultiplierCor();
    void CountVictory() const;
    bool IsProgressOffered() const;
    void ArrangeButtons();
    void ArrangeButtonsIfShown();

    void CoinsButtonVideoAdAction();
    /// Once for each page.
    void Pay(int coins, int multiplier, EventType eventType, bool withCoinsAnim);

    bool needToAddResultCoins = false;
    int coinsCurrentVideoMultiplier = -1;  ///< -1: not shown yet
    int coinsTotalVideoReward = 0;
    int currentLevel = 0;
    float currentLevelProgress = 0, addLevelProgress = 0;  ///< shares of the way to the next vehicle
    bool itsVictory = false;
    bool canUnlockAnyCar = false;
    bool wasUnlockedCar = false;  ///< by this race
    bool isFirstShow = true;
    bool videoAdWasUsed = false, coinsVideoAdWasUsed = false;  ///< asked for, and not failed
};
