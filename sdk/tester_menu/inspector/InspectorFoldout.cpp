/*
 * Shows components through panels chosen by their exact class. The choice comes from a table that
 * is built on first use from the marks of the registered panel classes. HandleComponents opens a
 * section per component and passes it to HandleComponent, which creates the panel, keeps it in the
 * shared list and lets it fill the section.
 */
#include "sdk/tester_menu/inspector/InspectorFoldout.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/inspector/ComponentFoldoutAttribute.h"

using namespace engine;

namespace Quorvane::TesterGUI::Inspector {

void InspectorFoldout::FillContent(IElementFactory& factory) {
    // Emptied before the tree is built, as clearing afterwards would drop panels made during the
    // call.
    shown.clear();
    BasicInspectorFoldout::FillContent(factory);
}

void InspectorFoldout::HandleComponents(IElementFactory& factory, const Components& components) {
    for (Object* component : components) {
        const std::string& name = component->GetType().name;
        // The try stands inside the loop, so a panel that throws costs its own section and the
        // remaining components still appear.
        try {
            if (IsMissing(*component))
                factory.AddLabel(MissingText);
            else if (FoldoutDict().Contains(&component->GetType()))
                HandleComponent(factory.AddSubFactory("[" + name + "]"), *component);
            else
                factory.AddLabel("[" + name + "] Component foldout not declared");
        } catch (const std::exception& error) {
            Log::InfoFormat("[{0}] Exception trying to draw a component foldout for type {1}: {2} ", ClassName(), name,
                            error.what());
        }
    }
}

void InspectorFoldout::HandleComponent(IElementFactory& factory, Object& component) {
    const Type* const* panel = FoldoutDict().Find(&component.GetType());
    if (!panel) return;
    const auto made = (*panel)->Create<IComponentFoldout>();
    if (!made) throw std::invalid_argument((*panel)->name + " can't be made without arguments");
    // Stored before filling: handlers that are already attached keep their panel even if
    // FillComponent throws halfway.
    shown.push_back(made);
    made->FillComponent(factory, component);
}

const InspectorFoldout::Panels& InspectorFoldout::FoldoutDict() {
    if (!foldoutDict) foldoutDict = BuildFoldoutDict();
    return *foldoutDict;
}

InspectorFoldout::Panels InspectorFoldout::BuildFoldoutDict() {
    Panels panels;
    for (const Type* panel : Utility::ReflectionUtility::GetInheritingTypes(Types::Of<IComponentFoldout>()))
        for (const auto* declared : panel->InheritedMarks<ComponentFoldoutAttribute>()) {
            if (!declared->Type) continue;
            const Type& component = Types::Of(*declared->Type);
            if (panels.Contains(&component)) {
                Log::WarningFormat("{0} duplicate foldout for component {1} (defined in {2})", "InspectorFoldout",
                                   component.name, panel->name);
                // An overridable panel yields to the one already entered; otherwise the later
                // panel replaces the earlier. Of two overridable panels the first stays, of two
                // others the last wins.
                if (declared->Overridable) continue;
            }
            panels[&component] = panel;
        }
    return panels;
}

DESCRIBE(InspectorFoldout, BasicInspectorFoldout) {}

}  // namespace Quorvane::TesterGUI::Inspector
