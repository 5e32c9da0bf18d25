/*
 * Drives a modal popup through its show and hide animations. ShowPopup activates the object, fills
 * the labels and stores the callbacks; a click runs its callback and then HidePopup, which starts
 * the hide animations and enables OnUpdate just so that it can deactivate the object afterwards.
 * The timed variant goes through the same ShowPopup and adds a routine that rewrites the Cancel
 * label until it closes the popup. While isShowed is set, further popups are refused, not queued.
 */
#include "game/core/ui/QuestionPopup.h"

#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

namespace {
// StopPopupTimer finds the running countdown by this name, so starting and stopping have to use
// the same one.
constexpr const char* CountdownRoutine = "Countdown";
}  // namespace

void QuestionPopup::OnCreate() {
    IsShowed = false;
    SceneSingleton::OnCreate();
    if (guiRectAnims.empty()) Collect(guiRectAnims);
    if (guiImageAnims.empty()) Collect(guiImageAnims);
    WireButton(buttonOkContent, &QuestionPopup::ClickedOk);
    WireButton(buttonCancelContent, &QuestionPopup::ClickedCancel);
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    Host()->SetLocalPosition(Vector3::Zero);
}

template <class Anim>
void QuestionPopup::Collect(std::vector<Ref<Anim>>& anims) const {
    const auto found = AllBelow<Anim>(Inactive::Include);
    anims.assign(found.begin(), found.end());
}

// The search includes inactive objects, since a button may be switched off when it is wired.
// Content that is null or has no Button is skipped.
void QuestionPopup::WireButton(SceneObject* content, void (QuestionPopup::*click)()) {
    if (auto* button = content ? content->Below<Button>(Inactive::Include) : nullptr)
        button->clicked.Subscribe(this, click);
}

void QuestionPopup::OnStart() {
    SetEnabled(false);
    Host()->SetActive(false);
}

void QuestionPopup::ShowPopup(std::string title, std::string message, std::string ok, std::string cancel,
                              std::function<void()> onOk, std::function<void()> onCancel) {
    if (isShowed) return;
    if (useUpperCase)
        for (std::string* text : {&title, &message, &ok, &cancel}) *text = Upper(*text);
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(false);
    // A previous popup may still be playing its hide animation with OnUpdate waiting to deactivate
    // the object; left enabled, it could switch off the popup that opens now.
    SetEnabled(false);
    Host()->SetActive(true);
    isShowed = IsShowed = true;
    titleText->SetText(title);
    messageText->SetText(message);
    okText->SetText(ok);
    cancelText->SetText(cancel);
    // Has to come before the callback is moved into its member below, as it tests the parameter.
    buttonCancelContent->SetActive(bool(onCancel));
    buttonOkContent->SetActive(!ok.empty());
    OnOkAction = std::move(onOk);
    OnCancelAction = std::move(onCancel);
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
    PlaySfx(SfxManager::ClipType::buttonSlide);
}

void QuestionPopup::ShowPopup(const std::string& title, const std::string& message, const std::string& ok) {
    ShowPopup(title, message, ok, "", nullptr, nullptr);
}

void QuestionPopup::ShowPopup(const std::string& title, const std::string& message, int time,
                              std::function<void()> onTimerEnd) {
    if (isShowed) return;  // its countdown must not reach another popup
    std::string cancel = LocalizeString::GetLocalize("cancel", "cancel");
    if (useUpperCase) cancel = Upper(cancel);
    // The empty OK text hides that button, while passing a handler is what makes the Cancel button
    // appear. The end action is stored only afterwards and runs from HidePopup, so a click on
    // Cancel triggers it too.
    ShowPopup(title, message, "", cancel, nullptr,
              Handler<>(this, &QuestionPopup::StopPopupTimer));
    OnTimerEndAction = std::move(onTimerEnd);
    StartRoutine(Countdown(std::max(time, 1), cancel), CountdownRoutine);
}

/// The word isn't read back from the label, where it may stand in drawing order.
Routine QuestionPopup::Countdown(int seconds, std::string label) {
    // With 3 seconds the label shows 3 for a quarter second, then 3, 2, 1 and 0 for a second each,
    // in real time, before the popup closes.
    const auto write = [this, label](int left) { cancelText->SetText(Format("{0} ({1:N0})", label, left)); };
    write(seconds);
    co_await RealSeconds(0.25);
    while (seconds >= 0) {
        write(seconds--);
        co_await RealSeconds(1);
    }
    HidePopup();
}

void QuestionPopup::StopPopupTimer() {
    StopRoutine(CountdownRoutine);
}

void QuestionPopup::ClickedOk() {
    // Works on a copy because HidePopup clears the member, even if the action itself calls it. The
    // popup still counts as open here, so a ShowPopup from the action is refused unless it was
    // hidden first.
    if (const auto action = OnOkAction) action();
    HidePopup();
    PlaySfx(SfxManager::ClipType::buttonDown);
}

void QuestionPopup::ClickedCancel() {
    if (const auto action = OnCancelAction) action();
    HidePopup();
    PlaySfx(SfxManager::ClipType::buttonDown);
}

void QuestionPopup::HidePopup() {
    if (!isShowed) return;
    StopPopupTimer();
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(true);
    // Cleared before the end action runs, or ShowPopup would refuse a popup opened from there.
    isShowed = IsShowed = false;
    SetEnabled(true);
    OnOkAction = OnCancelAction = nullptr;
    // Last: it may open the next popup.
    if (const auto action = std::exchange(OnTimerEndAction, nullptr)) action();
}

void QuestionPopup::OnUpdate() {
    // One finished rect animation is enough to deactivate the object; image animations aren't
    // consulted and null entries don't count.
    const auto hasArrived = [](const auto& anim) { return anim && (anim->show || !anim->IsAnimating()); };
    if (!std::ranges::any_of(guiRectAnims, hasArrived)) return;
    SetEnabled(false);
    Host()->SetActive(false);
}

DESCRIBE(QuestionPopup, Component) {
    FIELDS(guiRectAnims, guiImageAnims, useUpperCase, titleText, messageText, okText, cancelText, buttonOkContent,
           buttonCancelContent);
    OPERATIONS(HidePopup, ClickedOk, ClickedCancel, StopPopupTimer);
}
