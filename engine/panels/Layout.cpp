/*
 * Turns a tree of LayoutNode records into live elements. The kind is looked up by name among the
 * types below Element, then the node's data is copied onto the new element and its children are
 * built the same way. Only the root then gets defaults for its position.
 */
#include "engine/panels/Layout.h"

#include "engine/core/Describe.h"
#include "engine/panels/Element.h"

namespace engine::panels {

static std::shared_ptr<Element> Make(const LayoutNode& node) {
    const Type& elements = Types::Of<Element>();
    const Type* kind = node.kind.empty() ? &elements : Types::FindBelow(elements, node.kind);
    void* made = kind ? kind->New() : nullptr;
    // `New` returns an untyped pointer, so `Cast` has to find the Element within the object first.
    if (made) return std::shared_ptr<Element>(static_cast<Element*>(kind->Cast(made, elements)));
    Log::Warning("Panel layout: there is no element kind " + node.kind);
    return std::make_shared<Element>();
}

std::shared_ptr<Element> Layout::Build(const LayoutNode& node) {
    const std::shared_ptr<Element> element = Make(node);
    element->name = node.name;
    element->style = node.style;
    for (const std::string& className : node.classes) element->AddClass(className);
    if (std::string* text = element->OwnText()) *text = node.text;
    for (const LayoutNode& child : node.children) element->Add(Build(child));
    return element;
}

std::shared_ptr<Element> Layout::Build() const {
    const std::shared_ptr<Element> made = Build(root);
    // It covers the screen unless it says otherwise.
    Style& style = made->style;
    style.absolute = style.absolute.value_or(true);
    // A root with `left` set to 20 keeps it and gets 0 for the other three.
    for (auto side : {&Style::left, &Style::top, &Style::right, &Style::bottom})
        if (!(style.*side)) style.*side = 0;
    return made;
}

DESCRIBE(LayoutNode) {
    FIELDS(kind, name, classes, text, style, children);
}
DESCRIBE(StyleRule) {
    FIELDS(of, style);
}
DESCRIBE(Layout, Asset) {
    FIELDS(root, rules);
}

}  // namespace engine::panels
