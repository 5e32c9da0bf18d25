#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/services/bridge/EventManager.h"

namespace engine {
class UiText;
}
class GuiRectAnim;
class MultiplierIndicator;

/// Offers coins for the time away to a player who comes back after more than 15 minutes.
class OfflineEarningsManager : public Utils::SceneSingleton<OfflineEarningsManager> {
public:
    static constexpr const char* missOutKey = "miss_out";
    static constexpr const char* TryShowOfflineEarningsCorName = "TryShowOfflineEarningsCor";

    /// The board was already shown at a play menu in this launch.
    static inline engine::Static<bool> showedFromStartInThisSession{false};

    engine::Ref<MultiplierIndicator> multiplierIndicator;  ///< picks the video multiplier; may be absent
    engine::Ref<engine::UiText> videoRewardTxt, multiplierTxt, earnedVideoRewardTxt;
    std::vector<engine::Ref<engine::UiText>> rewardTxts;
    engine::Ref<GuiRectAnim> earnedVideoRewardAnim;
    int currentMultiplier = 4;
    bool useMissOut = false;  ///< only the video pays
    std::vector<BoardManager::Board> boardsToCheckingVideo{BoardManager::Board::playMenu,
                                                           BoardManager::Board::liveOps_playMenu};
    std::vector<BoardManager::Board> ignoreOnBoards{
        BoardManager::Board::offlineEarnings, BoardManager::Board::waitForPM, BoardManager::Board::gamePlay,
        BoardManager::Board::gamePlayLO,      BoardManager::Board::rateMe,    BoardManager::Board::resultPage};
    float coinsForEachSecond = 0.27777776f;

    int offlineEarningCoinsValue = 0, offlineEarningBonusCoinsValue = 0, offlineEarningsTotalCoinsValue = 0;

    static OfflineEarningsManager* Instance();

    /// Seconds since 1970 UTC; 0 = the player never left.
    static int OfflineEarningsTimeStart();
    static void SetOfflineEarningsTimeStart(int seconds);
    static float CoinsMultiplier();

    /// Not in review, which is known only once the remote values are in.
    bool CanShowOfflineEarnings() const;
    bool CanShowOnBoard(BoardManager::Board board) const;
    bool CanStartCheckingVideo() const;
    void TryShowOfflineEarnings(bool itsFromStart);
    void ShowBoard();
    void HideBoard();

    void ButtonGet();
    void ButtonWatchAd();
    void ButtonVideoAdAction();
    void AddVideoReward();
    void VideoAdCancelOrFail();
    void AddCoins(int coins, int multiplier, EventManager::EventType eventType);

    void OnCreate() override;
    void OnQuit() override { Leave(); }

private:
    DESCRIBED;
    void Create();
    void GameInited();
    void ApplicationPaused(bool paused);
    void HandleBoardShow(BoardManager::Board board);
    void HandleBoardHide(BoardManager::Board board);
    bool AreEarningsDue() const;
    void ComputeEarnings();
    void WriteVideoReward();
    void StampNow();
    void Leave();
    void HideAfter(float seconds);
    engine::Routine HideLater(float seconds);
    engine::Routine TryShowOfflineEarningsCor(bool itsFromStart);

    bool created = false;
    BoardManager::Board boardToBack = BoardManager::Board::playMenu;
    bool showAfterVideoWatched = false;  ///< a video was asked for: the board comes back with the same amounts
};
