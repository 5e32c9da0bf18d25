#include "engine/panels/Document.h"
#include "engine/panels/Finger.h"
#include "engine/panels/PanelPicture.h"
#include "engine/panels/ScrollView.h"
#include "engine/panels/Slider.h"
#include "engine/ui/PointerTakers.h"

namespace engine::panels {

namespace {

/// What a finger holds from its press to its release.
struct Press {
    int id;
    std::weak_ptr<Element> clickable;  ///< gets the click when the finger is still over it at the end
    std::weak_ptr<Slider> slider;
    float trackStart = 0, trackEnd = 0;  ///< of the slider, screen pixels
    std::weak_ptr<ScrollView> scrollView;
    bool isScrolling = false;
};
Static<std::vector<Press>> presses;

/// The nearest one from an element upward.
template <class Kind = Element, class Wanted>
std::shared_ptr<Kind> Nearest(Element* element, Wanted isWanted) {
    for (; element; element = element->Parent())
        if (auto* kind = dynamic_cast<Kind*>(element); kind && isWanted(*kind))
            return std::static_pointer_cast<Kind>(kind->shared_from_this());
    return nullptr;
}

/// Nothing above switches the element off.
bool IsUsable(Element& element) {
    return !Nearest(&element, [](const Element& one) { return !one.IsEnabled(); });
}

/// The track stays where it was when the finger came down: the value may well change the size of the panel.
void MoveKnob(const Press& press, Slider& slider, Vector2 pixel) {
    slider.MoveKnobTo(InverseLerp(press.trackStart, press.trackEnd, pixel.x));
}

Vector2 InPanel(const Element& element, Vector2 pixel) {
    return *element.ScreenToPanel(FromTop(pixel));
}

/// The popup of an open dropdown; until it is closed it gets all presses.
std::shared_ptr<Element> OpenPopup() {
    for (const Ref<Document>& document : Document::Shown())
        if (auto popup = document->Top()->Child(1)) return popup;
    return nullptr;
}

bool IsOverPanel(Vector2 pixel) {
    return OpenPopup() || PanelPicture::At(pixel);
}

void PressPanel(const TakenPointer& pointer) {
    const std::shared_ptr<Element> hit = PanelPicture::At(pointer.position);
    if (const auto popup = OpenPopup(); popup && (!hit || !hit->IsBelow(popup.get()))) return popup->RemoveFromParent();
    if (!hit || !IsUsable(*hit)) return;

    Press& press = presses.emplace_back(Press{pointer.id});
    press.clickable = Nearest(hit.get(), [](const Element& one) { return !one.clicked.IsEmpty(); });
    const Vector2 point = InPanel(*hit, pointer.position);
    press.slider = Nearest<Slider>(hit.get(), [&](const Slider& one) { return one.IsOnTrack(point); });
    if (const auto slider = press.slider.lock()) {
        const Rect track = slider->TrackArea();
        const float unitsInPixel = InPanel(*hit, {1, 0}).x;
        press.trackStart = track.x / unitsInPixel;
        press.trackEnd = track.Right() / unitsInPixel;
        MoveKnob(press, *slider, pointer.position);
    } else {
        press.scrollView = Nearest<ScrollView>(hit.get(), [](const ScrollView&) { return true; });
    }
    if (const auto heard = Nearest(hit.get(), [](const Element& one) { return !one.pressed.IsEmpty(); }))
        heard->pressed.Raise();
}

void DragPanel(const TakenPointer& pointer) {
    const auto press = std::ranges::find(presses, pointer.id, &Press::id);
    if (press == presses.end()) return;
    if (const auto slider = press->slider.lock(); slider && slider->IsAttached())
        return MoveKnob(*press, *slider, pointer.position);
    const auto view = press->scrollView.lock();
    if (!view || !view->IsAttached()) return;
    constexpr float still = 10;
    const Vector2 now = InPanel(*view, pointer.position);
    press->isScrolling |= Distance(now, InPanel(*view, pointer.pressPosition)) > still;
    if (press->isScrolling) view->Drag(now - InPanel(*view, pointer.position - pointer.delta));
}

void ReleasePanel(const TakenPointer& pointer) {
    const auto place = std::ranges::find(presses, pointer.id, &Press::id);
    if (place == presses.end()) return;
    const Press press = *place;
    presses.erase(place);
    const auto clickable = press.clickable.lock();
    if (!clickable || press.isScrolling || IsCancelled(pointer.id)) return;
    const auto hit = PanelPicture::At(pointer.position);
    if (hit && hit->IsBelow(clickable.get()) && IsUsable(*hit)) clickable->clicked.Raise();
}

POINTER_TAKER(Panels, IsOverPanel, PressPanel, DragPanel, ReleasePanel);

}  // namespace

}  // namespace engine::panels
