/*
 * Turns the touches of a frame into calls on takers, canvas elements and shapes in the world. Run
 * drops what has become hidden, lets Look record what lies under the fingers, and then begins,
 * drags or ends the press of each touch. Presses in `state` last from frame to frame, while the
 * fingers are rebuilt in each run. A taker keeps a press from the canvases, but the shape in the
 * world hears of it either way.
 */
#include "engine/ui/PointerStep.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/physics/Physics.h"
#include "engine/render/Camera.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPicture.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiInput.h"

namespace engine {

Static<PointerStep::State> PointerStep::state;

namespace {

// Built on first use, because POINTER_TAKER adds to it while statics of other source files are
// initialised, in no fixed order. It is never deleted, so it also outlasts the destructors of
// statics.
std::array<std::vector<PointerTaker>, size_t(PointerOrder::Count)>& Takers() {
    static auto* takers = new std::array<std::vector<PointerTaker>, size_t(PointerOrder::Count)>;
    return *takers;
}

// ScreenDraw is asked before Panels, and within one order the taker added first wins. The result
// points into a vector and is kept in the press, so no taker may be added while a finger is down.
const PointerTaker* TakerAt(Vector2 position) {
    for (const auto& order : Takers())
        for (const PointerTaker& taker : order)
            if (taker.isOver(position)) return &taker;
    return nullptr;
}

/// Also where something that is no UI lies in front.
bool IsOverUiTaker(Vector2 position) {
    for (const auto& order : Takers())
        for (const PointerTaker& taker : order)
            if (taker.countsAsUi && taker.isOver(position)) return true;
    return false;
}

bool Implements(const SceneObject& object, Callback callback) {
    return std::ranges::any_of(object.Components(),
                               [&](const Component* c) { return c->GetType().Overrides(callback); });
}

// The search starts with the object itself and gives null when nothing up to the root implements
// the callback.
SceneObject* NearestWith(Callback callback, SceneObject* object) {
    while (object && !Implements(*object, callback)) object = object->Parent();
    return object;
}

/// What a drag beginning on an element scrolls: nothing when something on the way up wants the drags itself.
ScrollView* ScrolledFrom(SceneObject* object) {
    for (; object; object = object->Parent()) {
        // The view is asked before the drag callback, so a ScrollView that implements
        // OnPointerDrag itself is still found.
        if (auto* view = object->Get<ScrollView>(); view && view->CanInteract()) return view;
        if (Implements(*object, Callback::OnPointerDrag)) return nullptr;
    }
    return nullptr;
}

// Measured on the canvas, not in pixels, from the place of the press. A finger that went from
// (100, 100) to (106, 108) has gone exactly 10 units, which is not yet far.
bool HasGoneFar(const ScrollView& view, const PointerEvent& event) {
    constexpr float canvasUnits = 10;
    const UiRect* canvas = Canvas::Above(view.Host())->Root()->Area();
    Vector2 from, to;
    return canvas->FromScreen(event.pressPosition, from) && canvas->FromScreen(event.position, to) &&
           Distance(from, to) > canvasUnits;
}

Collider* ShapeAt(Vector2 pixel) {
    const auto* view = Camera::Main();
    if (!view) return nullptr;
    const Ray sight = view->ScreenRay(pixel);
    const std::optional<engine::Hit> hit = Physics::Ray(sight.origin, sight.direction);
    return hit ? hit->collider : nullptr;
}

TakenPointer Taken(const PointerEvent& event) {
    return {event.id, event.position, event.pressPosition, event.delta};
}

void Tell(SceneObject* object, Callback callback, PointerStep::Call call, const PointerEvent& event) {
    if (object) object->Tell(callback, [&](Component& component) { (component.*call)(event); });
}

}  // namespace

void PointerTakers::Add(PointerOrder order, const PointerTaker& taker) {
    Takers()[size_t(order)].push_back(taker);
}

void PointerStep::Run() {
    if (!Selected()) state.selected = nullptr;  // what was hidden does not come back selected
    const UiInput* input = UiInput::Current();
    const bool acceptsInput = input && input->acceptInput;
    for (Press& press : state.presses) {
        // Hidden objects go first, so that letting go of the canvas below tells them no release.
        ForgetHidden(press);
        // The canvas part ends with a release and no click; taker and shape keep their press.
        if (!acceptsInput) LetGoOfCanvas(press);
    }
    // All fingers are looked up before the first handler runs, so what one finger sets off does
    // not change what another one hits in this frame.
    Look(acceptsInput);

    for (const Finger& finger : state.fingers) {
        const Touch& touch = finger.touch;
        if (touch.phase == TouchPhase::Began) Begin(finger);
        const auto press = std::ranges::find(state.presses, touch.id, [](const Press& p) { return p.event.id; });
        // A touch that has just begun only gets its press in this run; drags and the end follow in
        // later ones. A touch without a press is passed over.
        if (press == state.presses.end() || touch.phase == TouchPhase::Began) continue;

        press->event.position = touch.position;
        press->event.delta = touch.delta;
        // Before the end, so that the last movement arrives ahead of the release.
        if (touch.delta.x != 0 || touch.delta.y != 0) Drag(*press);
        const bool isCancelled = touch.phase == TouchPhase::Cancelled;
        if (isCancelled || touch.phase == TouchPhase::Ended) {
            End(*press, finger, isCancelled);
            state.presses.erase(press);
        }
    }
}
PHASE_HOOK(Phase::Pointer, PointerStep::Run);

void PointerStep::Look(bool acceptsInput) {
    state.fingers.clear();
    if (Input::Presses().empty()) return;
    const CanvasPicture canvases = acceptsInput ? CanvasPicture::Take() : CanvasPicture();
    for (const Touch& touch : Input::Presses()) {
        Finger finger{touch, TakerAt(touch.position), canvases.Hit(touch.position)};
        // Taken before the hit is dropped below: an element behind a taker still makes the finger
        // count as over UI, even if the taker itself does not count.
        finger.isOverUi = finger.hit || IsOverUiTaker(touch.position);
        if (finger.taker) finger.hit = nullptr;
        state.fingers.push_back(finger);
    }
}

void PointerStep::Begin(const Finger& finger) {
    Press& press = state.presses.emplace_back();
    const Vector2 position = finger.touch.position;
    press.event = {finger.touch.id, position, position, {}, finger.hit};
    press.taker = finger.taker;
    // A press anywhere takes the selection away; only PressCanvas may set a new one.
    state.selected = nullptr;
    // The hit dates from Look, and handlers of an earlier finger may have hidden it since, hence
    // the second check of IsActive.
    if (press.taker)
        press.taker->down(Taken(press.event));
    else if (finger.hit && finger.hit->IsActive())
        PressCanvas(press, *finger.hit);
    PressWorld(press);
}

void PointerStep::PressCanvas(Press& press, SceneObject& hit) {
    press.holder = NearestWith(Callback::OnPointerDown, &hit);
    press.clickable = NearestWith(Callback::OnPointerClick, &hit);
    // Only the click is withheld; the press, the drags and the release still reach the holder.
    if (IsMeantForAnother(press)) press.clickable = nullptr;
    press.scrollView = ScrolledFrom(&hit);
    state.selected = press.holder ? press.holder->Get<UiControl>() : nullptr;
    Tell(press.holder, Callback::OnPointerDown, &Component::OnPointerDown, press.event);
}

/// A quick row of taps on one place is for what lay there when it began, not for a page that came between.
bool PointerStep::IsMeantForAnother(const Press& press) {
    constexpr double pause = 0.5;     // seconds that end a row
    constexpr double patience = 1.2;  // whoever taps on and on means what he sees by now
    constexpr float width = 0.07f;    // of the place, as a share of the screen's
    const double now = Clock::RealTime();
    const Vector2 position = press.event.position;
    SceneObject* control = press.clickable ? press.clickable : press.holder;
    // `time` moves on with each tap of a row, `heard` only while the same control lies there. If
    // the control changes after a tap at 0 s, taps at 0.3, 0.6 and 0.9 s are withheld, and the one
    // at 1.2 s starts a new row and counts.
    std::erase_if(state.tapped,
                  [&](const Tapped& tap) { return now - tap.time >= pause || now - tap.heard >= patience; });
    // On a screen 1000 pixels wide, taps less than about 70 pixels from the first one belong to
    // its row. The stored position stays that of the first tap, so a row cannot wander.
    const auto before = std::ranges::find_if(state.tapped, [&](const Tapped& tap) {
        return Distance(tap.position, position) < Device::facts.screenSize.x * width;
    });
    if (before != state.tapped.end()) {
        before->time = now;
        if (before->control != control) return true;
        before->heard = now;
        return false;
    }
    // A tap on nothing starts no row, though within a row it counts as another control.
    if (control) state.tapped.push_back({position, now, now, control});
    return false;
}

void PointerStep::PressWorld(Press& press) {
    press.shape = ShapeAt(press.event.position);
    TellWorld(press, Callback::OnPointerDown, &Component::OnPointerDown);
}

void PointerStep::TellWorld(const Press& press, Callback callback, Call call) {
    if (!press.shape) return;
    // A copy, since the target here is the shape's object, while the press keeps the canvas
    // element as its target.
    PointerEvent event = press.event;
    event.target = press.shape->Host();
    Tell(event.target, callback, call, event);
}

void PointerStep::Drag(Press& press) {
    const PointerEvent& event = press.event;
    if (press.taker) press.taker->dragged(Taken(event));
    // Once the finger has gone far, the press stays a scroll even if the finger returns, and no
    // click follows.
    if (press.scrollView && !press.isScrolling && HasGoneFar(*press.scrollView, event)) {
        press.isScrolling = true;
        press.clickable = nullptr;
    }
    // Only this frame's step is scrolled, not the way up to the threshold: with three steps of 4
    // units in one direction, the content first moves in the third, by 4.
    if (press.scrollView && press.isScrolling) press.scrollView->Drag(event.position - event.delta, event.position);
    Tell(press.holder, Callback::OnPointerDrag, &Component::OnPointerDrag, event);
    TellWorld(press, Callback::OnPointerDrag, &Component::OnPointerDrag);
}

void PointerStep::End(Press& press, const Finger& finger, bool isCancelled) {
    const PointerEvent event = press.event;
    if (press.taker) press.taker->up(Taken(event));
    // Settled before LetGoOfCanvas clears `clickable`. A finger that ends over a taker has no hit
    // and so makes no click.
    const bool isClick = !isCancelled && press.clickable && finger.hit && finger.hit->IsBelow(press.clickable);
    const Ref<SceneObject> clicked = isClick ? press.clickable : nullptr;
    LetGoOfCanvas(press);
    Tell(clicked, Callback::OnPointerClick, &Component::OnPointerClick, event);

    // The shape is looked up before the release is told, because a handler may move the shape or
    // the camera.
    const bool isShapeClick = !isCancelled && press.shape && ShapeAt(event.position) == press.shape;
    TellWorld(press, Callback::OnPointerUp, &Component::OnPointerUp);
    if (isShapeClick) TellWorld(press, Callback::OnPointerClick, &Component::OnPointerClick);
}

// The holder is taken out before it is told, so a later call, as from End after input was switched
// off, tells no second release.
void PointerStep::LetGoOfCanvas(Press& press) {
    const Ref<SceneObject> holder = std::exchange(press.holder, nullptr);
    press.clickable = nullptr;
    press.scrollView = nullptr;
    Tell(holder, Callback::OnPointerUp, &Component::OnPointerUp, press.event);
}

// Unlike LetGoOfCanvas, this drops objects without telling them a release.
void PointerStep::ForgetHidden(Press& press) {
    const auto isHidden = [](const SceneObject* object) { return !object || !object->IsActive(); };
    if (isHidden(press.holder)) press.holder = nullptr;
    if (isHidden(press.clickable)) press.clickable = nullptr;
    if (press.scrollView && !press.scrollView->IsOn()) press.scrollView = nullptr;
    if (press.shape && isHidden(press.shape->Host())) press.shape = nullptr;
}

bool PointerStep::IsOver(int id) {
    return std::ranges::any_of(state.fingers, [id](const Finger& finger) {
        return finger.isOverUi && (id == UiInput::Primary ? finger.touch.isPrimary : finger.touch.id == id);
    });
}

bool PointerStep::Holds(const SceneObject& object) {
    return std::ranges::any_of(state.presses, [&](const Press& press) { return press.holder == &object; });
}

// A control hidden since the last run already reads as null here; if it is still hidden in the
// next run, Run forgets it for good.
UiControl* PointerStep::Selected() {
    return state.selected && state.selected->Host()->IsActive() ? state.selected.Get() : nullptr;
}

}  // namespace engine
