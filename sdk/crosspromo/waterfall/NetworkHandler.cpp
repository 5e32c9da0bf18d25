/*
 * Sends JSON by POST and plain GET requests, and repeats them with growing pauses while the
 * connection or the server fails. Both loops ask WaitForAttempt before each attempt; it does the
 * waiting and counting in a Retries object that belongs to one call, and the loops report server
 * failures back through hasServerFailed. A GET that finds no connection is noted in
 * cachedRequests, and an answered GET sets off the sending of noted ones. PostOnceAsync stands
 * apart with a single attempt.
 */
#include "sdk/crosspromo/waterfall/NetworkHandler.h"

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/net/Url.h"
#include "engine/text/Text.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/logging/Log.h"

using engine::Clock;
using engine::Http;
using engine::HttpAnswer;
using engine::HttpRequest;
using engine::Task;

namespace Quorvane::CrossPromo {

/// The attempts of one call. Their pauses double within a window of time; then comes a long pause and all begins again.
struct NetworkHandler::Retries {
    static constexpr double CoolOffDelay = 30;  ///< seconds, as all here

    std::string logPrefix;
    // If requests fail at once, attempts start at 0, 0.5, 1.5, 3.5, 7.5 and 15.5 seconds. The
    // seventh would come at 31.5, past the window.
    double window = 30;
    double start = 0;
    double delay = 0;
    int attempt = 0;
    bool hasServerFailed = false;  ///< there is a connection: these attempts last longer and are the last ones

    void Begin() {
        start = Clock::RealTime();
        delay = 0.5;
        attempt = 0;
        hasServerFailed = false;
    }
    // Time spent on requests counts as well as the pauses, so slow failures leave room for fewer
    // attempts.
    bool HasTime() const { return Clock::RealTime() - start < window; }
    bool AreLeftAfter(const HttpAnswer& refusal, const std::string& body);
};

/// Whether another attempt may do better than one that the server has refused.
bool NetworkHandler::Retries::AreLeftAfter(const HttpAnswer& refusal, const std::string& body) {
    // Success has been handled before, so this is for answers such as a 302. They don't set
    // hasServerFailed, so the end of the window alone leads to a cool-off and not to giving up.
    if (refusal.status < 400) {
        Log::WarningFormat(
            "{0} Could not fetch data from server on attempt {1}. Http return code: {2}. Waiting {3} seconds to retry.",
            logPrefix, attempt, refusal.status, delay);
        return true;
    }
    // A 4xx blames the request itself, and a repeat would send the same one.
    if (refusal.status < 500) {
        Log::ErrorFormat(
            "{0} Request failed with status code {1}. No retry attempts will be made. Request sent:{2}. Response "
            "received:{3}",
            logPrefix, refusal.status, body, refusal.body);
        return false;
    }
    Log::ErrorFormat(
        "{0} Request failed with status code {1}. This failure is eligible for retry attempts. Request sent:{2}. "
        "Response received:{3}. Waiting {4} seconds to retry.",
        logPrefix, refusal.status, body, refusal.body, delay);
    // Sets the mark and returns true at once. The mark makes WaitForAttempt widen the window and
    // give up at its end.
    return hasServerFailed = true;
}

// Returns true when the caller may send now, false when it has to stop. The first call on a fresh
// Retries doesn't wait; later ones pause, sit out a missing network and check the window, in this
// order. stopDownload is looked at while the network is missing and at the start of a round, not
// between the attempts of one round.
Task<bool> NetworkHandler::WaitForAttempt(std::shared_ptr<Retries> retries) {
    const auto self = shared_from_this();
    if (retries->attempt > 0) {
        const double delay = retries->delay;
        retries->delay *= 2;
        co_await engine::Delay(delay * 1000);
    }
    if (retries->attempt > 0 && IsNetworkNotReachable()) {  // no use in knocking: a new round once there is a network
        while (IsNetworkNotReachable() && !stopDownload) co_await engine::Delay(1000);
        // Zero leads to Begin() below, so the time without a network doesn't use up the window and
        // the pauses start again at half a second.
        retries->attempt = 0;
    }
    if (retries->attempt > 0 && !retries->HasTime()) {
        // After a server failure the end of the window is final; connection trouble only brings a
        // cool-off and a new round.
        if (retries->hasServerFailed) {
            Log::ErrorFormat(
                "{0} Could not retrieve data from the server after {1} attempts. No further attempts will be made.",
                retries->logPrefix, retries->attempt);
            co_return false;
        }
        Log::InfoFormat(
            "{0} Could not retrieve data from the server after {1} attempts. Waiting {2} seconds to try again.",
            retries->logPrefix, retries->attempt, Retries::CoolOffDelay);
        co_await engine::Delay(Retries::CoolOffDelay * 1000);
        retries->attempt = 0;
    }
    if (retries->attempt == 0) {
        // attempt is still 0 on this way out, which is how PostAsync tells a stop from running out
        // of attempts.
        if (stopDownload) co_return false;
        retries->Begin();
    }
    // Set only after the check above. If each attempt gets a 500 at once, the twelfth starts at
    // 1023.5 seconds, and the next, due at 2047.5, is past the 1800.
    if (retries->hasServerFailed) retries->window = 1800;
    ++retries->attempt;
    co_return true;
}

bool NetworkHandler::IsNetworkNotReachable() {
    return !engine::Device::IsOnline();
}

static HttpRequest JsonPost(const std::string& serverUrl, const std::string& apiRoute, const std::string& body) {
    HttpRequest request;
    request.url = engine::Url::WithPath(serverUrl, apiRoute);
    request.method = "POST";
    request.headers.Set("Content-Type", "application/json");
    request.body = body;
    return request;
}

namespace {
enum class Connection { Found, Missing, TooSlow };
}

/// Throws what is neither an answer nor a matter of the connection.
static Connection ConnectionOf(const HttpAnswer& answer) {
    // A redirect that leads where requests don't follow is an answer all the same.
    if (answer.outcome == HttpAnswer::Outcome::Refused && answer.status / 100 == 3) return Connection::Found;
    switch (answer.outcome) {
        case HttpAnswer::Outcome::Answered:
            return Connection::Found;
        case HttpAnswer::Outcome::NoConnection:
            return Connection::Missing;
        // A cancelled request counts as too slow, so the loops try it again like a lost
        // connection.
        case HttpAnswer::Outcome::TimedOut:
        case HttpAnswer::Outcome::Cancelled:
            return Connection::TooSlow;
        // This ends the call without a retry: PostAsync catches it and returns nothing, while
        // PostOnceAsync and SendGetAsync pass it on to whoever awaits them.
        default:
            throw std::runtime_error(answer.error);
    }
}

// Returns the decoded body, or nothing after a 204, a 4xx, an unknown error, a stop or the last
// attempt. returnEarly gives up at the first connection failure or timeout, but server errors are
// still retried. The strings are taken by value because the coroutine uses them after it has been
// suspended.
Task<std::optional<std::string>> NetworkHandler::PostAsync(std::string serverUrl, std::string apiRoute,
                                                           std::string body, std::string logPrefix, bool returnEarly) {
    // Keeps the handler alive through the waits, even if the caller holds no pointer to it.
    const auto self = shared_from_this();
    Log::InfoFormat("{0} Sent at {1}, payload -> {2}.", logPrefix, serverUrl, body);
    const HttpRequest request = JsonPost(serverUrl, apiRoute, body);
    // One object for the whole loop; a new one for each attempt would always be at its first and
    // never pause.
    const auto retries = std::make_shared<Retries>(Retries{logPrefix});
    while (co_await WaitForAttempt(retries)) {
        if (retries->attempt > 1)
            Log::InfoFormat("{0} Querying {1} on retry attempt {2}.", logPrefix, request.url, retries->attempt);
        HttpAnswer answer;
        Connection connection;
        try {
            answer = co_await Http::Fetch(request);
            connection = ConnectionOf(answer);
        } catch (const std::exception& error) {
            Log::WarningFormat("{0} Unknown error: {1}.", logPrefix, error.what());
            co_return std::nullopt;
        }

        // Follows the latest attempt, and a timeout counts as offline too. An unknown error
        // returns before this and leaves the old value.
        Offline = connection != Connection::Found;
        if (Offline) {
            Log::InfoFormat(connection == Connection::Missing ? "{0} No connection to the server."
                                                              : "{0} The request has timed out.",
                            logPrefix);
            if (returnEarly) co_return std::nullopt;
        } else if (answer.status == 204) {
            Log::InfoFormat("{0} Queue request was successful, but no content has been received.", logPrefix);
            co_return std::nullopt;
        } else if (answer.IsSuccess()) {
            const std::string text = engine::Text::Decode(answer.body);
            Log::InfoFormat("{0} JSON RESPONSE {1}", logPrefix, text);
            co_return text;
        } else if (!retries->AreLeftAfter(answer, body)) {
            co_return std::nullopt;
        }
    }
    // A refused or exhausted call gets here or returns with attempt above 0, so zero can only mean
    // a stop.
    if (retries->attempt == 0) Log::InfoFormat("{0} The request has been cancelled.", logPrefix);
    co_return std::nullopt;
}

// Touches no member, so unlike the loops it needs no self and leaves Offline as it was. Each
// failure is logged and gives an empty result.
Task<std::optional<std::string>> NetworkHandler::PostOnceAsync(std::string serverUrl, std::string apiRoute,
                                                               std::string body, std::string logPrefix) {
    const HttpAnswer answer = co_await Http::Fetch(JsonPost(serverUrl, apiRoute, body));
    const Connection connection = ConnectionOf(answer);
    if (connection == Connection::Missing)
        Log::InfoFormat("{0} No connection to the server.", logPrefix);
    else if (connection == Connection::TooSlow)
        Log::WarningFormat("{0} The request has timed out.", logPrefix);
    else if (answer.IsSuccess())
        co_return engine::Text::Decode(answer.body);
    else if (answer.status < 400)
        Log::ErrorFormat("{0} Request failed due to unknown error {1} Status code {2}", logPrefix, answer.body,
                         answer.status);
    else if (answer.status < 500)
        Log::ErrorFormat("{0} Request failed due to request error {1} Status code {2}", logPrefix, answer.body,
                         answer.status);
    else
        Log::WarningFormat("{0} Request failed due to server error {1} Status code {2}", logPrefix, answer.body,
                           answer.status);
    co_return std::nullopt;
}

// True for an answer below 400, false for a 4xx, a stop or the last attempt. A 302 gives true, a
// 404 false, and a 503 goes round again.
Task<bool> NetworkHandler::SendGetAsync(std::string url, std::string logPrefix) {
    const auto self = shared_from_this();
    HttpRequest request;
    request.url = url;
    const auto retries = std::make_shared<Retries>(Retries{logPrefix});
    while (co_await WaitForAttempt(retries)) {
        const HttpAnswer answer = co_await Http::Fetch(request);
        const Connection connection = ConnectionOf(answer);
        Offline = connection != Connection::Found;
        if (Offline) {
            // Noted before the next wait, so the address is kept even if this loop is stopped
            // before it gets an answer.
            cachedRequests.AddRequest(url);
            if (connection == Connection::Missing)
                Log::InfoFormat("{0} No connection to the server.", logPrefix);
            else
                Log::WarningFormat("{0} The request has timed out.", logPrefix);
            continue;
        }
        cachedRequests.Forget(url);  // it is this call's alone: nobody is to count it twice
        // Any answer proves that there is a connection, even a 500, so noted requests get their
        // chance now.
        CallCachedRequest();
        if (answer.status < 500) co_return answer.status < 400;
        // SendGetAsync doesn't use AreLeftAfter, so it has to set the mark itself to get the long
        // window and the final end.
        retries->hasServerFailed = true;
    }
    co_return false;
}

// Without a host service nothing is started, and the noted requests stay where they are.
void NetworkHandler::CallCachedRequest() {
    if (auto* host = Core::GetService<Engine::IHostComponentService>())
        host->StartRoutine(CachedRequestsConsumerRoutine());
}

engine::Routine NetworkHandler::CachedRequestsConsumerRoutine() {
    // The pointer is handed over as a parameter, which the coroutine's frame holds, so the handler
    // lives as long as the routine.
    return ConsumeCachedRequest(shared_from_this());
}

// Sends one noted request. If it is answered, SendGetAsync calls CallCachedRequest, which starts
// the next routine; the chain ends when there is nothing left to consume.
engine::Routine NetworkHandler::ConsumeCachedRequest(std::shared_ptr<NetworkHandler> self) {
    const std::optional<std::string> url = self->cachedRequests.ConsumeRequest();
    if (!url) co_return;
    const Task<bool> request = self->SendGetAsync(*url, "[Cached]");
    const auto isDone = [request] { return request.IsDone(); };
    co_await engine::Until(isDone);  // the compiler would destroy an unnamed one twice
    co_await engine::RealSeconds(0.5);
}

}  // namespace Quorvane::CrossPromo
