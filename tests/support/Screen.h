#pragma once
#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiInput.h"
#include "tests/support/Frames.h"

/// A phone's screen with UI input and one canvas, on which tests place elements and press them.
struct Screen {
    engine::UiInput* input;
    engine::Canvas* canvas;

    explicit Screen(engine::Vector2 pixels = {1080, 1920}) {
        engine::Device::facts.screenSize = pixels;
        input = engine::SceneObject::Create("UiInput")->Add<engine::UiInput>();
        canvas = engine::SceneObject::Create("Canvas")->Add<engine::Canvas>();
    }
    operator engine::SceneObject*() const { return canvas->Host(); }
};

/// Places a UI element: `Element("Play", screen).At(0, 300).Size(200, 80).With<Button>()`.
class Element {
public:
    Element(std::string_view name, engine::SceneObject* parent)
        : rect(engine::SceneObject::Create(name, parent)->Add<engine::UiRect>()) {}

    /// From the anchor point, which is the parent's centre unless told otherwise.
    Element& At(float x, float y) {
        rect->SetAnchorOffset({x, y});
        return *this;
    }
    Element& Size(float width, float height) {
        rect->SetSize({width, height});
        return *this;
    }
    /// Covers the parent.
    Element& Full() {
        rect->SetAnchors({0, 0}, {1, 1});
        rect->SetExtraSize({0, 0});
        return At(0, 0);
    }
    /// Adds a component; with a plain rectangle to be hit, unless the component is a picture itself.
    template <class T>
    T* With() {
        if constexpr (std::is_base_of_v<engine::UiGraphic, T>) return rect->Host()->Add<T>();
        rect->Host()->GetOrAdd<engine::UiImage>();
        return rect->Host()->Add<T>();
    }
    engine::UiRect* Rect() const { return rect; }
    operator engine::UiRect*() const { return rect; }
    operator engine::SceneObject*() const { return rect->Host(); }

private:
    engine::UiRect* rect;
};

/// One finger: `Finger().At(540, 200).Down()`. Each step but the first takes a frame.
class Finger {
public:
    explicit Finger(int number = 0) : number(number) {}

    Finger& At(float x, float y) {
        position = {x, y};
        return *this;
    }
    /// The middle of an element.
    Finger& On(const engine::Component* element) {
        const engine::UiRect* rect = engine::UiRect::Of(element->Host());
        const engine::Vector3 middle = element->Host()->PointToWorld(rect->Area().Center());
        const engine::Vector4 pixel = engine::Canvas::Above(element->Host())->ToPixels().value() *
                                      engine::Vector4{middle.x, middle.y, middle.z, 1};
        return At(pixel.x / pixel.w, pixel.y / pixel.w);
    }
    Finger& Down() { return Feed(engine::InputEvent::Press(number, position)); }
    Finger& MoveTo(float x, float y) { return At(x, y).Feed(engine::InputEvent::Move(number, position)); }
    Finger& MoveTo(const engine::Component* element) {
        return On(element).Feed(engine::InputEvent::Move(number, position));
    }
    Finger& Up() { return Feed(engine::InputEvent::Release(number)); }

private:
    Finger& Feed(const engine::InputEvent& event) {
        engine::Input::Feed(event);
        RunFrames(1);
        return *this;
    }

    int number;
    engine::Vector2 position;
};

/// Presses and releases an element, as a player would.
inline void Click(const engine::Component* element) {
    Finger().On(element).Down().Up();
}
