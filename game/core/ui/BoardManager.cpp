/*
 * Keeps one board current and leads from one to the next: ShowBoard clears the old one away, shows
 * the new one, tells the listeners and then takes up a queued board. An overlay leaves the board
 * under it standing, and belowOverlay remembers that one until an ordinary board follows. A Visit
 * shows a board for a while and then returns to its host. Ad breaks are such visits, on their own
 * board or on the waiting screen with another text.
 */
#include "game/core/ui/BoardManager.h"

#include "engine/input/Input.h"
#include "engine/ui/UiInput.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/vehicles/hud/CommonBoardElement.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

static constexpr const char* TapRoutine = "StartRunByTap";

void BoardManager::OnCreate() {
    SceneSingleton::OnCreate();
    // The update only watches for the exit key, so it rests until ShowBoard reaches a board that
    // allows leaving.
    SetEnabled(false);
    Core::AtEachStart(this, &BoardManager::FollowLanguage);
    DebugController::DebugValueChangedEvent.Subscribe(this, &BoardManager::FollowHudSwitch);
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
    MakeRoomFor(newBoard);
    // Raised while the old board is still current, and also when that board stays visible under an
    // overlay.
    OnBoardHide.Raise(currentBoard);
    // Set before the board is shown, so that handlers of its show events already find it current.
    currentBoard = newBoard;
    ShowNow(newBoard, *next);
    OnBoardShow.Raise(newBoard);
    if (newBoard == Board::playMenu) PlaySfx(SfxManager::ClipType::buttonSlide);

    DisarmExit();
    // A handler may have shown another board meanwhile.
    SetEnabled(std::ranges::find(boardAllowToExit, currentBoard) != boardAllowToExit.end());
    // The queue is emptied before the nested call, which would otherwise find the same board
    // waiting and never end.
    if (nextInQueueBoard != Board::none) ShowBoard(std::exchange(nextInQueueBoard, Board::none));
}

// Taking gamePlay as an ordinary board: adBreak over it hides nothing and notes gamePlay as the
// one below. Going back to gamePlay then hides only adBreak, while going on to playMenu hides
// gamePlay too.
void BoardManager::MakeRoomFor(Board newBoard) {
    const bool isOverlay = GetBoard(newBoard)->dontHideOther;
    if (BoardAnim* old = GetBoard(currentBoard)) {
        // An overlay that follows another overlay replaces it, and the note of the ordinary board
        // below stays as it is.
        if (isOverlay && !old->dontHideOther) {
            belowOverlay = currentBoard;
            return;
        }
        old->Hide();
    }
    if (isOverlay) return;
    // The board below an overlay goes with it, unless it is its turn again.
    const Board below = std::exchange(belowOverlay, Board::none);
    if (BoardAnim* covered = below == newBoard ? nullptr : GetBoard(below)) covered->Hide();
}

void BoardManager::ShowNow(Board board, BoardAnim& anim) {
    isWithHud = DebugController::GetDebugValue(DebugValueType::HUD_ENABLED);
    // Without a HUD these two boards become current and ShowBoard still raises its events, but
    // nothing of them is shown.
    if (!isWithHud && (board == Board::gamePlay || board == Board::resultPage)) return;
    anim.Show();
    if (!isWithHud && board == Board::playMenu) {
        // The menu is shown in full first, so that its images and events come as usual; then its
        // controls and panels are taken away.
        anim.HideControls();
        HideAllImmediately(anim.guiRectAnims);
        StopRoutine(TapRoutine);
        StartRoutine(StartRunByTap(), TapRoutine);
    }
}

/// The menu without a HUD has no button for it.
Routine BoardManager::StartRunByTap() {
    GameManager* game = GameManager::Instance();
    while (game && !isWithHud && CurrentBoardIs(Board::playMenu)) {
        // Waiting comes before looking, so a press in the frame that opened the menu doesn't start
        // a run.
        co_await NextFrame();
        if (Input::Pointer().down && !UiInput::IsPointerOver()) game->StartGameplay();
    }
}

void BoardManager::FollowHudSwitch(DebugValueType valueType, bool isOn) {
    // Showing the current board again applies the switch, since ShowNow reads it. The comparison
    // skips a report that brings no change.
    if (valueType == DebugValueType::HUD_ENABLED && isOn != isWithHud && IsBoardAvailable(currentBoard))
        ShowBoard(currentBoard);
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
    // The board's number is its index in the list. Board::none, a number past the end and an empty
    // slot all count as unavailable, and GetBoard returns null for them.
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
    // The scene is searched once, on first use, with inactive elements included; elements created
    // later are not in this list.
    if (!allCommonBoardElementsOnScene) {
        const auto found = FindAll<CommonBoardElement>(Inactive::Include);
        allCommonBoardElementsOnScene.emplace(found.begin(), found.end());
    }
    return *allCommonBoardElementsOnScene;
}

void BoardManager::ShowAdBreakBoard() {
    BackButtonHandler::IsWaitingScreen = true;
    if (IsBoardAvailable(Board::adBreak)) return adBreakVisit.Begin(*this, Board::adBreak);

    BoardAnim* waiting = GetBoard(Board::waitForPM);
    if (!waiting) return;
    // The waiting screen becomes an overlay just for this call, so that the interrupted board
    // stays below it. Other uses of the screen replace the board before them.
    const bool usually = std::exchange(waiting->dontHideOther, true);
    adBreakVisit.Begin(*this, Board::waitForPM);
    waiting->dontHideOther = usually;
    // Must follow Begin: ShowBoard puts the usual text back whenever it shows the waiting screen,
    // and would clear this flag.
    needRevertWaintingScreenText = true;
    SetWaitingText(adBreakTextKey);
}

void BoardManager::HideAdBreakBoard() {
    RevertWaitingText();
    adBreakVisit.End();
}

BoardManager::Board BoardManager::PlayMenu() {
    return GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
}

void BoardManager::Visit::Begin(BoardManager& manager, Board board) {
    boards = &manager;
    visitor = board;
    const Board before = manager.currentBoard;
    // If the visiting board is already current there is nothing to return to, so the play menu of
    // the present mode becomes the host.
    host = before == board ? PlayMenu() : before;
    // Read before ShowBoard changes the current board. Showing the host again brings its controls
    // back, so End needs this to hide them if they were hidden before.
    hostHadControls = before != host || manager.CurrentBoardIs(host, true);
    manager.ShowBoard(board);
}

bool BoardManager::Visit::End() {
    // Closes the visit first, so a second End returns false and does nothing.
    const Board own = std::exchange(visitor, Board::none);
    if (own == Board::none) return false;
    // If another board has taken over meanwhile, or there was no host, the current board is left
    // alone; the visit still counts as ended.
    if (!boards || !boards->CurrentBoardIs(own) || host == Board::none) return true;
    boards->ShowBoard(host);
    // Who listens may have hidden them already, all but a few.
    if (!hostHadControls && boards->CurrentBoardIs(host, true)) boards->HideControlsImmediately();
    return true;
}

// Changes where an open visit ends. The new host is to appear with its controls, whatever the
// state of the earlier one.
void BoardManager::Visit::LeadTo(Board board) {
    host = board;
    hostHadControls = true;
}

void BoardManager::FindWaitingText() {
    const BoardAnim* waiting = GetBoard(Board::waitForPM);
    if (!waiting) return;
    waitingScreenText = waiting->Below<Quorvane::UI::Label>(Inactive::Include);
    // The authored key is kept so that RevertWaitingText can restore it after an ad break.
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
