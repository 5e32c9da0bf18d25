#include "game/core/ui/BoardManager.h"

#include "game/core/audio/SfxManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/DebugController.h"
#include "game/vehicles/hud/CommonBoardElement.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

BoardManager* BoardManager::Instance() {
    if (!instance) instance = FindFirst<BoardManager>();
    return instance;
}

void BoardManager::OnCreate() {
    SetEnabled(false);
    FollowLanguage();
    FindWaitingText();
    if (BoardAnim* adBreak = GetBoard(Board::adBreak)) adBreak->dontHideOther = true;
}

void BoardManager::ShowBoard(Board newBoard) {
    BoardAnim* next = GetBoard(newBoard);
    if (!next) return Log::Error("No board " + NameOf(newBoard));
    if (newBoard == Board::waitForPM) {
        RevertWaitingText();
        next->forceShowImmediately = true;
    }
    if (BoardAnim* old = GetBoard(currentBoard))
        if (!next->dontHideOther || old->dontHideOther) old->Hide();
    OnBoardHide.Raise(currentBoard);
    currentBoard = newBoard;
    ShowNow(newBoard, *next);
    OnBoardShow.Raise(newBoard);
    if (newBoard == Board::playMenu)
        if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(SfxManager::ClipType::buttonSlide);

    DisarmExit();
    // A handler may have shown another board meanwhile.
    SetEnabled(std::ranges::find(boardAllowToExit, currentBoard) != boardAllowToExit.end());
    if (nextInQueueBoard != Board::none) ShowBoard(std::exchange(nextInQueueBoard, Board::none));
}

void BoardManager::ShowNow(Board board, BoardAnim& anim) {
    const bool isHudOn = DebugController::GetDebugValue(DebugValueType::HUD_ENABLED);
    if (!isHudOn && (board == Board::gamePlay || board == Board::resultPage)) return;
    anim.Show();
    if (!isHudOn && board == Board::playMenu) {
        anim.HideControls();
        HideAllImmediately(anim.guiRectAnims);
    }
}

bool BoardManager::CurrentBoardIs(Board board, bool andControlsIsShown) const {
    if (board != currentBoard) return false;
    const BoardAnim* anim = GetBoard(board);
    return !andControlsIsShown || (anim && anim->IsControlsShown());
}

BoardAnim* BoardManager::GetBoard(Board board) const {
    return IsBoardAvailable(board) ? boards[size_t(board)].Get() : nullptr;
}

bool BoardManager::IsBoardAvailable(Board board) const {
    return board > Board::none && size_t(board) < boards.size() && boards[size_t(board)];
}

void BoardManager::HideBoard() {
    if (BoardAnim* anim = GetBoard(currentBoard)) anim->Hide();
}

void BoardManager::HideControlls() {
    HideElementsWithControls();
    if (BoardAnim* anim = GetBoard(currentBoard)) anim->HideControls();
}

void BoardManager::HideControlsImmediately() {
    HideElementsWithControls();
    if (BoardAnim* anim = GetBoard(currentBoard)) anim->HideControlsImmediately();
}

void BoardManager::HideElementsWithControls() {
    for (const auto& element : CommonBoardElements())
        if (element && element->hideWithControlls) element->Hide();
}

void BoardManager::HideAllCommonBoardElements() {
    HideAll(CommonBoardElements());
}

const std::vector<Ref<CommonBoardElement>>& BoardManager::CommonBoardElements() {
    if (!allCommonBoardElementsOnScene) {
        const auto found = FindAll<CommonBoardElement>(Inactive::Include);
        allCommonBoardElementsOnScene.emplace(found.begin(), found.end());
    }
    return *allCommonBoardElementsOnScene;
}

void BoardManager::ShowAdBreakBoard() {
    BackButtonHandler::IsWaitingScreen = true;
    backFromAdBreakScreen = currentBoard;
    if (IsBoardAvailable(Board::adBreak)) return ShowBoard(Board::adBreak);

    BoardAnim* waiting = GetBoard(Board::waitForPM);
    if (!waiting) return;
    const bool usually = std::exchange(waiting->dontHideOther, true);
    ShowBoard(Board::waitForPM);
    waiting->dontHideOther = usually;
    needRevertWaintingScreenText = true;
    SetWaitingText(adBreakTextKey);
}

void BoardManager::HideAdBreakBoard() {
    if (backFromAdBreakScreen == Board::none) return;
    if (!IsBoardAvailable(Board::adBreak)) RevertWaitingText();
    ShowBoard(backFromAdBreakScreen);
    backFromAdBreakScreen = Board::none;
}

void BoardManager::FindWaitingText() {
    const BoardAnim* waiting = GetBoard(Board::waitForPM);
    if (!waiting) return;
    waitingScreenText = waiting->Below<Quorvane::UI::Label>(Inactive::Include);
    if (waitingScreenText) waitingScreenTextKey = waitingScreenText->LocalizedStringKey();
}

void BoardManager::SetWaitingText(const std::string& key) {
    if (waitingScreenText) waitingScreenText->SetLocalizedStringKey(key);
}

void BoardManager::RevertWaitingText() {
    if (std::exchange(needRevertWaintingScreenText, false)) SetWaitingText(waitingScreenTextKey);
}

ENUM(BoardManager::Board, none, playMenu, gamePlay, resultPage, offlineEarnings, levelSelect, waitForPM, rateMe,
     carSelect, languages, liveOps_playMenu, liveOps_resultPage, coinsStore, gamePlayLO, settings, characterFirstChoose,
     playMenuRevive, spinTheWheel, adBreak);

DESCRIBE(BoardManager, Component) {
    FIELDS(boards, adBreakTextKey, timeToCloseAppOnExitButton, boardAllowToExit);
    OPERATIONS(ShowBoard, ShowAsNextBoard, HideControlls, HideControlsImmediately, HideBoard,
               HideAllCommonBoardElements);
}
