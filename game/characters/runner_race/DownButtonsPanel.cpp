/*
 * Runs the menu's row of buttons, together with their badges, highlights and the mark that glides
 * to the current one. A click goes out through buttonEvents; the way back is OnBoardShow, which
 * sets currentIndex, and highlight, extra play button and mark follow from that. So a click moves
 * the mark only if it leads to a board being shown. Events, highlights, badges and button places
 * are all matched by index.
 */
#include "game/characters/runner_race/DownButtonsPanel.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;
using Board = BoardManager::Board;

namespace {
// These values index the events and highlights as well as the children of buttonParent, so all of
// them must keep this order.
enum ButtonIndex { CoinsStore, CharacterSelect, Play, FortuneWheel, LevelSelect };
}

void DownButtonsPanel::OnCreate() {
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &DownButtonsPanel::OnBoardShow);
    BindButtons();
    ShowNotifications();
    // -1 matches no entry, so all highlights are off until a board is shown.
    SetHighlight(-1);
}

void DownButtonsPanel::BindButtons() {
    const std::vector<Button*> buttons = buttonParent ? buttonParent->AllBelow<Button>() : std::vector<Button*>();
    // Buttons and events pair up in order, and a surplus on either side stays unbound. The handler
    // holds a reference it can test, as a button may be clicked after the panel is gone.
    for (size_t i = 0; i < std::min(buttons.size(), buttonEvents.size()); ++i)
        buttons[i]->clicked.Subscribe([panel = Ref(this), i] {
            if (!panel) return;
            panel->buttonEvents[i].Raise();
            panel->ButtonDownEvent(int(i));
        });
    if (buttons.size() < buttonEvents.size())
        Log::Warning(FormatList("Znaleziono tylko {0} przycisków, ale przypisano {1} eventów.",
                                {buttons.size(), buttonEvents.size()}));
}

/// Every tenth run passes without them.
void DownButtonsPanel::ShowNotifications() const {
    auto* game = GameManager::Instance();
    // 0 counts as a tenth run too: badges are hidden at 0, 10 and 20, and also without a game
    // manager.
    const bool areShown = game && game->AttemptsCounter() % 10 != 0;
    SetAllActive(buttonNotificationsOncePerSession, areShown);
}

void DownButtonsPanel::ButtonDownEvent(int index) {
    if (index < 0 || index >= int(buttonNotificationsOncePerSession.size())) return;
    if (SceneObject* badge = buttonNotificationsOncePerSession[index]) badge->SetActive(false);
}

void DownButtonsPanel::SetHighlight(int activeIndex) {
    for (const auto* highlights : {&buttonHighlights, &buttonHighlights2})
        for (int i = 0; i < int(highlights->size()); ++i)
            if (SceneObject* highlight = (*highlights)[i]) highlight->SetActive(i == activeIndex);
}

// Boards

void DownButtonsPanel::OnBoardShow(Board board) {
    const auto select = [this](ButtonIndex button) {
        currentIndex = button;
        // Another board may open within the 0.1 seconds; the pending call would then bring the
        // play button up over it.
        CancelCalls(&DownButtonsPanel::EnablePlayButton);
        if (button == Play)
            CallAfter(0.1, &DownButtonsPanel::EnablePlayButton);
        else
            DisablePlayButton();
    };
    if (board == Board::playMenu) select(Play);
    if (board == Board::levelSelect) select(LevelSelect);
    if (board == Board::carSelect) select(CharacterSelect);
    if (board == Board::coinsStore) select(CoinsStore);
    if (board == Board::spinTheWheel) select(FortuneWheel);
    // A board not named above leaves currentIndex alone, so the last highlight stays.
    SetHighlight(currentIndex);
}

void DownButtonsPanel::EnablePlayButton() {
    if (additionalPlayButton) additionalPlayButton->SetActive(true);
}
void DownButtonsPanel::DisablePlayButton() {
    if (additionalPlayButton) additionalPlayButton->SetActive(false);
}

void DownButtonsPanel::InvokeButtonRACE() {
    // Raises the event alone; the badge of the play button stays, unlike after a click.
    if (buttonEvents.size() > Play) buttonEvents[Play].Raise();
}

static void ShowBoard(Board board) {
    if (auto* sounds = SfxManager::Instance()) sounds->PlayButtonDownSound();
    if (auto* boards = BoardManager::Instance()) boards->ShowBoard(board);
}
void DownButtonsPanel::ShowCoinsStore() {
    ShowBoard(Board::coinsStore);
}
void DownButtonsPanel::ShowCarSelect() {
    ShowBoard(Board::carSelect);
}

// The mark

void DownButtonsPanel::OnStart() {
    StartRoutine(ReadIndicatorPlaces());
}

/// The layout has placed the buttons by the end of the frame.
Routine DownButtonsPanel::ReadIndicatorPlaces() {
    static constexpr float Height = 64;
    co_await EndOfFrame();
    for (int i = 0; buttonParent && i < std::min(buttonParent->ChildCount(), ButtonCount); ++i)
        if (const UiRect* button = UiRect::Of(buttonParent->Child(i)))
            indicatorPlaces.push_back({button->AnchorOffset(), {button->Width(), Height}});
}

void DownButtonsPanel::OnUpdate() {
    static constexpr float NearTarget = 50;
    // The places are empty until ReadIndicatorPlaces has run, so the mark waits here for its first
    // target.
    if (!downPanelVerticalIndicator || currentIndex >= int(indicatorPlaces.size())) return;
    const auto& [position, size] = indicatorPlaces[currentIndex];
    // The mark covers a share of the remaining gap per frame and slows down as it nears: speed 10
    // at 0.02 seconds gives 0.2, so a gap of 100 shrinks to 80, then 64.
    const float share = downPanelVerticalIndicatorMoveSpeed * Clock::FrameTime();
    currentIndicatorPosition = Lerp(currentIndicatorPosition, position, share);
    // Measured after this frame's step: farther than 50 away the mark takes on its travelling
    // size, from 50 on inwards that of the button.
    const bool isTraveling = Distance(currentIndicatorPosition, position) > NearTarget;
    currentIndicatorSize = Lerp(currentIndicatorSize, isTraveling ? downPanelVerticalIndicatorMoveSize : size, share);
    downPanelVerticalIndicator->SetAnchorOffset(currentIndicatorPosition);
    downPanelVerticalIndicator->SetSize(currentIndicatorSize);
}

DESCRIBE(DownButtonsPanel, Component) {
    FIELDS(buttonParent, buttonEvents, buttonHighlights, buttonHighlights2, buttonNotificationsOncePerSession,
           additionalPlayButton, downPanelVerticalIndicator, downPanelVerticalIndicatorMoveSize,
           downPanelVerticalIndicatorMoveSpeed);
    OPERATIONS(SetHighlight, ButtonDownEvent, InvokeButtonRACE, ShowCoinsStore, ShowCarSelect, EnablePlayButton,
               DisablePlayButton);
}
