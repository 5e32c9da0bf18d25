/*
 * Builds a document's element tree when it is first asked for and lists the documents on the
 * screen. Root and Shown go through Top, so whichever call comes first builds the tree, and it
 * stays until the layout changes or the component is disabled. Scale and Size relate screen pixels
 * to layout units.
 */
#include "engine/panels/Document.h"

#include "engine/device/Device.h"

namespace engine::panels {

/// Stands above the root and above popups, and knows its document.
class Document::TopElement : public Element {
public:
    explicit TopElement(Document* document) : document(document) {}

private:
    Document* OwnDocument() const override {
        // The comparison with `top` makes a replaced or dropped tree count as detached, even while
        // someone still holds it.
        return document && document->IsOn() && document->top.get() == this ? document.Get() : nullptr;
    }

    Ref<Document> document;
};

std::shared_ptr<Element> Document::Top() {
    if (!layout) return nullptr;
    if (!top || shown != layout) {
        shown = layout;
        const std::shared_ptr<Element> root = layout->Build();
        root->ignoresPointer = true;
        top = std::make_shared<TopElement>(this);
        top->Add(root);
    }
    return top;
}

std::shared_ptr<Element> Document::Root() {
    const std::shared_ptr<Element> above = Top();
    return above ? above->Child(0) : nullptr;
}

float Document::Scale() const {
    const float density = settings ? settings->referenceDensity : PanelSettings().referenceDensity;
    // 160 stands in for an unknown density. With 320 dpi and a reference density of 160, one unit
    // is 2 pixels.
    const float dpi = Device::facts.dpi > 0 ? Device::facts.dpi : 160;
    return dpi / std::max(density, 1.0f);
}

Vector2 Document::Size() const {
    return Device::facts.screenSize / Scale();
}

std::vector<Ref<Document>> Document::Shown() {
    std::vector<Document*> all = FindAll<Document>();
    std::erase_if(all, [](Document* document) { return !document->IsOn() || !document->Top(); });
    // Stable, so documents of equal order keep the sequence in which FindAll gave them.
    std::ranges::stable_sort(
        all, {}, [](const Document* document) { return document->settings ? document->settings->sortingOrder : 0; });
    return {all.begin(), all.end()};
}

DESCRIBE(PanelSettings, Asset) {
    FIELDS(sortingOrder, referenceDensity);
}
DESCRIBE(Document, Component) {
    FIELDS(layout, settings);
}

}  // namespace engine::panels
