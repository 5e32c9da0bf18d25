#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/EventManager.h"

class GuiRectAnim;
class MultiplierIndicator;
namespace engine {
class UiText;
}

/// The page at the end of the bonus level: pays the coins once, or a multiple of them for a rewarded video.
class BonusLevelResultPage : public Utils::SceneSingleton<BonusLevelResultPage> {
public:
    engine::Ref<MultiplierIndicator> multiplierIndicator;  ///< may be absent
    engine::Ref<GuiRectAnim> multiplierContentAnim, getButtonAnim, videoButtonAnim, videoAdRewardAnim,
        continueButtonAnim, boardAnim;
    engine::Ref<engine::SceneObject> winParticle;
    engine::Ref<engine::SceneObject> winTitle, failTitle;  ///< whether the patient is well; optional
    std::vector<engine::Ref<engine::UiText>> getButtonTxt;
    engine::Ref<engine::UiText> videoRewardTxt, videoMultiplierTxt, earnedVideoRewardTxt;
    engine::Ref<engine::UiText> collectedCoinsTxt, collectedRewardTxt, collectedBonusTxt;
    bool forceRateMe = true;

    int currentVideoMultiplier = 6;
    bool videoAdWasUsed = false;
    int totalMultiplier = 0, totalReward = 0, totalBonus = 0;
    int totalVideoReward = 0, totalGetReward = 0;
    bool needToAddResultCoins = false;  ///< the payout is still due

    void ShowResultPage();
    void HideResultPage();
    void ButtonGet();
    void ButtonVideoAd();
    void ButtonVideoAdAction();
    void ButtonContinue();
    void AddVideoReward();
    void VideoAdCancelOrFail();
    void AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim);
    void AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim);
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board board);

    void OnStart() override;

private:
    DESCRIBED;
    engine::Routine ShowPage();
    void ArrangeButtons();
    void CountCoins();
    void CountMiniGame();
    void WriteRewards();
    void WriteVideoReward(bool isPlain);
    void Pay(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim);

    bool showBoardAnimOnlyOnce = false;  ///< the page is not built yet
    engine::RoutineHandle pageRoutine;
};
