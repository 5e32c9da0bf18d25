/*
 * Picks the log settings that fit the running build and merges the category rules from their three
 * places into one list. The type filter and the output class both come from the same choice of
 * build settings.
 */
#include "sdk/foundation/core/LoggerConfiguratorConfigNode.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/ReflectionUtility.h"

namespace Quorvane::FilteredLoggerConfigurator {

// The editor is asked about first, so a debug build flag plays no part there. The reference points
// into this node and is valid as long as the node lives.
const BuildFilterSettings& LoggerConfiguratorConfigNode::CurrentBuildFilterSettings() const {
    if (engine::Device::facts.inEditor) return editorFilterSettings;
    return engine::Device::facts.debugBuild ? devBuildFilterSettings : releaseBuildFilterSettings;
}

// The order is predefined, custom, then group by group; with 2, 1 and two groups of 3 the result
// has 9 entries. Duplicates stay. The list is a copy, and autogenerateCategories has no influence
// on it.
std::vector<CategoryConfig> LoggerConfiguratorConfigNode::Categories() const {
    std::vector<CategoryConfig> all = predefinedCategories.categories;
    all.insert(all.end(), customCategories.begin(), customCategories.end());
    for (const CategoryGroup& group : groupedCategories)
        all.insert(all.end(), group.categories.begin(), group.categories.end());
    return all;
}

// The class name is text from the settings, so the lookup accepts former names too and a renamed
// class is still found.
const engine::Type* LoggerConfiguratorConfigNode::OutputProviderType() const {
    return Utility::ReflectionUtility::GetTypeIncludingFormerNames(CurrentBuildFilterSettings().outputType);
}

DESCRIBE(BuildFilterSettings) {
    FIELDS(outputType, typeFilter, autogenerateCategories);
}
DESCRIBE(CategoryGroup) {
    FIELDS(disableNameChanges, disableCategoriesChanges, name, categories);
}
DESCRIBE(LoggerConfiguratorConfigNode, Quorvane::Config::ConfigNode, FilteredLogger::ILoggerOutputConfig) {
    FIELDS(releaseBuildFilterSettings, devBuildFilterSettings, editorFilterSettings, predefinedCategories,
           customCategories, groupedCategories);
}

}  // namespace Quorvane::FilteredLoggerConfigurator
