#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Values.h"
#include "engine/render/Texture.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Plugins::Social {
enum class HttpMethod { Get, Post, Delete };
}

namespace Quorvane::Facebook {

/// What every answer of the network holds.
struct IResult {
    std::string Error;
    bool Cancelled = false;
    engine::Map<std::string, engine::Value> ResultDictionary;
    std::string RawResult;
};
struct ILoginResult : IResult {
    bool IsLoggedIn = false;
    std::string AuthenticationTokenString, UserId, AccessTokenString;
    engine::DateTime ExpirationTime;
    std::vector<std::string> Permissions;
};
struct IGraphApiResult : IResult {
    std::vector<engine::Value> ResultList;
    engine::Ref<engine::Texture> Texture;
};
struct IShareResult : IResult {
    std::string PostId;
};
struct IInviteResult : IResult {
    std::string RequestId;
    std::vector<std::string> Recipients;
};

/// The network of friends: app events for its campaigns, log-in, sharing.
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
