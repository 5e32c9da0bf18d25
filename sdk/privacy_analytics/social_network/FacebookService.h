#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::Facebook {

/// Passes calls on to the outside network, which starts at once; before it is ready it drops them.
class FacebookService : public CoreService<IFacebookService> {
public:
    bool IsSdkInitialized() const override;
    bool IsLoggedIn() const override;
    void InitializeSdk() override;

    void FacebookLogin(const std::vector<std::string>& permissions, bool readPermissions,
                       Handler<ILoginResult> handler) override;
    void FacebookLogout() override;
    void LogEvent(const std::string& eventName, std::optional<float> valueToSum,
                  const std::optional<Parameters>& parameters) override;
    void LogPurchase(float purchaseValue, const std::string& currency,
                     const std::optional<Parameters>& parameters) override;
    void LogLevelEvent(int level) override;
    void LogCompletedTutorial(const std::string& contentId, bool success) override;
    void LogSpentCreditsEvent(const std::string& contentId, const std::string& contentType, float totalValue) override;
    void GraphApiCall(const std::string& query, Plugins::Social::HttpMethod method, const FormData& formData,
                      Handler<IGraphApiResult> handler) override;
    void ShareLink(const std::string& link, Handler<IShareResult> handler) override;
    void Invite(const std::string& message, Handler<IInviteResult> handler) override;

protected:
    void OnInitialize() override { InitializeSdk(); }
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::Facebook
