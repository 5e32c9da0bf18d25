#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/logging/ILoggerOutputConfig.h"

namespace Quorvane::FilteredLoggerConfigurator {

using FilteredLogger::Severity;
using FilteredLogger::Config::CategoryConfig;

/// What the log shows in one kind of build.
struct BuildFilterSettings {
    std::string outputType = "Quorvane.FilteredLogger.Output.EngineOutput";
    Severity typeFilter = FilteredLogger::EverySeverity;
    bool autogenerateCategories = true;  ///< whether the rules of categories hold

    BuildFilterSettings() = default;
    BuildFilterSettings(Severity typeFilter, bool autogenerateCategories)
        : typeFilter(typeFilter), autogenerateCategories(autogenerateCategories) {}
};

/// Category rules under one name, for editing tools.
struct CategoryGroup {
    bool disableNameChanges = false;
    bool disableCategoriesChanges = false;
    std::string name = "New Group";
    std::vector<CategoryConfig> categories;

    CategoryGroup() = default;
    explicit CategoryGroup(std::string name, bool disableCategoriesChanges = false)
        : disableNameChanges(true), disableCategoriesChanges(disableCategoriesChanges), name(std::move(name)) {}
};

/// The configuration's settings of the log; they replace the built-in ones. A release build shows warnings and errors.
class LoggerConfiguratorConfigNode : public Quorvane::Config::ConfigNode, public FilteredLogger::ILoggerOutputConfig {
public:
    static constexpr const char* ConfigKey = "logger";

    BuildFilterSettings releaseBuildFilterSettings{Severity::Warning | Severity::Error, false};
    BuildFilterSettings devBuildFilterSettings, editorFilterSettings;
    CategoryGroup predefinedCategories{"Predefined Categories"};
    std::vector<CategoryConfig> customCategories;
    std::vector<CategoryGroup> groupedCategories;

    std::string Key() const override { return ConfigKey; }

    /// Those of the running kind of build.
    const BuildFilterSettings& CurrentBuildFilterSettings() const;

    std::vector<CategoryConfig> Categories() const override;
    Severity TypeFilter() const override { return CurrentBuildFilterSettings().typeFilter; }
    const engine::Type* OutputProviderType() const override;
    bool DisableBuiltInOutput() const override { return true; }
};

}  // namespace Quorvane::FilteredLoggerConfigurator
