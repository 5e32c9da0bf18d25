#pragma once
#include "engine/panels/Element.h"
#include "engine/panels/Layout.h"
#include "engine/panels/PanelSettings.h"
#include "engine/scene/Component.h"

namespace engine::panels {

/// Shows a tree of elements on the whole screen, in front of all canvases.
/// Every enabling after a disabling builds a new tree from the layout; whoever binds to it binds again.
class Document : public Component {
public:
    Ref<Layout> layout;
    Ref<PanelSettings> settings;  ///< none: those of a new one

    /// Before the first enabling, the tree that this enabling shows. Null without a layout.
    std::shared_ptr<Element> Root();

    /// Pixels of the screen for one layout unit.
    float Scale() const;
    /// Of the screen, in layout units.
    Vector2 Size() const;

    /// Those on the screen, from back to front.
    static std::vector<Ref<Document>> Shown();
    /// The topmost element: its first child is the root, an open popup the second. Null without a layout.
    std::shared_ptr<Element> Top();

    void OnDisable() override { top = nullptr; }

private:
    class TopElement;

    std::shared_ptr<Element> top;
    Ref<Layout> shown;  ///< what `top` was built from
};

}  // namespace engine::panels
