#pragma once
#include <deque>
#include <memory>

#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/social_network/FacebookConfigNode.h"
#include "sdk/privacy_analytics/social_network/IFacebookService.h"

namespace Quorvane::Facebook {

/// Starts the outside network and tells it what the player has agreed to.
class FacebookService : public CoreService<IFacebookService> {
public:
    static constexpr const char* FacebookNotInitializedMessage =
        "Facebook is not Initialized, check if method is not invoked too fast and if configuration is correct.";

    bool IsSdkInitialized() const override;
    bool IsLoggedIn() const override;
    void InitializeSdk() override;

    using IFacebookService::FacebookLogin;
    void FacebookLogin(const std::vector<std::string>& permissions, bool readPermissions,
                       Handler<ILoginResult> handler) override;
    void FacebookLogout() override;
    void LogEvent(const std::string& eventName, std::optional<float> valueToSum = {},
                  const std::optional<Parameters>& parameters = {}) override;
    void LogPurchase(float purchaseValue, const std::string& currency,
                     const std::optional<Parameters>& parameters = {}) override;
    void LogLevelEvent(int level) override;
    void LogCompletedTutorial(const std::string& contentId, bool success) override;
    void LogSpentCreditsEvent(const std::string& contentId, const std::string& contentType, float totalValue) override;
    using IFacebookService::GraphApiCall;
    void GraphApiCall(const std::string& query, Plugins::Social::HttpMethod method, const FormData& formData,
                      Handler<IGraphApiResult> handler) override;
    void ShareLink(const std::string& link, Handler<IShareResult> handler) override;
    void Invite(const std::string& message, Handler<IInviteResult> handler) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    struct FbEvent {
        std::string eventName;
        std::optional<Parameters> parameters;
        std::optional<float> eventValue;
    };

    void InitializeAutomatically();
    void StartSdk();
    void OnInitComplete();
    void OnVisibilityChanged(bool isHidden);
    void SendOrQueue(const char* operation, FbEvent event);

    void OnConsentChanged(Privacy::ConsentType kind);
    void OnConsentFailed(std::string error);
    Privacy::ConsentStatus AdvertisingIdConsent() const;
    bool HasAdvertisingIdConsent() const;
    void ApplyLegalConsent();
    void ApplyAdvertisingIdConsent();

    std::shared_ptr<Configuration::FacebookConfigNode> configNode;
    engine::Ref<Privacy::IConsentService> consentService;  ///< may be missing
    bool initStarted = false;
    std::deque<FbEvent> eventsQueue;  ///< until the network is ready
};

}  // namespace Quorvane::Facebook
