/*
 * Passes the game's events and the player's actions on to the social network once its library is
 * ready. Events that come earlier wait in eventsQueue, which OnInitComplete in FacebookService.cpp
 * sends off; other operations just log a warning and end. Answers come back through Translate,
 * which builds the result the game knows and calls its handler.
 */
#include "sdk/privacy_analytics/social_network/FacebookService.h"
#include "engine/outside/SocialNetwork.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;

namespace Quorvane::Facebook {

/// Every operation that needs the network begins with it.
static bool IsReady(const char* operation) {
    // Asks the library itself instead of keeping a flag, so there is no second state to hold in
    // step.
    if (SocialNetwork::IsReady()) return true;
    Log::WarningFormat("{0} :: {1} :: {2}", "FacebookService", operation,
                       FacebookService::FacebookNotInitializedMessage);
    return false;
}

// Events

void FacebookService::SendOrQueue(const char* operation, FbEvent event) {
    // An early event is kept in the order of arrival, though IsReady still logs its warning. The
    // event is taken by value so that it can be moved into the queue.
    if (IsReady(operation))
        SocialNetwork::LogEvent(event.eventName, event.eventValue, event.parameters);
    else
        eventsQueue.push_back(std::move(event));
}

void FacebookService::LogEvent(const std::string& eventName, std::optional<float> valueToSum,
                               const std::optional<Parameters>& parameters) {
    // FbEvent takes the parameters before the value, the other way round than
    // SocialNetwork::LogEvent.
    SendOrQueue("LogEvent", {eventName, parameters, valueToSum});
}
void FacebookService::LogLevelEvent(int level) {
    // Level 5 goes out as fb_level 5; the closing braces leave the event without a value to sum.
    SendOrQueue("LogLevelEvent", {"fb_mobile_level_achieved", Parameters{{"fb_level", Value::Of(level)}}, {}});
}
void FacebookService::LogCompletedTutorial(const std::string& contentId, bool success) {
    // Success is sent as the number 1 or 0, not as a bool.
    const Parameters parameters = {{"fb_content_id", Value::Of(contentId)}, {"fb_success", Value::Of(int(success))}};
    SendOrQueue("LogCompletedTutorial", {"fb_mobile_tutorial_completion", parameters, {}});
}
void FacebookService::LogSpentCreditsEvent(const std::string& contentId, const std::string& contentType,
                                           float totalValue) {
    const Parameters parameters = {{"fb_content_id", Value::Of(contentId)},
                                   {"fb_content_type", Value::Of(contentType)}};
    // The total travels as the event's value, not among the parameters.
    SendOrQueue("LogSpentCreditsEvent", {"fb_mobile_spent_credits", parameters, totalValue});
}
void FacebookService::LogPurchase(float purchaseValue, const std::string& currency,
                                  const std::optional<Parameters>& parameters) {
    // Not queued as the events are: before the library is ready just the warning is logged, so
    // call it after SdkInitialized.
    if (IsReady("LogPurchase")) SocialNetwork::LogPurchase(purchaseValue, currency, parameters);
}

// What the player does with friends

bool FacebookService::IsLoggedIn() const {
    return SocialNetwork::IsLoggedIn();
}

/// What all results share; nothing is made for nobody.
template <class Result, class Answer, class Fill>
static auto Translate(std::function<void(const Result&)> handler, Fill fill) {
    // Callers name Result and Answer, while Fill is deduced. The common fields are set first, then
    // fill adds those of the special kind. The result lives for the length of the handler's call,
    // so a handler that needs it longer has to copy it.
    return [handler = std::move(handler), fill](const Answer& answer) {
        if (!handler) return;
        Result result;
        result.Error = answer.error;
        result.Cancelled = answer.isCancelled;
        result.ResultDictionary = answer.fields;
        result.RawResult = answer.raw;
        fill(answer, result);
        handler(result);
    };
}

void FacebookService::FacebookLogin(const std::vector<std::string>& permissions, bool readPermissions,
                                    Handler<ILoginResult> handler) {
    // When the library is not ready, this and the requests below return without calling the
    // handler.
    if (!IsReady("FacebookLogin")) return;
    const auto fill = [](const SocialLogIn& answer, ILoginResult& result) {
        // Asked of the network, since the answer may be a cancelled attempt while an earlier
        // log-in still holds.
        result.IsLoggedIn = SocialNetwork::IsLoggedIn();
        result.AuthenticationTokenString = answer.authenticationToken.value_or("");
        // An answer without access falls back to a default SocialAccess, so the fields below are
        // set in either case.
        const SocialAccess access = answer.access.value_or(SocialAccess());
        result.UserId = access.userId;
        result.AccessTokenString = access.token;
        result.ExpirationTime = access.expires;
        result.Permissions = access.permissions;
    };
    // The flag decides for the whole list, so reading and publishing permissions need separate
    // calls.
    SocialNetwork::LogIn(permissions,
                         readPermissions ? SocialNetwork::Permissions::Read : SocialNetwork::Permissions::Publish,
                         Translate<ILoginResult, SocialLogIn>(std::move(handler), fill));
}

void FacebookService::FacebookLogout() {
    if (IsReady("FacebookLogout")) SocialNetwork::LogOut();
}

// Fills both the list and the picture from the answer; which of them holds something depends on
// the query.
void FacebookService::GraphApiCall(const std::string& query, Plugins::Social::HttpMethod method,
                                   const FormData& formData, Handler<IGraphApiResult> handler) {
    if (!IsReady("GraphApiCall")) return;
    const auto fill = [](const SocialGraphAnswer& answer, IGraphApiResult& result) {
        result.ResultList = answer.list;
        result.Texture = answer.picture;
    };
    SocialNetwork::CallGraph(query, SocialNetwork::GraphMethod(method), formData,
                             Translate<IGraphApiResult, SocialGraphAnswer>(std::move(handler), fill));
}

void FacebookService::ShareLink(const std::string& link, Handler<IShareResult> handler) {
    if (!IsReady("ShareLink")) return;
    const auto fill = [](const SocialShare& answer, IShareResult& result) { result.PostId = answer.postId; };
    SocialNetwork::ShareLink(link, "", "", {}, Translate<IShareResult, SocialShare>(std::move(handler), fill));
}

void FacebookService::Invite(const std::string& message, Handler<IInviteResult> handler) {
    if (!IsReady("Invite")) return;
    const auto fill = [](const SocialRequest& answer, IInviteResult& result) {
        result.RequestId = answer.requestId;
        result.Recipients = answer.recipients;
    };
    SocialNetwork::RequestApp(message, Translate<IInviteResult, SocialRequest>(std::move(handler), fill));
}

}  // namespace Quorvane::Facebook
