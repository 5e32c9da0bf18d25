/*
 * Brings the service up from its settings, asks the waterfall source for ad queues, repeats that
 * on a timer and takes it all down again. A start runs in a fixed order: settings, filter and
 * source, targets, controllers, queues. Two flags steer it: one says that the start succeeded, the
 * other that the queues were requested in this run. A stop clears both, so that the service can
 * start anew.
 */
#include <algorithm>

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/waterfall/IMoreGamesWaterfallSource.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ExtensionMethods.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/Platform.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Utility::ReflectionUtility;

/// Start, stop, and the requests for ads.
namespace Quorvane::CrossPromo {

/// One of each class that implements an interface.
template <class Interface>
static std::vector<std::shared_ptr<Interface>> MakeAll() {
    std::vector<std::shared_ptr<Interface>> made;
    for (const engine::Type* type : ReflectionUtility::GetInheritingTypes(engine::Types::Of<Interface>()))
        if (auto object = type->Create<Interface>()) made.push_back(std::move(object));
    return made;
}

// Takes the first class found and ignores further ones. Without a filter the start goes on, and
// CanShowAd then lets every app through.
static std::shared_ptr<IAdFilter> MakeAdFilter() {
    const auto types = ReflectionUtility::GetInheritingTypes(engine::Types::Of<IAdFilter>());
    auto filter = types.empty() ? nullptr : types.front()->Create<IAdFilter>();
    if (!filter) Log::Error("Could not find IAdFilter type in cross promotion service.");
    return filter;
}

// A return before isInitialized is set leaves the service idle: PrepareQueues does nothing, and a
// stop skips targets and controllers.
void CrossPromoService::Initialize() {
    configNode = Core::Config()->GetDeserializedPropertyTree<CrossPromoConfigNode>(CrossPromoConfigNode::ConfigKey);
    if (!configNode)
        return Log::ErrorFormat("Config {0} was null. This breaks {1} initialization.", "CrossPromoConfigNode",
                                "CrossPromoService");
    assetsDownloadManager->MaximumActiveDownloads = configNode->maximumConcurrentDownloads;
    if (configNode->waterfallsSource.empty())
        return Log::Error("Could not initialize Cross-Promotion service. The waterfall source is not set!");
    adFilter = MakeAdFilter();
    waterfallsSource = ReflectionUtility::CreateInstance<IWaterfallsSource>(configNode->waterfallsSource);
    if (!waterfallsSource)
        return Log::Error(
            "Could not initialize Cross-Promotion service. The waterfall source instance type is not "
            "assignable to IWaterfallsSource!");
    StartTargets();
    StartControllers();
    // Set before PrepareQueues, which refuses to work without it. If the settings put the queues
    // off, a later call of PrepareQueues or GetPatternSelectorDataAsync requests them.
    isInitialized = true;
    if (!configNode->prepareQueuesOnInit) return Log::Info("[CP] Initialized without queues.");
    Log::Info("[CP] Initialized.");
    PrepareQueues();
}

void CrossPromoService::StartTargets() {
    impressionTargets = MakeAll<IImpressionTarget>();
    for (const auto& target : impressionTargets) target->Initialize();
    std::ranges::stable_sort(impressionTargets, std::greater(), [](const auto& target) { return target->Priority(); });

    if (adFilter) adFilter->Initialize();

    // The negated key makes the ascending map run from the highest priority down: 10 and 5 become
    // -10 and -5, so 10 is asked first.
    for (const auto& target : MakeAll<IClickTarget>()) clickTargets.emplace(-target->Priority(), target);
    if (clickTargets.empty())
        Log::ErrorFormat("The platform {0} does not have a proper implementation of IClickTarget!",
                         Platform::CurrentPlatformName());
    for (const auto& [priority, target] : clickTargets) target->Initialize();
}

// Runs after StartTargets, since the more-games controller gets the click target of highest
// priority, or null without any, before the controllers are initialized.
void CrossPromoService::StartControllers() {
    if (const auto moreGames = MoreGamesController())
        moreGames->SetClickTarget(clickTargets.empty() ? nullptr : clickTargets.begin()->second);
    for (const auto& [adUnit, controller] : controllers) controller->Initialize();
}

std::shared_ptr<IMoreGamesController> CrossPromoService::MoreGamesController() const {
    return std::dynamic_pointer_cast<IMoreGamesController>(GetAdUnitController(AdUnit::MoreGames));
}

void CrossPromoService::Deinitialize() {
    if (auto* host = Core::GetService<Engine::IHostComponentService>()) host->StopRoutine(waterfallRefreshLoop);
    if (waterfallsSource) waterfallsSource->Deinitialize();
    if (!isInitialized) return;
    // The member lists are emptied before their targets stop, so a new impression or click finds
    // none; one under way goes on with its own copy.
    for (const auto& target : std::exchange(impressionTargets, {})) target->Deinitialize();
    for (const auto& [priority, target] : std::exchange(clickTargets, {})) target->Deinitialize();
    for (const auto& [adUnit, controller] : controllers) controller->Deinitialize();
    if (adFilter) adFilter->Deinitialize();
    assetsDownloadManager->StopAllDownloads();
    configNode = nullptr;
    areQueuesPrepared = isInitialized = false;
}

void CrossPromoService::PrepareQueues() {
    if (!isInitialized || areQueuesPrepared || waterfallsSource->IsInitialized()) return;
    Log::Info("[CP] Queues preparation has been requested...");
    // Set before the source is called, so that a call back into this method ends at once.
    areQueuesPrepared = true;
    waterfallsSource->Initialize([self = self](AdUnit adUnit) { return self->GetAdUnitController(adUnit); });
    for (const std::string& name : DistinctBy(configNode->additionalQueues, std::identity()))
        waterfallsSource->PrepareQueueByName(name, false);
    waterfallsSource->PrepareQueueByName(CrossPromoConfigNode::OfflineQueueName, true);

    if (auto* source = dynamic_cast<IMoreGamesWaterfallSource*>(waterfallsSource.get()))
        source->AttachMoreGamesController(MoreGamesController());
    else
        Log::Info("[CP] current waterfallSource does not support MoreGames.");
    StartRefreshLoop();
}

void CrossPromoService::StartRefreshLoop() {
    if (waterfallRefreshLoop.IsRunning()) return;
    // The default of 12 hours gives 43200 seconds. The value is fixed for the life of the loop.
    const double seconds = configNode->waterfallsRefreshDelayHours * 3600.0;
    if (seconds <= 0) return Log::Info("[CP] Waterfall refresh loop is disabled.");
    auto* host = Core::GetService<Engine::IHostComponentService>();
    if (!host) return Log::Warning("[CP] Waterfall refresh loop could not start. Host service is missing.");
    waterfallRefreshLoop = host->StartRoutine(RefreshLoop(self, seconds));
}

engine::Routine CrossPromoService::RefreshLoop(engine::Ref<CrossPromoService> self, double seconds) {
    // Waits first, so the first refresh comes a full period after the start. The service may go
    // away during the wait, hence the static method with its own reference.
    while (true) {
        co_await engine::RealSeconds(seconds);
        if (!self) co_return;
        self->RefreshQueues();
    }
}

// Joins the additional queues with the default placements and asks once for each name. With
// additional queues "a" and "offline" and a default of "a", it asks for "a", then for "offline".
void CrossPromoService::RefreshQueues() {
    if (!areQueuesPrepared) return;
    std::vector<std::string> names = configNode->additionalQueues;
    for (const auto& [adUnit, controller] : controllers) names.push_back(DefaultPlacement(adUnit));
    for (const std::string& name : DistinctBy(names, std::identity()))
        if (!name.empty() && name != CrossPromoConfigNode::OfflineQueueName)
            waterfallsSource->PrepareQueueByName(name, false);
    waterfallsSource->PrepareQueueByName(CrossPromoConfigNode::OfflineQueueName, true);
}

}  // namespace Quorvane::CrossPromo
