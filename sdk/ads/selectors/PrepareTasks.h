#pragma once
#include "engine/core/Containers.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/selectors/SelectionContext.h"

namespace Quorvane::Advertisements::Selectors {

/// Preparations side by side, one for each provider. A provider that is missing counts as done and not ready.
class PrepareTasks {
public:
    PrepareTasks(const SelectionContext& context, const AdUnitProviders& providers, int64_t timeoutMs) {
        for (const Provider& provider : providers)
            if (provider && !tasks.Contains(provider))
                tasks[provider] =
                    AdvertisementsExtensions::PrepareOrTimeout(provider, context.placement, timeoutMs, context.token);
    }

    engine::Task<bool> Of(const Provider& provider) const {
        const auto* task = tasks.Find(provider);
        return task ? *task : engine::Task<bool>();
    }
    bool IsDone(const Provider& provider) const { return Of(provider).IsDone(); }

    /// Its outcome isn't waited for any longer.
    void GiveUp(const Provider& provider) { tasks[provider] = {}; }

    /// In the order of the providers.
    std::vector<engine::Task<bool>> All() const {
        std::vector<engine::Task<bool>> all;
        for (const auto& [provider, task] : tasks) all.push_back(task);
        return all;
    }
    /// Whose preparation has that place among all.
    const Provider& ProviderAt(size_t place) const { return tasks.At(place).first; }
    std::vector<engine::Task<bool>> Running() const {
        auto running = All();
        std::erase_if(running, [](const auto& task) { return task.IsDone(); });
        return running;
    }

private:
    engine::Map<Provider, engine::Task<bool>> tasks;
};

}  // namespace Quorvane::Advertisements::Selectors
