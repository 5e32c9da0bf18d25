#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/EventManager.h"

namespace engine {
class UiText;
}
class GuiRectAnim;
class Window_Confetti;

/// The result page of a live-ops mission: pays the reward once, or a multiple of it for a rewarded video.
class LiveOpsResultScreenController : public Utils::SceneSingleton<LiveOpsResultScreenController> {
public:
    static inline engine::Static<int> lastFailTitleIndex{-1};

    std::vector<std::string> failGameTitleKeys{"almost",   "not bad",  "try again",
                                               "so close", "nice try", "keep shooting"};
    engine::Ref<GuiRectAnim> getButtonAnim, videoButtonAnim, videoAdRewardAnim, continueButtonAnim, boardAnim;
    engine::Ref<engine::UiText> congratulationsText;  ///< may be absent
    std::vector<engine::Ref<engine::UiText>> getButtonTxt;
    engine::Ref<engine::UiText> videoRewardTxt, videoMultiplierTxt, nextRewardTxt, earnedVideoRewardTxt;
    engine::Ref<engine::SceneObject> nextRewardObject, allMissionsDoneObject;
    engine::Ref<GuiRectAnim> winBanner;  ///< seen before the page after a win; may be absent, as the next
    engine::Ref<Window_Confetti> confetti;
    engine::Ref<engine::SceneObject> wonRibbon, lostRibbon;  ///< behind the page's title; may be absent

    bool videoAdWasUsed = false;
    int totalReward = 0, totalBonus = 0;
    int currentVideoMultiplier = 6;
    int totalVideoReward = 0, totalGetReward = 0;
    bool needToAddResultCoins = false;  ///< the reward is still to be paid

    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board board);
    void ShowResultPage();
    void HideResultPage();
    void SetFailTitle();
    void AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim);
    void AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim);
    void ButtonVideoAd();
    void AddVideoReward();
    void VideoAdCancelOrFail();
    void ButtonGet();
    void ButtonContinue();

    void OnStart() override;

private:
    DESCRIBED;
    engine::Routine ShowPage();
    void Cheer(bool on) const;
    void ComputeRewards(float multiplier);
    void WriteRewards();
    void ShowNextReward(float multiplier);
    void ArrangeButtons();
    void Pay(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim);
    void Leave();

    bool showBoardAnimOnlyOnce = false;  ///< not shown yet in this scene
    engine::RoutineHandle pageRoutine;
};
