/*
 * A field that shows the chosen text and opens a list of all choices when pressed. Open fills a
 * new popup and hangs it into the topmost element; a press on a row closes it and goes through
 * SetIndex. The value is a text, and `index` only remembers which of several equal texts was
 * meant.
 */
#include "engine/panels/Dropdown.h"

#include "engine/core/Describe.h"

namespace engine::panels {

Dropdown::Dropdown(const std::string& title)
    : ValueElement(std::make_shared<Label>(title), ""), field(std::make_shared<TextElement>()) {
    AddPart(label);
    AddPart(field, "dropdown-choice");
    field->Add(std::make_shared<TextElement>("▼"));
    field->Child(0)->AddClass("dropdown-arrow");
    pressed.Subscribe([this] { Open(); });
}

Dropdown::~Dropdown() {
    // The rows hold a plain pointer to this dropdown, so the popup must not outlive it in the
    // panel.
    Close();
}

bool Dropdown::IsChosen(int at) const {
    // A negative number turns into a huge size_t and so fails the range check as well.
    return size_t(at) < choices.size() && choices[size_t(at)] == Value();
}

int Dropdown::Index() const {
    // The remembered number goes before the search: with choices A, B, A and index 2 the answer is
    // 2, where the search would find 0.
    if (IsChosen(index)) return index;
    const auto place = std::ranges::find(choices, Value());
    return place == choices.end() ? -1 : int(place - choices.begin());
}

void Dropdown::SetIndex(int now) {
    // Stored before the value, since ShowValue drops a number whose choice differs from the value.
    index = now;
    SetValue(size_t(now) < choices.size() ? choices[size_t(now)] : "");
}

void Dropdown::ShowValue() {
    field->text = Value();
    if (!IsChosen(index)) index = -1;
}

void Dropdown::Open() {
    if (!IsAttached()) return;
    Element* top = Top();
    while (const auto other = top->Child(1)) other->RemoveFromParent();
    popup = std::make_shared<ScrollView>();
    popup->AddClass("popup");
    const auto inner = std::make_shared<Element>();
    inner->AddClass("popup-inner");
    popup->Add(inner);
    for (int i = 0; i < int(choices.size()); ++i) {
        const auto item = std::make_shared<Element>();
        item->AddClass("popup-item");
        item->Add(std::make_shared<Label>(choices[size_t(i)]));
        if (i == Index()) {
            item->Add(std::make_shared<TextElement>("✓"));
            item->Child(1)->AddClass("popup-check");
        }
        item->clicked.Subscribe([this, i] {
            Close();
            SetIndex(i);
        });
        inner->Add(item);
    }
    PlacePopup();
    top->Add(popup);
}

/// Below the field, or above it when there is more room.
void Dropdown::PlacePopup() {
    const Rect area = field->WorldArea();
    const float panel = Top()->Area().height, above = area.y, below = panel - area.y - area.height;
    // The needed height is estimated as one field height per choice. In a panel of 600 with the
    // field at 400 and 30 high, 170 are left below: five choices (150) open downward, ten (300)
    // upward with up to 400.
    const bool isBelow = below >= std::min(above, area.height * float(choices.size()));
    Style& style = popup->style;
    style.left = area.x;
    style.minWidth = area.width;
    (isBelow ? style.top : style.bottom) = isBelow ? area.y + area.height : panel - above;
    style.maxHeight = isBelow ? below : above;
}

void Dropdown::Close() {
    // Has no effect on a popup that another dropdown has already taken off the panel.
    if (popup) popup->RemoveFromParent();
    popup = nullptr;
}

DESCRIBE(Dropdown, Element) {}

}  // namespace engine::panels
