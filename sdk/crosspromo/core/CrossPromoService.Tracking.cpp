/*
 * Carries impressions and clicks to the main thread and offers them to the targets one after
 * another, by falling priority, until one answers true. Impressions are sent off without a result;
 * a click gives its caller a task that completes with the outcome. Each round works on a copy of
 * the target list, so a stop in the middle cannot change what it walks over.
 */
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/ThreadUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Completion;
using engine::Task;
using Quorvane::Utility::ThreadUtility;

/// What players see and tap.
namespace Quorvane::CrossPromo {

void CrossPromoService::ExecuteImpression(AdUnit adUnit, std::shared_ptr<IAdInfo> info, bool doAdvanceQueue) {
    ThreadUtility::ExecuteOnMainThread([=, self = self] {
        if (self) (void)self->Impress(adUnit, info, doAdvanceQueue);
    });
}

void CrossPromoService::ExecuteImpression(std::shared_ptr<IAdInfo> adInfo, std::vector<std::string> impressionEndpoints,
                                          bool processUrls) {
    ThreadUtility::ExecuteOnMainThread([=, self = self] {
        if (self) (void)self->Impress(adInfo, impressionEndpoints, processUrls);
    });
}

// The queue moves on before a target is asked, whether or not one accepts. An exception here, also
// from the controller lookup, ends the round.
Task<> CrossPromoService::Impress(AdUnit adUnit, std::shared_ptr<IAdInfo> info, bool doAdvanceQueue) {
    try {
        if (doAdvanceQueue) GetAdUnitController(adUnit)->AdvanceQueue(info->PlacementIdentifier());
        const auto targets = impressionTargets;  // a stop empties the list
        for (const auto& target : targets)
            if (co_await target->ExecuteImpression(adUnit, info)) co_return;
    } catch (const std::exception& error) {
        Log::WarningFormat("[cp] Error when processing impression: {0}.", error.what());
    }
}

Task<> CrossPromoService::Impress(std::shared_ptr<IAdInfo> adInfo, std::vector<std::string> endpoints,
                                  bool processUrls) {
    const auto targets = impressionTargets;
    for (const auto& target : targets) {
        // Caught for each target, so a failure passes the impression on to the next.
        try {
            if (co_await target->ExecuteImpression(adInfo, endpoints, processUrls)) co_return;
        } catch (const std::exception& error) {
            Log::WarningFormat("[CP] Error when processing impression: {0}.", error.what());
        }
    }
}

Task<bool> CrossPromoService::ExecuteClickAsync(AdUnit adUnit, std::shared_ptr<IAdInfo> info) {
    return Click([=](IClickTarget& target) { return target.ExecuteClick(adUnit, info); });
}

Task<bool> CrossPromoService::ExecuteClickAsync(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                                std::vector<std::string> eventEndpoints) {
    return Click([=](IClickTarget& target) { return target.ExecuteClick(adUnit, adInfo, appId, eventEndpoints); });
}

Task<bool> CrossPromoService::Click(AskClickTarget ask) {
    const Completion<bool> isDone;
    // A service that is gone gives an empty list, which completes the task with false instead of
    // leaving the caller waiting.
    ThreadUtility::ExecuteOnMainThread(
        [=, self = self] { (void)AskClickTargets(self ? self->clickTargets : ClickTargets(), ask, isDone); });
    return isDone.GetTask();
}

// Takes copies because it may run on after Click has returned. If the first target throws, the
// second says false and the third true, the result is true, and further ones are not asked.
Task<> CrossPromoService::AskClickTargets(ClickTargets targets, AskClickTarget ask, Completion<bool> isDone) {
    for (const auto& [priority, target] : targets) {
        try {
            if (co_await ask(*target)) {
                isDone.Set(true);
                co_return;
            }
        } catch (const std::exception& error) {
            Log::WarningFormat("[CP] Click aborted with error: {0}", error.what());
        }
    }
    isDone.Set(false);
}

}  // namespace Quorvane::CrossPromo
