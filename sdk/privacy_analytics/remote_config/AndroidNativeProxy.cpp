/*
 * Turns Java reports into calls on the fetch handler. Results are read into plain C++ data on the
 * reporting thread, and only that data is posted to the main thread. The handler is held weakly
 * throughout, so a report that comes after its end is dropped.
 */
#include "sdk/privacy_analytics/remote_config/AndroidNativeProxy.h"

#include "engine/core/Threads.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Firebase::Android {

// Copies the Java result into strings, so that nothing refers to the Java object afterwards. A
// JavaError leaves no half-filled result with the caller.
AndroidFetchData AndroidFetchData::Parse(const JavaRef& resultObject) {
    AndroidFetchData data;
    data.Fetched = resultObject.Field("fetched").AsBool();
    const JavaValue entries = resultObject.Call("getChangedEntries");
    for (int i = 0, size = entries.Call("size").AsInt(); i < size; ++i) {
        const JavaValue entry = entries.Call("get", i);
        // ChangedKeys and ChangedEntries grow together, so the same index means the same key in
        // both.
        data.ChangedKeys.push_back(entry.Field("key").As<std::string>());
        data.ChangedEntries.emplace_back(data.ChangedKeys.back(), entry.Field("value").As<std::string>());
    }
    const JavaValue removed = resultObject.Call("getRemovedEntries");
    // Without a list of removed entries, RemovedKeys stays empty.
    if (removed.IsNull()) return data;
    for (int i = 0, size = removed.Call("size").AsInt(); i < size; ++i)
        data.RemovedKeys.push_back(removed.Call("get", i).As<std::string>());
    return data;
}

void AndroidNativeProxy::Build(std::weak_ptr<IFirebaseFetchCallbacksHandler<AndroidFetchData>> handler) {
    using Client = IFirebaseFetchCallbacksHandler<AndroidFetchData>;
    // A patch may be fetched before any service starts: this queue needs none.
    const auto tell = [handler](std::function<void(Client&)> report) {
        // The lambda copies the report and the weak pointer, since both must outlast this call.
        MainQueue::Post([=] {
            if (const auto client = handler.lock()) report(*client);
        });
    };
    // Java's failure report is taken without a reason, hence the empty error text.
    const auto fail = [tell] { tell([](Client& client) { client.OnFetchFailed(""); }); };

    listener.On("InitializeSucceeded", [tell] { tell([](Client& client) { client.OnInitializeSucceeded(); }); });
    listener.On("FetchFailed", fail);
    listener.On("FetchSucceeded", [tell, fail](JavaRef result) {
        try {
            const auto data = AndroidFetchData::Parse(result);
            tell([data](Client& client) { client.OnFetchSucceeded(data); });
        } catch (const JavaError& error) {  // or the fetch would never end
            // The reason goes to the log here because fail passes on an empty text.
            Log::WarningFormat("Firebase Remote Config failed to fetch. Error: {0}", error.what());
            fail();
        }
    });
    listener.On("UpdateValues", [tell](JavaRef result) {
        // Declared outside the try block: if Parse throws, the assignment does not happen and data
        // stays empty. The handler then gets an update that changes no value and names no key.
        AndroidFetchData data;
        try {
            data = AndroidFetchData::Parse(result);
        } catch (const JavaError& error) {
            Log::WarningFormat("Firebase Remote Config failed to update. Error: {0}", error.what());
        }
        tell([data](Client& client) { client.OnValuesUpdated(data); });
    });
}

}  // namespace Quorvane::Firebase::Android
