#pragma once
#include <string>
#include <vector>

#include "engine/core/Types.h"

namespace Quorvane::TesterGUI::Configuration {

/// Whether one panel is shown.
struct FoldoutVisibilityPreference {
    std::string foldoutType;  ///< not read
    std::string foldoutName;  ///< of the class, without namespaces
    bool enabled = false;
    bool enabledByDefault = false;  ///< not read
};

/// Which panels the menu has.
struct FoldoutVisibility {
    std::vector<FoldoutVisibilityPreference> foldoutStatus;

    bool ShouldDisplayFoldout(const engine::Type& foldoutType) const;
    /// Of a panel class that is not listed.
    static bool GetDefaultEnabledStatus(const engine::Type& foldoutType);
};

}  // namespace Quorvane::TesterGUI::Configuration
