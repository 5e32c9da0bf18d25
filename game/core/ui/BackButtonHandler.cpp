#include "game/core/ui/BackButtonHandler.h"

#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/ui/Button.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"

using namespace engine;

namespace {
constexpr double Pause = 0.5;  // seconds after a click or a new close button
}

bool BackButtonHandler::IsEscButtonPressed() {
    if (Quorvane::TesterGUI::TesterGUIDocumentHandler::isVisible) return false;  // it lies over the whole game
    const KeyDevice* keys = Input::Keyboard();
    return keys && keys->Key(Keys::Escape).down;
}

bool BackButtonHandler::WasPressedMomentAgo() {
    return Clock::RealTime() < allowTimeClick;
}

bool BackButtonHandler::IsAnyReady() {
    const std::vector<Ref<BackButtonHandler>> all = buttons;  // the question tidies the list
    return std::ranges::any_of(all, [](const auto& handler) { return handler && handler->CanClick(false); });
}

void BackButtonHandler::OnEnable() {
    if (!isInited) Init();
    Subscribe();
}

void BackButtonHandler::Init() {
    isInited = true;
    button = Get<Button>();
    if (button) button->clicked.Subscribe(this, &BackButtonHandler::Clicked);
    if (auto* board = Above<BoardAnim>()) {
        board->ShowEvent.Subscribe(this, &BackButtonHandler::Subscribe);
        board->HideEvent.Subscribe(this, &BackButtonHandler::UnsubscribeButton);
    }
}

void BackButtonHandler::Subscribe() {
    if (canClick || !Host()->IsActive()) return;  // on a shown board it may still be hidden
    LeaveList();
    canClick = true;
    allowTimeClick = Clock::RealTime() + Pause;
    if (!itsAlternativeFor.empty()) return;
    // A page without a board lies over the boards, also over one that comes back below it, as after a video.
    const auto isOverBoards = [](const auto& handler) { return handler && !handler->template Above<BoardAnim>(); };
    buttons.insert(Above<BoardAnim>() ? std::ranges::find_if(buttons, isOverBoards) : buttons.end(), this);
}

void BackButtonHandler::UnsubscribeButton() {
    canClick = false;
    LeaveList();
}

void BackButtonHandler::LeaveList() {
    std::erase(buttons, this);
}

void BackButtonHandler::Clicked() {
    allowTimeClick = Clock::RealTime() + Pause;
    if (unsubscribeOnClick) UnsubscribeButton();
}

/// A popup may have no close button for a while, as a turning wheel: the key doesn't reach the screen below it then.
static bool IsBelowPopup(const BackButtonHandler& handler) {
    if (QuestionPopup::IsShowed) return !handler.Above<QuestionPopup>();
    if (FortuneWheelPopup::IsShowed) return !handler.Above<FortuneWheelPopup>();
    return MysteryBoxPanel::IsShowed && !handler.Above<MysteryBoxPanel>();
}

void BackButtonHandler::OnUpdate() {
    if (IsBelowPopup(*this)) return;
    // The click moves the allowed time on, so that one press reaches one handler.
    if (!IsWaitingScreen && IsEscButtonPressed() && CanClick(false) && !WasPressedMomentAgo()) button->clicked.Raise();
}

bool BackButtonHandler::CanClick(bool checkForAlternative) {
    std::erase_if(buttons, [](const auto& handler) { return !handler || !handler->Host()->IsActive(); });
    const bool isReady = canClick && button && button->IsEnabled() && button->interactable;
    const auto front = std::find_if(buttons.rbegin(), buttons.rend(), [](const auto& b) { return !IsBelowPopup(*b); });
    const bool isInFront = front == buttons.rend() || *front == this;
    if (checkForAlternative) return !isInFront || (isReady && button->Host()->IsActive());
    if (!isReady) return false;
    if (itsAlternativeFor.empty()) return isInFront;
    return std::ranges::none_of(itsAlternativeFor, [](const auto& other) { return other && other->CanClick(true); });
}

DESCRIBE(BackButtonHandler, Component) {
    FIELDS(unsubscribeOnClick, itsAlternativeFor);
    OPERATIONS(UnsubscribeButton);
}
