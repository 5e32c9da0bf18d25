/*
 * Fades an image, and on request a whole group, between a shown and a hidden look. Show and Hide
 * set the direction and the start time and enable the component; OnUpdate then moves the look
 * frame by frame and, on arrival, disables the component and raises the end event. The immediate
 * variants reach the same end state within the call. Showing, hiding and setting a colour run
 * Create first, so they may come before OnCreate.
 */
#include "game/core/ui/GuiImageAnim.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiGraphic.h"
#include "engine/ui/UiGroup.h"

using namespace engine;

namespace {
constexpr const char* ShowTag = "+++SHOW+++ ";
constexpr const char* HideTag = "---HIDE--- ";
}  // namespace

void GuiImageAnim::LogOperation(const char* tag, const char* operation) const {
    if (DEBUG)
        Log::Info(Format("{0}GuiImageAnim.{1}(), awaked = {2}, show = {3}, name = {4}", tag, operation, created, show,
                         ObjectName()));
}

// Runs once, for OnCreate or for the first operation, whichever comes earlier. A second run could
// take a half faded colour for the shown one.
void GuiImageAnim::Create() {
    if (created) return;
    LogOperation("", "Create");
    created = true;
    image = Get<UiGraphic>();
    button = Get<Button>();
    if (image) {
        showColor = image->color;
        // Has to be read before the first TakeTaps(false), which overwrites the scene's setting.
        tookPointer = image->takesPointer;
    }
    hideColor = showColor.WithAlpha(0);
    if (useCanvasGroup) canvasGroup = Host()->GetOrAdd<UiGroup>();
    if (hideImmediatelyAtCreation) {
        show = false;
        // With show already false, a full share lands on the hidden look. No events are raised for
        // this initial hiding.
        SetAnimColor(1);
        TakeTaps(false);
        if (disableObjectOnHide) Host()->SetActive(false);
        SetImage(false);
    }
    if (ignoreImageComponent && image) image->SetEnabled(false);
    isAnimating = false;
    // At rest the component needs no updates; StartFading enables it again.
    SetEnabled(false);
}

void GuiImageAnim::Show() {
    LogOperation(ShowTag, "Show");
    Create();
    OnShowStartEvent.Raise();
    TakeTaps(true);
    StartFading(true);
    SetImage(true);
    if (disableObjectOnHide) Host()->SetActive(true);
}

void GuiImageAnim::ShowNow(const char* operation) {
    LogOperation(ShowTag, operation);
    Create();
    OnShowStartEvent.Raise();
    TakeTaps(true);
    isAnimating = false;
    show = true;
    SetAnimColor(1);
    SetImage(true);
    if (disableObjectOnHide) Host()->SetActive(true);
    OnShowEndEvent.Raise();
}

void GuiImageAnim::Hide() {
    LogOperation(HideTag, "Hide");
    Create();
    OnHideStartEvent.Raise();
    TakeTaps(false);
    StartFading(false);
}

void GuiImageAnim::HideImmediately() {
    LogOperation(HideTag, "HideImmediately");
    Create();
    OnHideStartEvent.Raise();
    show = false;
    SetAnimColor(1);
    BeHidden();
}

void GuiImageAnim::StartFading(bool toShow) {
    isAnimating = true;
    show = toShow;
    tmpTime = Clock::RealTime();
    SetEnabled(true);
}

// A fade counts as finished when the image's alpha is less than 0.03 from its goal, and a step
// with the full share closes the gap. Without an image there is no alpha to compare, so the first
// update finishes the fade, also for the group.
void GuiImageAnim::OnUpdate() {
    const float goal = show ? showColor.a : 0;
    // The share applies to the colour of the moment, not to the one at the start: at speed 0.5, a
    // frame 0.2 seconds into the fade covers a tenth of what is left.
    if (image && std::fabs(image->color.a - goal) >= 0.03f)
        return SetAnimColor(float(Clock::RealTime() - tmpTime) * speed);
    SetAnimColor(1);
    if (!show) return BeHidden();
    isAnimating = false;
    SetEnabled(false);
    TakeTaps(true);
    OnShowEndEvent.Raise();
}

void GuiImageAnim::BeHidden() {
    isAnimating = false;
    SetEnabled(false);
    TakeTaps(false);
    SetImage(false);
    if (disableObjectOnHide) Host()->SetActive(false);
    OnHideEndEvent.Raise();
}

void GuiImageAnim::SetColor(const Color& newShowColor) {
    if (DEBUG)
        Log::Info(Format("GuiImageAnim.SetColor(), newShowColor = RGBA({0:F3}, {1:F3}, {2:F3}, {3:F3})", newShowColor.r,
                         newShowColor.g, newShowColor.b, newShowColor.a, Locale::Invariant()));
    Create();
    showColor = newShowColor;
    hideColor = newShowColor.WithAlpha(0);
    // This also cuts a fade short: the image now has the alpha of its goal, so the next update
    // ends the fade.
    if (image) image->color = show ? showColor : hideColor;
}

void GuiImageAnim::SetAnimColor(float factor) {
    if (DEBUG) Log::Info(Format("GuiImageAnim.SetAnimColor(), factor = {0}", factor, Locale::Invariant()));
    const float share = Clamp01(factor);
    if (canvasGroup) canvasGroup->alpha = Lerp(canvasGroup->alpha, show ? 1 : 0, share);
    if (image) image->color = Lerp(image->color, show ? showColor : hideColor, share);
}

void GuiImageAnim::SetImage(bool on) {
    if (image && !ignoreImageComponent) image->SetEnabled(on);
}

/// A shade that fades away lets the finger through to what comes back behind it.
void GuiImageAnim::TakeTaps(bool on) {
    if (button) button->interactable = on;
    if (image) image->takesPointer = on && tookPointer;
}

DESCRIBE(GuiImageAnim, Component) {
    FIELDS(DEBUG, speed, hideImmediatelyAtCreation, disableObjectOnHide, useCanvasGroup, ignoreImageComponent,
           OnShowStartEvent, OnShowEndEvent, OnHideStartEvent, OnHideEndEvent);
    OPERATIONS(Show, ShowWithoutAnim, ShowImmediately, Hide, HideImmediately, SetAnimColor);
}
