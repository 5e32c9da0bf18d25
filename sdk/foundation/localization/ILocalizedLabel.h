#pragma once
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"
#include "engine/text/Font.h"

namespace Quorvane::Localization::Internal {

/// What shows a localized text: its box, its font, and what it is given to show.
class ILocalizedLabel {
public:
    engine::Event<ILocalizedLabel*> FontChanged;  ///< the language or the text needed another font

    virtual float MaximumWidth() const = 0;  ///< of the box that the text must fit, in the label's units
    virtual float MaximumHeight() const = 0;
    virtual float LineSpacing() const = 0;
    virtual int FontSize() const = 0;  ///< at scale 1
    virtual bool Resize() const = 0;   ///< whether the text is fitted to the box
    virtual bool IsActive() const = 0;
    virtual bool SupportRichText() const = 0;
    virtual engine::Font* Font() const = 0;
    virtual engine::FontStyle FontStyle() const = 0;
    virtual const engine::SceneObject* Context() const = 0;  ///< for log lines
    virtual float FontPixelScale() const = 0;                ///< the label's units in a pixel of the font

    /// Raises `FontChanged`; the font that the label was designed with stays known.
    virtual void ShowFont(engine::Font* font) = 0;
    virtual void ApplyScale(float scale) = 0;
    virtual void ShowText(const std::string& text) = 0;
    /// A layout is complete.
    virtual void Updated() = 0;

protected:
    ~ILocalizedLabel() = default;
};

}  // namespace Quorvane::Localization::Internal
