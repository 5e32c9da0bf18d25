#pragma once
#include <vector>

#include "engine/math/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class UiText;
}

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
