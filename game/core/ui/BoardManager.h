#pragma once
#include <optional>
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/services/bridge/DebugController.h"

class BoardAnim;
class CommonBoardElement;
namespace Quorvane {
namespace Localization {
class ILanguage;
}
namespace UI {
class Label;
}
}  // namespace Quorvane

/// The screens of the main scene: shows one board at a time, tells everybody of each switch, and lets the back key
/// leave the game from the play menus.
class BoardManager : public Utils::SceneSingleton<BoardManager> {
public:
    enum class Board : int32_t {
        none = -1,
        playMenu,
        gamePlay,
        resultPage,
        offlineEarnings,
        levelSelect,
        waitForPM,  ///< waiting screen
        rateMe,
        carSelect,
        languages,
        liveOps_playMenu,
        liveOps_resultPage,
        coinsStore,
        gamePlayLO,
        settings,
        characterFirstChoose,
        playMenuRevive,
        spinTheWheel,
        adBreak  ///< lies over the current board
    };

    /// The stay of a board that comes by itself and goes again: an ad break, a waiting screen, an offer. It leaves the
    /// screen as it found it, but only while the screen is its own: another board that came meanwhile stays.
    class Visit {
    public:
        void Begin(BoardManager& manager, Board board);
        /// False when there was none.
        bool End();
        /// Shows that board afterwards, in place of the one that was there.
        void LeadTo(Board board);

    private:
        engine::Ref<BoardManager> boards;
        Board visitor = Board::none, host = Board::none;
        bool hostHadControls = true;
    };

    std::vector<engine::Ref<BoardAnim>> boards;  ///< by board; slots may be empty
    std::string adBreakTextKey = "ad_break";
    int timeToCloseAppOnExitButton = 2;  ///< seconds in which a second back press quits
    std::vector<Board> boardAllowToExit{Board::playMenu, Board::playMenuRevive, Board::liveOps_playMenu};

    engine::Event<Board> OnBoardShow;  ///< the new board, after it was shown
    engine::Event<Board> OnBoardHide;  ///< the old board, before a new one shows
    Board currentBoard = Board::none;
    Board nextInQueueBoard = Board::none;  ///< shown right after the next switch

    /// Needs a board with a filled slot.
    void ShowBoard(Board newBoard);
    void ShowAsNextBoard(Board nextBoard) { nextInQueueBoard = nextBoard; }
    Board CurrentBoard() const { return currentBoard; }
    bool CurrentBoardIs(Board board, bool andControlsIsShown = false) const;
    /// Null for `none`.
    BoardAnim* GetBoard(Board board) const;
    bool IsBoardAvailable(Board board) const;
    /// That of the mode that is played.
    static Board PlayMenu();

    void HideControlls();
    void HideControlsImmediately();
    /// It stays the current one.
    void HideBoard();
    void HideAllCommonBoardElements();

    void ShowAdBreakBoard();
    void HideAdBreakBoard();

    void OnCreate() override;
    void OnUpdate() override;

private:
    DESCRIBED;

    // Showing a board
    void MakeRoomFor(Board newBoard);
    void ShowNow(Board board, BoardAnim& anim);
    void FollowHudSwitch(DebugValueType valueType, bool isOn);
    engine::Routine StartRunByTap();

    // Leaving the game
    bool CanShowExitPopup() const;
    static bool IsAnotherPopupInFront();
    void ShowExitMessage();
    bool ShowAndroidToastMessage() const;
    engine::Routine DisarmExitLater();
    void DisarmExit();

    // Texts
    void FollowLanguage();
    void ReadExitTexts(Quorvane::Localization::ILanguage* language);
    void FindWaitingText();
    void SetWaitingText(const std::string& key);
    void RevertWaitingText();

    const std::vector<engine::Ref<CommonBoardElement>>& CommonBoardElements();
    void HideElementsWithControls();

    std::optional<std::vector<engine::Ref<CommonBoardElement>>> allCommonBoardElementsOnScene;
    engine::Ref<Quorvane::UI::Label> waitingScreenText;  ///< of the waiting screen; optional
    std::string waitingScreenTextKey = "please_wait";
    bool needRevertWaintingScreenText = false;  ///< the waiting screen speaks of an ad break
    bool isExitTriggered = false;               ///< the next back press quits
    bool ignoreQuestionPopup = false;           ///< the open popup is the exit prompt itself
    std::string exitTitle, exitMessage;
    bool isWithHud = true;             ///< the current board was shown with it
    Board belowOverlay = Board::none;  ///< still in sight
    Visit adBreakVisit;
};
