#pragma once
#include "engine/core/Types.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/consent/ConsentConfigNode.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

namespace Quorvane::Privacy {

class IConsentView;

/// Asks the user through the views that the configuration names, for the age first. The answers last for this run:
/// the views get them again at the next start.
class ConsentService : public CoreService<IConsentService> {
public:
    std::vector<Consent> GetConsents(ConsentType consentType) const override;
    ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const override;
    bool DidAskForConsent(ConsentType consentType) const override;
    engine::Task<ConsentViewResult> AskForConsentAsync(ConsentType consentType) override;
    engine::Task<ConsentViewResult> OpenConsentManagementAsync() override;

    // For testers.
    /// One class of view with all kinds that it is configured for.
    struct ConsentViewInfo {
        const engine::Type* consentViewType;
        ConsentType consentType;
    };
    ConsentType SupportedConsentTypes() const { return supportedConsentTypes; }
    /// In the order of asking.
    const std::vector<ConsentViewInfo>& ConsentViewInfos() const { return consentViewInfos; }
    /// Null before the first start.
    std::shared_ptr<const Configuration::ConsentConfigNode> ConfigNode() const { return configNode; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    static constexpr const char *ClassName = "ConsentService", *NodeName = "ConsentConfigNode";  ///< in the log
    struct Question;

    void CreateViewsInfos();
    void AskForConsentAutomatically();
    ConsentViewResult Refuse(const std::string& error);
    void TakeResult(const ConsentViewInfo& view, const std::optional<ConsentViewResult>& result, Question& question);
    /// `answered`: the kinds of the views that brought these, which may also have had nothing to ask.
    void ApplyConsentChange(const std::vector<Consent>& changed, ConsentType answered);
    ConsentStatus AdvertisingIdentifierStatus() const;

    std::shared_ptr<Configuration::ConsentConfigNode> configNode;
    engine::Map<std::string, Consent> consents;  // by service identifier
    Consent ageComplianceConsent{ConsentType::AgeCompliance, ConsentStatus::Unknown};
    std::vector<ConsentViewInfo> consentViewInfos;
    ConsentType supportedConsentTypes = ConsentType::None;
    ConsentType askedConsentTypes = ConsentType::None;
};

}  // namespace Quorvane::Privacy
