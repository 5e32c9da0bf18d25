/*
 * Lets components draw pictures, texts and buttons straight onto the screen and turns presses into
 * the answers of those buttons. The draw hook empties the command list and calls the drawers,
 * whose calls record a command and hand quads or texts to the renderer. Pointers are tested
 * against the recorded commands, so a button can be pressed only where it was last drawn. A
 * release puts the rectangle into `clicked`, where the next drawing of a button with an equal
 * rectangle finds it.
 */
#include "engine/panels/ScreenDraw.h"

#include "engine/core/Loop.h"
#include "engine/panels/Finger.h"
#include "engine/render/ScreenQuads.h"
#include "engine/scene/Find.h"
#include "engine/ui/PointerTakers.h"

namespace engine {

Static<ScreenDraw::LabelStyle> ScreenDraw::labelStyle;
Static<int> ScreenDraw::depth;

namespace {

struct Press {
    int finger;
    Rect button;
};

struct State {
    bool isDrawing = false;
    std::vector<ScreenDraw::Command> commands;
    std::vector<Ref<Component>> heldBack;
    std::vector<Press> presses;
    std::vector<Rect> clicked;  ///< buttons that answer true in this frame
};
Static<State> state;

// Drawing

Rect OnScreen(const Rect& fromTop) {
    // Flips between y down and y up: on a screen 600 high, y 10 with height 20 becomes 600 - 10 -
    // 20 = 570.
    return {fromTop.x, Device::facts.screenSize.y - fromTop.y - fromTop.height, fromTop.width, fromTop.height};
}

void AddText(const Rect& area, const std::string& text, const ScreenDraw::LabelStyle& look, Align align) {
    TextStyle style;
    style.size = look.fontSize;
    style.color = look.color;
    style.align = align;
    style.box = area.Size();
    // The text hangs from the upper edge of the area, so the height is not subtracted as in
    // `OnScreen`.
    ScreenQuads::AddText(ScreenLayer::ScreenDraw, LayOut(text, style), nullptr,
                         {{area.x, Device::facts.screenSize.y - area.y}});
}

std::vector<Component*> Drawers() {
    std::vector<Component*> drawers;
    for (const detail::LivingClass* one : detail::LivingClasses())
        if (one->type->Overrides(Callback::OnDrawScreen))
            drawers.insert(drawers.end(), one->members.begin(), one->members.end());
    // Fixes the order of drawing, and with it which of two overlapping buttons `ButtonAt` finds.
    detail::SortByCreation(drawers);
    return drawers;
}

/// Behind the hooks of canvases and panels by its name.
void DrawScreen() {
    state.commands.clear();
    state.isDrawing = true;
    for (const Ref<Component> drawer : Drawers()) {
        if (!drawer || !drawer->IsOn() || std::ranges::find(state.heldBack, drawer) != state.heldBack.end()) continue;
        try {
            drawer->OnDrawScreen();
        } catch (...) {
            Log::Failure("OnDrawScreen");
        }
    }
    state.isDrawing = false;
    // A click lasts for one drawing: if no button took it, it must not reach one that appears
    // there later.
    state.clicked.clear();
}
PHASE_HOOK(Phase::Draw, DrawScreen);

// Pressing

const ScreenDraw::Command* ButtonAt(Vector2 pixel) {
    const Vector2 point = panels::FromTop(pixel);
    // Backwards, because what was drawn later lies in front.
    for (const ScreenDraw::Command& command : std::views::reverse(state.commands))
        if (command.kind == ScreenDraw::Command::Kind::Button && command.area.Contains(point)) return &command;
    return nullptr;
}

bool IsOverButton(Vector2 pixel) {
    return ButtonAt(pixel) != nullptr;
}

void PressButton(const TakenPointer& pointer) {
    // The rectangle is copied, since the command goes when the next frame clears the list.
    if (const auto* button = ButtonAt(pointer.position)) state.presses.push_back({pointer.id, button->area});
}

void DragButton(const TakenPointer&) {}

void ReleaseButton(const TakenPointer& pointer) {
    const auto press = std::ranges::find(state.presses, pointer.id, &Press::finger);
    if (press == state.presses.end()) return;
    const bool isOver = press->button.Contains(panels::FromTop(pointer.position));
    // The release is tested against the rectangle as it was when pressed, even if the button has
    // been drawn elsewhere since.
    if (isOver && !panels::IsCancelled(pointer.id)) state.clicked.push_back(press->button);
    state.presses.erase(press);
}

constexpr bool countsAsUi = false;
POINTER_TAKER(ScreenDraw, IsOverButton, PressButton, DragButton, ReleaseButton, countsAsUi);

}  // namespace

void ScreenDraw::Picture(const Rect& area, Texture* texture) {
    if (!state.isDrawing || !texture) return;
    state.commands.push_back({Command::Kind::Picture, area, "", texture, {}});
    ScreenQuad quad{ScreenQuad::Corners(OnScreen(area))};
    quad.texture = texture;
    ScreenQuads::Add(ScreenLayer::ScreenDraw, quad);
}

void ScreenDraw::Text(const Rect& area, const std::string& text, const LabelStyle& style) {
    if (!state.isDrawing) return;
    state.commands.push_back({Command::Kind::Text, area, text, nullptr, style});
    AddText(area, text, style, Align::TopLeft);
}

bool ScreenDraw::Button(const Rect& area, const std::string& text) {
    if (!state.isDrawing) return false;
    state.commands.push_back({Command::Kind::Button, area, text, nullptr, labelStyle});
    ScreenQuad quad{ScreenQuad::Corners(OnScreen(area)), {0.2f, 0.2f, 0.22f, 0.85f}};
    quad.radius = 4;
    ScreenQuads::Add(ScreenLayer::ScreenDraw, quad);
    AddText(area, text, labelStyle, Align::Center);
    // Buttons are told apart by their rectangle alone. One that moved since the press gets no
    // answer, and of two with equal rectangles the first drawn takes the click.
    return std::erase(state.clicked, area) > 0;
}

void ScreenDraw::Allow(Component* component, bool on) {
    // Removed first in either case, so that a component is held back at most once.
    std::erase(state.heldBack, component);
    if (!on) state.heldBack.emplace_back(component);
}

const std::vector<ScreenDraw::Command>& ScreenDraw::Commands() {
    return state.commands;
}

}  // namespace engine
