/*
 * Works out which style values the rules give an element and which text look it inherits. `Dress`
 * goes from parent to child, because a child starts from the finished text look of its parent.
 * Fitting rules are laid over one another in `fromSheet`, those of every panel before those of the
 * layout, and a later value wins whatever kind of selector brought it. That result is kept between
 * calls, while the text look is made anew each time.
 */
#include "engine/panels/StyleSheet.h"

#include "engine/scene/FileValue.h"

namespace engine::panels {

/// Values that are set in `from` replace those in `into`.
static void Overlay(void* into, const void* from, const Type& type) {
    for (const Field& field : type.Fields()) {
        // Records such as margin are entered, so that single sides can be replaced: a margin of 2
        // followed by {"right": 6} keeps 2 on the other three sides. Copying the record whole
        // would lose them.
        if (field.type->kind == Kind::Record)
            Overlay(field.Get(into), field.Get(from), *field.type->Class());
        else if (field.type->Count(field.Get(from)) > 0)
            field.Set(into, field.Get(from));
    }
}

void StyleSheet::Dress(Element& element, const Layout* layout) {
    const uint32_t sheet = layout ? layout->Id() : 0;
    // Matching the rules is skipped while the sheet and the name are those of the last time; no
    // layout counts as sheet 0. Nothing else is compared here.
    if (!element.dress || element.dress->sheet != sheet || element.dress->name != element.name) {
        element.dress = {sheet, element.name};
        // Emptied first, since `Overlay` only adds or replaces and values of rules that no longer
        // fit would stay.
        element.fromSheet = {};
        const auto add = [&](const std::vector<StyleRule>& rules) {
            for (const StyleRule& rule : rules)
                if (Fits(element, rule.of)) Overlay(&element.fromSheet, &rule.style, Types::Of<Style>());
        };
        add(OfEveryPanel());
        if (layout) add(layout->rules);
    }

    TextLook& look = element.textLook;
    // The inherited look serves as the fallback for what the element leaves unset: under a parent
    // with font size 20 it gets 20 too. This has to follow the matching above, which may supply
    // these values.
    look = element.parent ? element.parent->textLook : TextLook();
    look = {element.Get(&Style::color, look.color), element.Get(&Style::fontSize, look.fontSize),
            element.Get(&Style::fontStyle, look.fontStyle), element.Get(&Style::align, look.align)};
    // Tested only after the element itself is dressed, as a rule may switch its display. What lies
    // below a hidden element keeps its old state until a call finds it shown.
    if (!element.IsShown()) return;
    for (const auto& child : element.children) Dress(*child, layout);
}

bool StyleSheet::Fits(const Element& element, std::string_view selector) {
    // ".popup" asks for a class, "#" with a name for that name, and a bare word for a kind.
    if (selector.starts_with('.')) return element.HasClass(selector.substr(1));
    if (selector.starts_with('#')) return element.name == selector.substr(1);
    // Starts at the actual class of the object and climbs through its bases, so a rule for
    // "Element" also holds for a `Slider`.
    for (const Type* kind = &Types::Of(typeid(element)); kind; kind = kind->base)
        if (kind->name == selector) return true;
    return false;
}

/// The look of the kinds and of their parts.
static constexpr const char* everyPanel = R"([
    {"of": "Button", "style": {"shrink": 0, "margin": 2, "padding": {"left": 8, "right": 8, "top": 5, "bottom": 5},
        "background": [0.36, 0.38, 0.42], "radius": 4, "align": "Center"}},

    {"of": "Toggle", "style": {"direction": "Row", "alignItems": "Center", "padding": 4}},
    {"of": ".toggle-mark", "style": {"shrink": 0, "width": 16, "height": 16, "margin": {"right": 6}, "radius": 3,
        "background": [0.1, 0.1, 0.12], "borderWidth": 1, "borderColor": [0.55, 0.57, 0.62], "align": "Center"}},

    {"of": "TextField", "style": {"direction": "Row", "alignItems": "Center", "padding": 4}},
    {"of": ".text-line", "style": {"grow": 1, "minWidth": 60, "margin": {"left": 6}, "padding": 4, "radius": 3,
        "background": [0.1, 0.1, 0.12], "borderWidth": 1, "borderColor": [0.55, 0.57, 0.62]}},

    {"of": "Slider", "style": {"direction": "Row", "alignItems": "Center", "padding": 4}},
    {"of": ".slider-track", "style": {"grow": 1, "shrink": 0, "minWidth": 60, "height": 20,
        "margin": {"left": 12, "right": 12}}},
    {"of": ".slider-line", "style": {"absolute": true, "left": 0, "right": 0, "top": 8, "height": 4, "radius": 2,
        "background": [0.55, 0.57, 0.62]}},
    {"of": ".slider-knob", "style": {"absolute": true, "top": 3, "width": 14, "height": 14, "margin": {"left": -7},
        "radius": 7, "background": [0.9, 0.92, 0.95]}},

    {"of": "Dropdown", "style": {"direction": "Row", "alignItems": "Center", "padding": 4}},
    {"of": ".dropdown-choice", "style": {"grow": 1, "minWidth": 60, "margin": {"left": 6}, "radius": 3,
        "padding": {"left": 8, "right": 20, "top": 4, "bottom": 4}, "background": [0.36, 0.38, 0.42]}},
    {"of": ".dropdown-arrow", "style": {"absolute": true, "right": 6, "top": 4}},
    {"of": ".popup", "style": {"absolute": true, "background": [0.16, 0.17, 0.2], "radius": 3, "borderWidth": 1,
        "borderColor": [0.55, 0.57, 0.62]}},
    {"of": ".popup-inner", "style": {"padding": {"top": 4, "bottom": 4}}},
    {"of": ".popup-item", "style": {"direction": "Row", "alignItems": "Center", "justify": "SpaceBetween",
        "padding": {"left": 8, "right": 8, "top": 5, "bottom": 5}}},
    {"of": ".popup-check", "style": {"shrink": 0, "margin": {"left": 8}}},

    {"of": ".foldout-header", "style": {"radius": 3, "background": [0.24, 0.25, 0.29],
        "margin": {"top": 1, "bottom": 1}}},
    {"of": ".foldout-mark", "style": {"background": [0, 0, 0, 0], "borderWidth": 0}},
    {"of": ".foldout-content", "style": {"padding": {"left": 12}}},

    {"of": "ScrollView", "style": {"overflow": "Hidden"}},
    {"of": ".scroll-bar", "style": {"absolute": true, "radius": 2, "background": [1, 1, 1, 0.35]}},
    {"of": ".selected-row", "style": {"background": [0.25, 0.4, 0.65]}}
])";

const std::vector<StyleRule>& StyleSheet::OfEveryPanel() {
    // Read from the text on the first call and kept from then on, so the returned reference stays
    // valid.
    static const std::vector<StyleRule> rules = [] {
        std::vector<StyleRule> read;
        FileValue::ReadText(everyPanel, "the look of all panels", read);
        return read;
    }();
    return rules;
}

}  // namespace engine::panels
