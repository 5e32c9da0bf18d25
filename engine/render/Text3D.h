#pragma once
#include "engine/render/Renderer.h"
#include "engine/text/TextLayout.h"

namespace engine {

/// Text in the world, in the object's x and y axes. One pixel of the font is 0.1 units at character size 1.
class Text3D : public Renderer {
public:
    std::string text;
    Ref<Font> font;    ///< none: the built-in one
    int fontSize = 0;  ///< 0 = the font's own
    FontStyle fontStyle = FontStyle::Normal;
    float characterSize = 1;
    float lineSpacing = 1;
    bool richText = true;
    Color color = Color::White;
    Align anchor = Align::TopLeft;  ///< the point of the text that lies at the object

    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;

protected:
    Bounds OwnBounds() const override;

private:
    TextLayout Layout() const;
};

}  // namespace engine
