/*
 * Decides whether a panel class is shown: an entry in the settings comes first, then the mark on
 * the class.
 */
#include "sdk/tester_menu/configuration/FoldoutVisibility.h"

#include "engine/core/Describe.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI::Configuration {

bool FoldoutVisibility::ShouldDisplayFoldout(const engine::Type& foldoutType) const {
    // Compares the name without namespaces, so classes of equal name share an entry; the first
    // match counts.
    const auto listed = std::ranges::find(foldoutStatus, foldoutType.name, &FoldoutVisibilityPreference::foldoutName);
    return listed == foldoutStatus.end() ? GetDefaultEnabledStatus(foldoutType) : listed->enabled;
}

bool FoldoutVisibility::GetDefaultEnabledStatus(const engine::Type& foldoutType) {
    const auto* declared = foldoutType.InheritedMark<DefaultVisibilityAttribute>();
    // A class without the mark is shown.
    return !declared || declared->enabledByDefault;
}

DESCRIBE(FoldoutVisibilityPreference) {
    FIELDS(foldoutType, foldoutName, enabled, enabledByDefault);
}
DESCRIBE(FoldoutVisibility) {
    FIELDS(foldoutStatus);
}

}  // namespace Quorvane::TesterGUI::Configuration
