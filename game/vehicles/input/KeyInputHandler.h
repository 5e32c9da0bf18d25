#pragma once
#include "engine/math/Color.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class UiImage;
}

/// A button on the screen that stands for one key.
class KeyInputHandler : public engine::Component {
public:
    int keyCode = 0;
    bool useColor = true;  ///< the button's picture shows the press
    engine::Color clickedColor{0.5f, 0.5f, 0.5f, 1};

    void SetKeyCode(int key) { keyCode = key; }
    /// Looks at the key on the keyboard; called by the `KeyboardHandler` in each frame.
    void FollowKey();
    void OnPointerHeld();

    void OnCreate() override;
    void OnPointerDown(const engine::PointerEvent& event) override;
    void OnPointerUp(const engine::PointerEvent& event) override;

private:
    void SetColor(const engine::Color& color) const;

    engine::Ref<engine::UiImage> image;  ///< none without `useColor`
    engine::Color normalColor;
};
