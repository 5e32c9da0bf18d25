/*
 * Collects extra data for the attribution from a set of sources, by default the enabled classes
 * that implement IAttributionAdditionalDataSource, and hands the merged result to a handler.
 * GetAdditionalData begins one gathering for each source, and all of them write into one shared
 * map. HandOver waits for them and then calls the handler, also when some sources have failed.
 * Sources with a timeout share one deadline and give substitute data when they miss it. The
 * waiting is done by free functions that own what they use, so they do not touch the controller.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerAdditionalDataController.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSourceWithTimeout.h"

using namespace engine;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Attribution::AppsFlyer {
namespace {

using Source = IAttributionAdditionalDataSource;
using SourceWithTimeout = IAttributionAdditionalDataSourceWithTimeout;
using Texts = IAttributionService::Texts;
/// What the sources have given so far. Only the main thread touches it: there everybody wakes up.
using Merged = std::shared_ptr<Texts>;

constexpr const char* AdditionalDataName = "AppsFlyerAdditionalDataController";

const std::string& NameOf(const Source& source) {
    return Types::Of(typeid(source)).fullName;
}

// The first to deliver a key keeps it: {"k": "1"} followed by {"k": "2"} leaves "1" and a warning.
// Which one is first depends on when the sources answer, not just on their order in the list.
void Merge(const std::optional<Source::AdditionalData>& data, Texts& merged) {
    if (!data)
        return Log::WarningFormat("{0} :: {1} :: Additional data source returned null.", AdditionalDataName,
                                  "ApplySourceAdditionalData");
    for (const auto& [key, value] : *data) {
        if (merged.Contains(key))
            Log::WarningFormat(
                "{0} failed to add additional data key '{1}' with value '{2}' to dictionary because key "
                "was already added",
                AdditionalDataName, key, value);
        else
            merged[key] = value;
    }
}

void LogSuccess(const Source& source) {
    Log::InfoFormat("{0} additional data retrieved successfully from '{1}'", AdditionalDataName, NameOf(source));
}
void LogFailure(const Source& source, const std::exception& error) {
    Log::ErrorFormat("Exception when getting additional data from data source '{0}':'{1}'", NameOf(source),
                     error.what());
}

// Takes the pointers by value, because they must last while the coroutine waits, after the
// caller's loop has moved on. A std::exception ends here in the log and leaves the other sources
// alone.
Task<> Gather(std::shared_ptr<Source> source, Merged merged) {
    try {
        source->Initialize();
        const auto data = co_await source->GetAdditionalDataAsync();
        LogSuccess(*source);
        Merge(data, *merged);
    } catch (const std::exception& error) {
        LogFailure(*source, error);
    }
}

/// Whether the answer came in time.
Task<bool> GatherInTime(std::shared_ptr<Source> source, Merged merged, Task<bool> timeout) {
    try {
        source->Initialize();
        const auto answer = source->GetAdditionalDataAsync();
        // Wakes at the first of the two; an answer that comes after the timeout is not merged.
        co_await WhenAny(answer, timeout);
        // Looks at the answer and not at the timeout, so an answer that is done counts even if the
        // deadline has passed too.
        if (!answer.IsDone() || answer.IsCancelled()) co_return false;
        const auto data = answer.Result();
        LogSuccess(*source);
        Merge(data, *merged);
        co_return true;
    } catch (const std::exception& error) {
        LogFailure(*source, error);
    }
    co_return false;
}

Task<> GatherWithTimeout(std::shared_ptr<SourceWithTimeout> source, Merged merged, Task<bool> timeout) {
    const bool isInTime = co_await GatherInTime(source, merged, timeout);
    if (isInTime) co_return;
    // Reached after a timeout, a cancelled answer and an exception alike. The substitute goes
    // through Merge too, so it cannot replace keys already there.
    Merge(source->GetAdditionalDataAfterTimeout(), *merged);
    Log::WarningFormat("{0} additional data retrieval failed from '{1}' - timeout", AdditionalDataName,
                       NameOf(*source));
}

Task<> HandOver(std::vector<Task<>> gatherings, Merged merged, AppsFlyerAdditionalDataController::Handler handler) {
    co_await WhenAll(gatherings);
    co_await Yield();
    try {
        // The gatherings log the failures of their sources themselves; this is for what still gets
        // out, such as an exception from GetAdditionalDataAfterTimeout. The handler runs all the
        // same.
        for (const Task<>& gathering : gatherings) gathering.Result();
    } catch (const std::exception& error) {
        Log::ErrorFormat(
            "Failed to fetch additional data from attribution data source: {0}. Calling callback with "
            "whatever data was successfully fetched",
            error.what());
    }
    Log::InfoFormat("{0} :: {1} :: Running callback", AdditionalDataName, "GetAdditionalData");
    try {
        handler(*merged);
    } catch (const std::exception& error) {
        Log::ErrorFormat("{0} exception while executing callback of {1}: {2}", AdditionalDataName, "GetAdditionalData",
                         error.what());
        throw;
    }
}

}  // namespace

void AppsFlyerAdditionalDataController::CreateDataSources() {
    // The optional tells a search that found nothing from one not yet made, so an empty result is
    // not searched for again.
    if (attributionDataSources) return;
    attributionDataSources.emplace();
    for (const Type* type : ReflectionUtility::GetInheritingTypes(Types::Of<Source>())) {
        auto source = type->Create<Source>();
        // Enabled is asked only while the list is made; a later change of it does not bring a
        // source in.
        if (source && source->Enabled()) attributionDataSources->push_back(std::move(source));
    }
    Log::InfoFormat("{0} :: {1} :: Created '{2}' data sources", AdditionalDataName, "CreateDataSources",
                    attributionDataSources->size());
}

void AppsFlyerAdditionalDataController::GetAdditionalData(Handler handler) {
    CreateDataSources();
    GetAdditionalData(*attributionDataSources, std::move(handler));
}

void AppsFlyerAdditionalDataController::GetAdditionalData(const Sources& sources, Handler handler) {
    Log::InfoFormat("{0} :: {1}", AdditionalDataName, "GetAdditionalData");
    // Without settings the limit is 0, and sources with a timeout are then waited for like the
    // others.
    const float seconds = configNode ? configNode->additionalDataTimeoutSeconds : 0;
    const auto merged = std::make_shared<Texts>();
    std::optional<Task<bool>> timeout;  // one for all sources
    std::vector<Task<>> gatherings;
    for (const auto& source : sources) {
        const auto limited = std::dynamic_pointer_cast<SourceWithTimeout>(source);
        if (!limited || seconds <= 0) {
            gatherings.push_back(Gather(source, merged));
            continue;
        }
        // The delay is given in milliseconds: 2.5 seconds become 2500. Two slow sources share this
        // limit, so their waiting times do not add up.
        if (!timeout) timeout = Delay(seconds * 1000);
        Log::InfoFormat("{0} :: {1} will time out after '{2}' for '{3}", AdditionalDataName, "GetAdditionalData",
                        seconds, NameOf(*source));
        gatherings.push_back(GatherWithTimeout(limited, merged, *timeout));
    }
    (void)HandOver(std::move(gatherings), merged, std::move(handler));
}

DESCRIBE(IAttributionAdditionalDataSource) {
    IS_INTERFACE;
}
DESCRIBE(IAttributionAdditionalDataSourceWithTimeout, IAttributionAdditionalDataSource) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Attribution::AppsFlyer
