#pragma once
#include <optional>

#include "engine/core/Containers.h"
#include "sdk/tester_menu/inspector/BasicInspectorFoldout.h"
#include "sdk/tester_menu/inspector/IComponentFoldout.h"

namespace Quorvane::TesterGUI::Inspector {

/// The same tree, but each component is shown by the panel that is declared for its class.
class InspectorFoldout : public BasicInspectorFoldout {
public:
    std::string Name() const override { return "Inspector"; }
    void FillContent(IElementFactory& factory) override;
    void HandleComponent(IElementFactory& factory, engine::Object& component) override;
    void HandleComponents(IElementFactory& factory, const Components& components) override;

private:
    /// Component classes with their panel classes.
    using Panels = engine::Map<const engine::Type*, const engine::Type*>;
    const Panels& FoldoutDict();
    static Panels BuildFoldoutDict();

    std::optional<Panels> foldoutDict;
    std::vector<std::shared_ptr<IComponentFoldout>> shown;  ///< the handlers of their elements may refer to them
};

}  // namespace Quorvane::TesterGUI::Inspector
