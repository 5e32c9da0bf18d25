#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// Switches its text between its own colour and others.
class TextColorChanger : public engine::Component {
public:
    std::vector<engine::Color> newColors{engine::Color::White};

    void SetNewColor() { SetNewColor(0); }
    /// Beyond the list: the nearest one.
    void SetNewColor(int index);
    void RevertDefColor();

private:
    void Init();

    engine::Ref<engine::UiText> text;
    engine::Color defaultColor;
    bool isInited = false;
};

/// Switches a text and an image between their own colour and others.
class UIColorChanger : public engine::Component {
public:
    std::vector<engine::Color> newColors{engine::Color::White};
    // Neither: those of the own object.
    engine::Ref<engine::UiText> text;
    engine::Ref<engine::UiImage> img;

    /// The first colour, or the second.
    void SetState(bool state) { SetNewColor(state ? 0 : 1); }
    void Active() { SetState(true); }
    void Disable() { SetState(false); }
    void SetNewColor() { SetNewColor(0); }
    /// Beyond the list: the nearest one.
    void SetNewColor(int index);
    void RevertDefColor();

private:
    void Init();
    void Apply(const engine::Color& color) const;

    engine::Color defaultColor;
    bool isInited = false;
};
