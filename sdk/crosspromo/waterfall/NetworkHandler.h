#pragma once
#include <memory>

#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "engine/scene/Routine.h"
#include "sdk/crosspromo/waterfall/CachedRequests.h"
#include "sdk/foundation/config/Json.h"

namespace Quorvane::CrossPromo {

/// Calls the cross-promotion server and the tracking addresses, again and again while there is no connection.
/// Made for one request: `std::make_shared<NetworkHandler>()->SendGetAsync(url, "[CP]")`. It keeps itself until all is
/// done. Main thread only.
class NetworkHandler : public std::enable_shared_from_this<NetworkHandler> {
public:
    /// The last request of any handler found no connection.
    static inline engine::Static<bool> Offline = false;
    /// The phone itself says that there is none.
    static bool IsNetworkNotReachable();

    /// The answer's text; nothing when there was none worth reading. `apiRoute` takes the place of the server's path.
    /// `returnEarly`: a missing connection ends it at once.
    template <class Payload>
    engine::Task<std::optional<std::string>> SendJsonPostAsync(const std::string& serverUrl,
                                                               const std::string& apiRoute, const Payload& payload,
                                                               const std::string& logPrefix, bool returnEarly = false) {
        return PostAsync(serverUrl, apiRoute, Serialization::Json::Json::SerializeToString(payload), logPrefix,
                         returnEarly);
    }
    template <class Payload>
    engine::Task<std::optional<std::string>> SendJsonPostAsyncNoRetries(const std::string& serverUrl,
                                                                        const std::string& apiRoute,
                                                                        const Payload& payload,
                                                                        const std::string& logPrefix) {
        return PostOnceAsync(serverUrl, apiRoute, Serialization::Json::Json::SerializeToString(payload), logPrefix);
    }
    /// Whether the address counts as called.
    engine::Task<bool> SendGetAsync(std::string url, std::string logPrefix);

    /// Ends before the next round of attempts.
    void CancelRequests() { stopDownload = true; }
    /// Calls one address that failed before; for the host component.
    engine::Routine CachedRequestsConsumerRoutine();

private:
    struct Retries;

    engine::Task<std::optional<std::string>> PostAsync(std::string serverUrl, std::string apiRoute, std::string body,
                                                       std::string logPrefix, bool returnEarly);
    engine::Task<std::optional<std::string>> PostOnceAsync(std::string serverUrl, std::string apiRoute,
                                                           std::string body, std::string logPrefix);
    /// Waits until the next attempt is due; false when there is to be none.
    engine::Task<bool> WaitForAttempt(std::shared_ptr<Retries> retries);
    void CallCachedRequest();
    static engine::Routine ConsumeCachedRequest(std::shared_ptr<NetworkHandler> self);

    bool stopDownload = false;
    CachedRequests cachedRequests;
};

}  // namespace Quorvane::CrossPromo
