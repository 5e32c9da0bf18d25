/*
 * Keeps a list of entries, each made of settings, their output and their sorted rules, and offers
 * each line to all of them. LoadOutputsConfigs fills the list through AddConfig, and a change
 * reported by a loader comes in as a removal and an addition. Changes are made on a copy that
 * SetEntries swaps in, while readers go on with the list they fetched. The built-in entry leaves
 * the list while another one disables it, and returns when the last such entry is removed.
 */
#include "sdk/foundation/logging/Logger.h"

#include <algorithm>
#include <set>

#include "engine/core/Log.h"
#include "sdk/foundation/logging/BuiltInOutputConfig.h"
#include "sdk/foundation/logging/CallerCategories.h"
#include "sdk/foundation/logging/Outputs.h"
#include "sdk/foundation/logging/Secrets.h"

namespace Quorvane::FilteredLogger {

using Config::CategoryConfig;
using Output::ILoggerOutput;

static bool ReplacesBuiltIn(const auto& entry) {
    return entry->config->DisableBuiltInOutput();
}

// The logger must already be owned by a shared_ptr, or shared_from_this throws.
void Logger::LoadOutputsConfigs() {
    const engine::Type& loaderType = engine::Types::Of<ILoggerOutputConfigLoader>();
    for (const engine::Type* type : engine::Types::All())
        if (type->Is(loaderType) && !type->isAbstract && !type->isInterface)
            loaders.push_back(type->Create<ILoggerOutputConfigLoader>());
    for (const auto& loader : loaders) {
        loader->LoggerOutputConfigChangedFrom.Subscribe(shared_from_this(),
                                                        &Logger::OutputLoaderOnLoggerOutputConfigChangedFrom);
        // Caught for each loader, so that one with broken settings does not keep the others from
        // loading. It stays subscribed and can still bring settings later.
        try {
            if (const OutputConfig config = loader->Load()) AddConfig(config);
        } catch (...) {
            engine::Log::Failure("settings of the log");
        }
    }
    CollectAutogenerateCategories();
}

// One flag serves all outputs: a single loader that asks for it turns the category rules on
// everywhere. It is false during the first load, so rules are not applied to lines logged then.
void Logger::CollectAutogenerateCategories() {
    AutogenerateCategories =
        std::ranges::any_of(loaders, [](const auto& loader) { return loader->AutogenerateCategories(); });
}

void Logger::OutputLoaderOnLoggerOutputConfigChangedFrom(OutputConfig newConfig, OutputConfig oldConfig) {
    // Removal comes first because the same object may be passed twice: AddConfig would refuse it
    // as already loaded, and its rules would not be sorted anew.
    if (oldConfig) RemoveConfig(oldConfig);
    if (newConfig) AddConfig(newConfig);
    CollectAutogenerateCategories();
}

void Logger::Log(const Message& message, uint32_t priority, Severity severity, const engine::Object* context) {
    // Shared by all entries, so the caller's signature is taken apart once at most. The message's
    // builder, however, runs again for each output that takes the line.
    Call call{message.caller, {}};
    const auto entries = Entries();
    for (const auto& entry : *entries)
        if (Takes(entry.get(), priority, severity, call) && entry->output)
            entry->output->Log(Secrets::HideIn(message.GetMessage()), priority, severity, context);
}

bool Logger::Takes(const OutputConfiguration* entry, uint32_t priority, Severity severity, Call& call) const {
    // Also the case for the default entry as long as no built-in or replacing settings have been
    // added.
    if (!entry) return true;
    if ((severity & entry->config->TypeFilter()) == Severity::None) return false;
    if (entry->sortedCategories.empty() || !AutogenerateCategories) return true;
    if (!call.categories) call.categories = CallerCategories(call.caller);
    // Rules with more dots stand first, so the first that fits is the most specific, and broader
    // ones are not asked. With rules for Quorvane and Quorvane.Assets, a line from
    // Quorvane::Assets::Load is judged by the second alone.
    const auto rule = std::ranges::find_if(entry->sortedCategories, [&](const CategoryConfig& rule) {
        return std::ranges::find(*call.categories, rule.category) != call.categories->end();
    });
    // Without a fitting rule the priority does not count. A rule with filter Error and minimum 3
    // takes an Error of priority 3, but neither an Error of 2 nor a Warning of 9.
    return rule == entry->sortedCategories.end() ||
           ((severity & rule->logTypeFilter) != Severity::None && priority >= rule->minimumPriority);
}

bool Logger::CanDisplayLog(uint32_t priority, Severity severity, const std::source_location& caller) const {
    Call call{caller, {}};
    // Held until the answer is given, since Takes gets a bare pointer to an entry.
    const auto entries = Entries();
    return Takes(DefaultOutputConfiguration(*entries), priority, severity, call);
}

bool Logger::CanDisplayLog(const ILoggerOutputConfig& config, uint32_t priority, Severity severity,
                           const std::source_location& caller) const {
    Call call{caller, {}};
    const auto entries = Entries();
    const auto entry = std::ranges::find_if(*entries, [&](const auto& one) { return one->config.get() == &config; });
    return Takes(entry == entries->end() ? nullptr : entry->get(), priority, severity, call);
}

void Logger::AddConfig(const OutputConfig& config) {
    Configurations entries = *Entries();
    // Compares objects, not contents: two objects of one class can both be added.
    if (std::ranges::any_of(entries, [&](const auto& entry) { return entry->config == config; }))
        return Log("You are trying to load already loaded config.", DefaultPriority, Severity::Warning);

    // Both calls may log a warning, so the lock is not held here; Log takes it to fetch the list.
    const auto added = std::make_shared<const OutputConfiguration>(
        OutputConfiguration{config, OutputOf(*config), SortCategories(*config)});
    // Remembered even if a replacing entry is already there and the next step takes it out at
    // once, so the order in which loaders run does not matter.
    if (dynamic_cast<Config::BuiltInOutputConfig*>(config.get()) && !builtInOutputConfiguration)
        builtInOutputConfiguration = added;
    entries.push_back(added);
    if (std::ranges::any_of(entries, ReplacesBuiltIn<decltype(added)>)) std::erase(entries, builtInOutputConfiguration);
    SetEntries(std::move(entries));
}

void Logger::RemoveConfig(const OutputConfig& config) {
    Configurations entries = *Entries();
    const auto found = std::ranges::find_if(entries, [&](const auto& entry) { return entry->config == config; });
    if (found == entries.end()) return;
    // Keeps the entry alive, as erase makes the iterator invalid.
    const auto removed = *found;
    entries.erase(found);
    if (ReplacesBuiltIn(removed) && builtInOutputConfiguration &&
        std::ranges::none_of(entries, ReplacesBuiltIn<decltype(removed)>))
        entries.push_back(builtInOutputConfiguration);
    SetEntries(std::move(entries));
}

/// Settings that name no output must not silence the log.
std::shared_ptr<ILoggerOutput> Logger::OutputOf(const ILoggerOutputConfig& config) {
    if (auto output = FindOrMakeOutput(config.OutputProviderType())) return output;
    Log("The output class of '" + engine::Types::Of(typeid(config)).fullName +
            "' is missing. Its lines go to the engine's log.",
        DefaultPriority, Severity::Warning);
    return std::make_shared<Output::EngineOutput>();
}

// Settings without a class share the fallback output of an earlier entry without one; if there is
// none, null makes OutputOf warn and create it.
std::shared_ptr<ILoggerOutput> Logger::FindOrMakeOutput(const engine::Type* type) const {
    const auto entries = Entries();
    for (const auto& entry : *entries)
        if (entry->output && entry->config->OutputProviderType() == type) return entry->output;
    return type ? type->Create<ILoggerOutput>() : nullptr;
}

std::vector<CategoryConfig> Logger::SortCategories(const ILoggerOutputConfig& config) {
    std::vector<CategoryConfig> sorted = config.Categories();
    // More dots come first. Duplicates have equally many, and the stable sort keeps their order,
    // so the one listed first survives.
    std::ranges::stable_sort(sorted, std::greater(),
                             [](const CategoryConfig& rule) { return std::ranges::count(rule.category, '.'); });
    std::set<std::string> seen, duplicates;
    std::erase_if(sorted, [&](const CategoryConfig& rule) {
        const bool isNew = seen.insert(rule.category).second;
        if (!isNew) duplicates.insert(rule.category);
        return !isNew;
    });
    if (!duplicates.empty())
        Log(
            [&] {
                std::string text = "Output config '" + engine::Types::Of(typeid(config)).fullName +
                                   "' contains duplicate categories:\n";
                for (const std::string& name : duplicates) text += name + "\n";
                return text +
                       "First found category will be used and duplicates will be removed. Remove duplicates "
                       "from config to get rid of this warning.";
            },
            DefaultPriority, Severity::Warning);
    return sorted;
}

std::shared_ptr<const Logger::Configurations> Logger::Entries() const {
    std::lock_guard guard(lock);
    return outputConfigurations;
}

void Logger::SetEntries(Configurations entries) {
    // Declared before the guard, so the old list, which the swap leaves here, is released after
    // the lock.
    auto replaced = std::make_shared<const Configurations>(std::move(entries));
    std::lock_guard guard(lock);
    outputConfigurations.swap(replaced);
}

const Logger::OutputConfiguration* Logger::DefaultOutputConfiguration(const Configurations& entries) const {
    const auto replacing = std::ranges::find_if(entries, ReplacesBuiltIn<Configurations::value_type>);
    return replacing == entries.end() ? builtInOutputConfiguration.get() : replacing->get();
}

}  // namespace Quorvane::FilteredLogger
