#pragma once
#include <functional>
#include <optional>

#include "engine/core/Event.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/social_network/FacebookResults.h"
#include "sdk/privacy_analytics/social_network/HttpMethod.h"

namespace Quorvane::Facebook {

/// The network of friends: app events for its campaigns, log-in, sharing. Main thread only.
/// Before the network is ready, app events wait; everything else is dropped and its handler is never called.
class IFacebookService : public ICoreService {
public:
    using Parameters = engine::Map<std::string, engine::Value>;
    using FormData = engine::Map<std::string, std::string>;
    template <class Result>
    using Handler = std::function<void(const Result&)>;

    engine::Event<> SdkInitialized;
    engine::Event<> ViewWillShow, ViewClosed;  ///< a page of the network hides the game

    virtual bool IsSdkInitialized() const = 0;
    virtual bool IsLoggedIn() const = 0;
    /// The configuration has it done as soon as the answer about tracking is known.
    virtual void InitializeSdk() = 0;

    virtual void FacebookLogin(const std::vector<std::string>& permissions, bool readPermissions,
                               Handler<ILoginResult> handler) = 0;
    void FacebookLogin(const std::vector<std::string>& permissions, Handler<ILoginResult> handler) {
        FacebookLogin(permissions, true, std::move(handler));
    }
    virtual void FacebookLogout() = 0;

    virtual void LogEvent(const std::string& eventName, std::optional<float> valueToSum = {},
                          const std::optional<Parameters>& parameters = {}) = 0;
    virtual void LogPurchase(float purchaseValue, const std::string& currency,
                             const std::optional<Parameters>& parameters = {}) = 0;
    virtual void LogLevelEvent(int level) = 0;
    virtual void LogCompletedTutorial(const std::string& contentId, bool success) = 0;
    virtual void LogSpentCreditsEvent(const std::string& contentId, const std::string& contentType,
                                      float totalValue) = 0;

    virtual void GraphApiCall(const std::string& query, Plugins::Social::HttpMethod method, const FormData& formData,
                              Handler<IGraphApiResult> handler) = 0;
    void GraphApiCall(const std::string& query, Plugins::Social::HttpMethod method, Handler<IGraphApiResult> handler) {
        GraphApiCall(query, method, {}, std::move(handler));
    }
    virtual void ShareLink(const std::string& link, Handler<IShareResult> handler) = 0;
    virtual void Invite(const std::string& message, Handler<IInviteResult> handler) = 0;
};

}  // namespace Quorvane::Facebook
