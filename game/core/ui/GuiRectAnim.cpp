/*
 * Slides a panel between its show position and a hide position, which lies past a canvas edge or
 * at a given distance. Show and Hide choose the goal, note the time and enable the component;
 * OnUpdate approaches the goal until Arrive settles the panel, runs the callback and raises the
 * end event. Related panels, images and objects are taken along. The positions are known after
 * Create, which needs a canvas above, so showing and hiding try it first and give up without one.
 * FollowScreen shifts the stored positions when the parent's size changes.
 */
#include "game/core/ui/GuiRectAnim.h"

#include "engine/core/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiGroup.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"

using namespace engine;

static Vector2 ParentSize(const UiRect& rect) {
    const UiRect* parent = UiRect::Of(rect.Host()->Parent());
    return parent ? parent->Size() : Vector2();
}

bool GuiRectAnim::Create() {
    if (created) return true;
    Canvas* canvas = Canvas::Above(Host());
    if (!canvas) {
        Host()->SetActive(false);
        Log::Error("canvas==null " + ObjectName());
        return false;
    }
    // Set before the rest, because UpdateHidePos and Show call Create themselves and would
    // otherwise recurse.
    created = true;
    myButton = Get<Button>();
    canvasRect = canvas->Area();
    trans = UiRect::Of(Host());
    parentSize = ParentSize(*trans);
    showPosLocal = Host()->LocalPosition();
    hidePos = showPosLocal + Vector3(hideOrDeltaPos);
    if (showShowAnimAtCreation) {
        UpdateHidePos();
        Host()->SetLocalPosition(hidePos);
        Show();
    }
    // For the custom direction this line gives hidePosLocal its first value, since UpdateHidePos
    // leaves it alone in that case.
    hidePosLocal = hidePos;
    if (hideImmediatelyAtCreation) {
        UpdateHidePos();
        show = false;
        Host()->SetLocalPosition(hidePosLocal);
        if (disableObjectOnHide) Host()->SetActive(false);
    }
    // A show started above still needs its updates; otherwise the component rests until
    // StartMoving.
    if (!showShowAnimAtCreation) {
        isAnimating = false;
        SetEnabled(false);
    }
    return true;
}

GuiRectAnim::AnimDirection GuiRectAnim::oppositeDirection() const {
    switch (myDirection) {
        case AnimDirection::up:
            return AnimDirection::down;
        case AnimDirection::down:
            return AnimDirection::up;
        case AnimDirection::right:
            return AnimDirection::left;
        case AnimDirection::left:
            return AnimDirection::right;
        default:
            return AnimDirection::custom;
    }
}

Vector2 GuiRectAnim::EdgeOffset(AnimDirection edge) const {
    // Half of both sizes takes a panel from the canvas centre to just outside the edge. With a
    // canvas 1000 wide, a panel 200 wide and a zakladka of 0.01 that is 1200 * 0.51 = 612, so 12
    // units of margin.
    const Vector2 away = (canvasRect->Size() + trans->Size()) * (zakladka + 0.5f);
    switch (edge) {
        case AnimDirection::up:
            return {0, away.y};
        case AnimDirection::down:
            return {0, -away.y};
        case AnimDirection::right:
            return {away.x, 0};
        default:
            return {-away.x, 0};
    }
}

void GuiRectAnim::UpdateHidePos() {
    if (!Create()) return;
    if (myDirection == AnimDirection::custom) {
        oppositeHidePosLocal = -hidePos;
        return;
    }
    // Edge directions are computed anew from the present sizes and replace what hideOrDeltaPos and
    // the hide positions held.
    hideOrDeltaPos = EdgeOffset(myDirection);
    hidePos = hidePosLocal = showPosLocal + Vector3(hideOrDeltaPos);
    oppositeHidePosLocal = showPosLocal + Vector3(EdgeOffset(oppositeDirection()));
}

void GuiRectAnim::Show(std::function<void()> onComplete) {
    if (!Create()) return;
    if (fixFirstShow) {
        fixFirstShow = false;
        UpdateHidePos();
        show = false;
        Host()->SetLocalPosition(hidePos);
    }
    // A show still under way counts as shown too: the new callback runs at once without waiting
    // for the arrival, and a callback from the earlier call is dropped without being run.
    if (show) {
        onShowEndAction = onHideEndAction = nullptr;
        if (onComplete) onComplete();
        return;
    }
    // The panel may have left by the other side, but it comes in from its usual one.
    if (useOppositeExitDirection) Host()->SetLocalPosition(hidePosLocal);
    onShowEndAction = std::move(onComplete);
    onHideEndAction = nullptr;
    StartMoving(true);
    if (disableObjectOnHide) Host()->SetActive(true);
    OnShowStartEvent.Raise();
    ShowAll(relatedRectAnims);
    ShowAll(relatedImageAnims);
    SetAllActive(relatedObjects, true);
    CancelDelayedShow();
}

void GuiRectAnim::Show(float delay) {
    if (Approximately(delay, 0)) return Show();
    // The game manager does the waiting, so without one the call has no effect. Object and method
    // identify the handler, which is how CancelDelayedShow takes back the same one.
    if (auto* game = GameManager::Instance()) game->InvokeAfter(Handler<>(this, &GuiRectAnim::ShowAfterDelay), delay);
}

void GuiRectAnim::CancelDelayedShow() {
    if (auto* game = GameManager::Instance()) game->CancelInvokeAfter(Handler<>(this, &GuiRectAnim::ShowAfterDelay));
}

void GuiRectAnim::ShowImmediately() {
    if (!Create()) return;
    SetButton(true);
    TakeTaps(true);
    isAnimating = false;  // a movement under way ends in the next frame
    show = true;
    Host()->SetLocalPosition(showPosLocal);
    if (disableObjectOnHide) Host()->SetActive(true);
    OnShowStartEvent.Raise();
    ShowAllImmediately(relatedRectAnims);
    ShowAllImmediately(relatedImageAnims);
    SetAllActive(relatedObjects, true);
    OnShowEndEvent.Raise();
    CancelDelayedShow();
}

void GuiRectAnim::Hide(std::function<void()> onComplete) {
    if (!Create()) return;
    OnHideStartEvent.Raise();
    HideAll(relatedRectAnims);
    HideAll(relatedImageAnims);
    SetAllActive(relatedObjects, false);
    UpdateHidePos();
    // A show that is cut short never arrives, so its callback is dropped without being run.
    onShowEndAction = nullptr;
    onHideEndAction = std::move(onComplete);
    StartMoving(false);
    CancelDelayedShow();
}

void GuiRectAnim::HideImmediately() {
    if (!Create()) return;
    // Comes before the jump, because Goal depends on the direction and the hide positions that
    // Hide has just set.
    Hide();
    // Straight to where the movement ends: a panel that leaves by the other side must not cross the screen.
    Host()->SetLocalPosition(Goal());
    if (disableObjectOnHide) Host()->SetActive(false);
    HideAllImmediately(relatedRectAnims);
    HideAllImmediately(relatedImageAnims);
    SetAllActive(relatedObjects, false);
}

// Restarts the clock even when a movement turns round halfway, so the steps begin small again. The
// button is off both ways, and for a show Arrive gives it back.
void GuiRectAnim::StartMoving(bool toShow) {
    SetButton(false);
    TakeTaps(toShow);
    isAnimating = true;
    show = toShow;
    tmpTime = Clock::RealTime();
    SetEnabled(true);
}

Vector3 GuiRectAnim::Goal() const {
    if (show) return showPosLocal;
    return useOppositeExitDirection ? oppositeHidePosLocal : hidePosLocal;
}

void GuiRectAnim::OnUpdate() {
    const Vector3 position = Host()->LocalPosition(), goal = Goal();
    // At speed 0.5 a frame 0.2 seconds after the start covers a tenth of the way left, and one at
    // 0.4 seconds a fifth. Arrive closes the last gap, so the panel ends exactly on its goal.
    if (Distance(position, goal) < 0.03f) return Arrive();
    // The steps grow with the time under way.
    Host()->SetLocalPosition(Lerp(position, goal, float(Clock::RealTime() - tmpTime) * speed));
}

void GuiRectAnim::Arrive() {
    // The state is settled before any callback or event, because those may start the next
    // movement, and disabling the component afterwards would stop it.
    isAnimating = false;
    Host()->SetLocalPosition(Goal());
    SetEnabled(false);
    if (show) {
        SetButton(true);
        RunOnce(onShowEndAction);
        OnShowEndEvent.Raise();
    } else {
        if (disableObjectOnHide) Host()->SetActive(false);
        RunOnce(onHideEndAction);
        OnHideEndEvent.Raise();
    }
}

void GuiRectAnim::RunOnce(std::function<void()>& action) {
    // The member is emptied before the call, so an action that stores a new callback for the next
    // movement does not lose it.
    if (const auto taken = std::exchange(action, nullptr)) taken();
}

void GuiRectAnim::SetButton(bool interactable) {
    if (myButton && !dontChangeButton) myButton->interactable = interactable;
}

/// On its way out a panel belongs to nobody: the finger reaches what comes behind it.
void GuiRectAnim::TakeTaps(bool on) {
    // The group is fetched or added by the first hide; until then nothing was blocked and there is
    // nothing to give back.
    if (!group && on) return;
    if (!group) {
        group = Host()->GetOrAdd<UiGroup>();
        tookTaps = group->blocksInput;
    }
    group->blocksInput = on && tookTaps;
}

void GuiRectAnim::RefreshHidePos(Vector2 deltaPos, bool setHidePos) {
    if (!Create()) return;
    hidePos = hidePosLocal = showPosLocal + Vector3(deltaPos);
    if (setHidePos && !isAnimating) Host()->SetLocalPosition(hidePos);
}

void GuiRectAnim::SetShowPosition(const Vector3& position) {
    if (!created) return;
    showPosLocal = position;
    UpdateHidePos();
}

void GuiRectAnim::EditPositions(const Vector3& delta) {
    if (created) {
        showPosLocal += delta;
        hidePosLocal += delta;
    }
    Host()->Move(delta);
}

void GuiRectAnim::EditHideDeltaPosition(Vector2 delta) {
    hideOrDeltaPos += delta;
    hidePosLocal += Vector3(delta);
}

void GuiRectAnim::FollowScreen() {
    if (!created) return;
    const UiRect* parent = UiRect::Of(Host()->Parent());
    const Vector2 size = ParentSize(*trans);
    const Vector2 anchor = trans->AnchorLow() + (trans->AnchorHigh() - trans->AnchorLow()) * trans->Pivot();
    // The anchor point moves with the parent's size, measured from the parent's pivot. A panel
    // anchored at 1 in a parent with its pivot at 0.5 that grows by 200 moves (1 - 0.5) * 200 =
    // 100 units.
    const Vector3 way = parent ? (anchor - parent->Pivot()) * (size - parentSize) : Vector2();
    parentSize = size;
    // Tested before the stored positions change, or the shift would count twice. A hidden panel
    // resting at its shifted goal is put on the new one below, since the edge distance depends on
    // the canvas size as well.
    const bool isAway = !show && Distance(Host()->LocalPosition(), Goal() + way) < 1;
    showPosLocal += way;
    hidePosLocal += way;
    // UpdateHidePos computes hidePos anew for the edges but not for the custom direction, which
    // needs the shift here.
    if (myDirection == AnimDirection::custom) hidePos += way;
    UpdateHidePos();
    if (isAway) Host()->SetLocalPosition(Goal());
}

void PanelsFollowScreen::OnRectChanged() {
    // Inactive panels are included, as one that was switched off on hiding would otherwise come
    // back to its old place.
    for (GuiRectAnim* panel : Host()->AllBelow<GuiRectAnim>(Inactive::Include)) panel->FollowScreen();
}

ENUM(GuiRectAnim::AnimDirection, up, down, right, left, custom);

DESCRIBE(GuiRectAnim, Component) {
    FIELDS(myDirection, useOppositeExitDirection, hideOrDeltaPos, speed, hideImmediatelyAtCreation,
           showShowAnimAtCreation, disableObjectOnHide, dontChangeButton, zakladka, relatedRectAnims, relatedImageAnims,
           relatedObjects, OnShowStartEvent, OnShowEndEvent, OnHideStartEvent, OnHideEndEvent, fixFirstShow);
    // Show and Hide are overloaded; the casts choose the versions without arguments.
    OPERATION_AS(Show, static_cast<void (GuiRectAnim::*)()>(&GuiRectAnim::Show));
    OPERATION_AS(Hide, static_cast<void (GuiRectAnim::*)()>(&GuiRectAnim::Hide));
    OPERATIONS(ShowImmediately, HideImmediately);
    NEEDS(UiRect);
}
DESCRIBE(PanelsFollowScreen, Component) {}
