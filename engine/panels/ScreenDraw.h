#pragma once
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/math/Color.h"
#include "engine/math/Shapes.h"
#include "engine/render/Texture.h"

namespace engine {

class Component;

/// Draws straight onto the screen, in front of everything, from within `OnDrawScreen`; elsewhere the calls do nothing.
/// Pixels from the top left corner, y down.
class ScreenDraw {
public:
    struct LabelStyle {
        int fontSize = 13;
        Color color = Color::White;
    };
    static Static<LabelStyle> labelStyle;
    static Static<int> depth;  ///< kept only

    /// Stretched over the rectangle.
    static void Picture(const Rect& area, Texture* texture);
    static void Text(const Rect& area, const std::string& text, const LabelStyle& style = labelStyle);
    /// True in the one frame in which a press that began on it is released on it. The press reaches nothing behind it.
    static bool Button(const Rect& area, const std::string& text);

    /// Whether a component gets `OnDrawScreen`; on at first.
    static void Allow(Component* component, bool on);

    struct Command {
        enum class Kind { Picture, Text, Button };

        Kind kind;
        Rect area;
        std::string text;
        Ref<Texture> texture;
        LabelStyle style;
    };
    /// What the last frame drew, in order.
    static const std::vector<Command>& Commands();
};

}  // namespace engine
