#pragma once
#include <atomic>
#include <memory>
#include <mutex>
#include <optional>
#include <vector>

#include "sdk/foundation/logging/ILoggerOutput.h"
#include "sdk/foundation/logging/ILoggerOutputConfigLoader.h"
#include "sdk/foundation/logging/Message.h"

namespace Quorvane::FilteredLogger {

/// Gives each line to the outputs whose settings take it. The most specific rule that fits the caller decides.
class Logger : public std::enable_shared_from_this<Logger> {
public:
    static constexpr uint32_t DefaultPriority = 0;
    using OutputConfig = std::shared_ptr<ILoggerOutputConfig>;

    /// Takes the settings of every loader that there is.
    void LoadOutputsConfigs();

    void Log(const Message& message, uint32_t priority, Severity severity, const engine::Object* context = nullptr);

    void AddConfig(const OutputConfig& config);
    void RemoveConfig(const OutputConfig& config);

    /// By the settings that replace the built-in ones, else by those.
    bool CanDisplayLog(uint32_t priority, Severity severity, const std::source_location& caller) const;
    /// Yes for settings that were never added.
    bool CanDisplayLog(const ILoggerOutputConfig& config, uint32_t priority, Severity severity,
                       const std::source_location& caller) const;

    std::atomic<bool> AutogenerateCategories{false};  ///< category rules are looked at

private:
    struct OutputConfiguration {
        OutputConfig config;
        std::shared_ptr<Output::ILoggerOutput> output;         // shared by settings that name the same class
        std::vector<Config::CategoryConfig> sortedCategories;  // most specific first, each name once
    };
    using Configurations = std::vector<std::shared_ptr<const OutputConfiguration>>;

    /// What one line knows about its caller; the categories are made when a rule asks for them.
    struct Call {
        const std::source_location& caller;
        std::optional<std::vector<std::string>> categories;
    };

    bool Takes(const OutputConfiguration* entry, uint32_t priority, Severity severity, Call& call) const;

    std::shared_ptr<Output::ILoggerOutput> OutputOf(const ILoggerOutputConfig& config);
    std::shared_ptr<Output::ILoggerOutput> FindOrMakeOutput(const engine::Type* type) const;
    std::vector<Config::CategoryConfig> SortCategories(const ILoggerOutputConfig& config);
    void OutputLoaderOnLoggerOutputConfigChangedFrom(OutputConfig newConfig, OutputConfig oldConfig);
    void CollectAutogenerateCategories();

    std::shared_ptr<const Configurations> Entries() const;
    void SetEntries(Configurations entries);
    const OutputConfiguration* DefaultOutputConfiguration(const Configurations& entries) const;

    std::vector<std::shared_ptr<ILoggerOutputConfigLoader>> loaders;
    std::shared_ptr<const OutputConfiguration> builtInOutputConfiguration;  // also while it is out of the list

    mutable std::mutex lock;
    // Replaced as a whole: other threads may be logging.
    std::shared_ptr<const Configurations> outputConfigurations = std::make_shared<Configurations>();
};

}  // namespace Quorvane::FilteredLogger
