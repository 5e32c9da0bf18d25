#pragma once
#include "engine/math/Color.h"
#include "engine/render/Material.h"
#include "engine/scene/Component.h"
#include "engine/ui/UiRect.h"

namespace engine {

class UiBrush;

/// What pictures and texts have in common. Switched off it is neither drawn nor hit; its object stays active.
class UiGraphic : public Component {
public:
    Color color = Color::White;  ///< as given; clamped when drawn
    Ref<engine::Material> material;
    bool takesPointer = true;  ///< keeps presses from what lies behind, also with alpha 0

    UiRect* Area() const { return UiRect::Of(Host()); }

    /// Adds the own shapes to the picture of the frame.
    virtual void Draw(const UiBrush& brush) const = 0;
};

}  // namespace engine
