/*
 * Surrounds the mediation with scripted services for consent, attribution and advertisements. What
 * they answer lies in static members, so a test can set it before the services are made and change
 * it afterwards. A new consent is stored first and then announced by an event, upon which
 * listeners can ask the service for it. StartSdk makes the services known, provides a
 * configuration with a key and starts Core.
 */
#pragma once
#include "Providers.h"
#include "sdk/ads/core/IAdvertisementsService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/attribution/IAttributionService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "tests/support/OwnNeighbours.h"

/// The services around the mediation. They say what the test wants, also before they are made.
namespace Scripted {

using namespace Quorvane;
using Privacy::Consent;
using Privacy::ConsentStatus;
using Privacy::ConsentType;

// Gives the scripted services their empty start and end; they have nothing to set up because their
// answers are static.
template <class Interface>
class Neighbour : public CoreService<Interface> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

class Consents : public Neighbour<Privacy::IConsentService> {
public:
    // One answer for each type: a later one replaces the earlier.
    static inline engine::Static<engine::Map<ConsentType, Consent>> answers;
    // The kinds counted as asked. It changes only when a test sets it, since AskForConsentAsync
    // leaves it alone.
    static inline engine::Static<ConsentType> asked = ConsentType::None;

    static void Answer(const Consent& consent) {
        // Stored before the event is raised, because a listener that asks back at once has to find
        // the new answer.
        answers[consent.Type] = consent;
        // Before the service is made there is nobody to tell, and the stored answer waits until it
        // is asked for.
        if (auto* service = Core::GetService<Consents>()) service->ConsentChanged.Raise(consent.Type);
    }

    std::vector<Consent> GetConsents(ConsentType kind) const override {
        const Consent* answer = answers.Find(kind);
        // A question not yet answered gives an empty list and not a consent of unknown status.
        return answer ? std::vector{*answer} : std::vector<Consent>();
    }
    ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const override {
        const Consent* answer = answers.Find(ConsentType::Legal);
        // Only this one identifier has a status, taken from the answer of type Legal. For others,
        // and before that answer, it is Unknown.
        return answer && serviceIdentifier == "4ejreT286" ? answer->Status : ConsentStatus::Unknown;
    }
    bool DidAskForConsent(ConsentType kinds) const override { return Contains(asked, kinds); }
    // Asks nobody and raises nothing: the tests bring answers and failures themselves.
    engine::Task<Privacy::ConsentViewResult> AskForConsentAsync(ConsentType) override { return {}; }
    engine::Task<Privacy::ConsentViewResult> OpenConsentManagementAsync() override { return {}; }
};

class Attributions : public Neighbour<Attribution::IAttributionService> {
public:
    // Only tells the state. A test that sets it to false has to raise AttributionProviderStarted
    // itself.
    static inline engine::Static<bool> isStarted = true;

    bool IsAttributionProviderStarted() const override { return isStarted; }
    // Shows up again as the user in Start("key", "device") and as the journey's identifier when no
    // other is known.
    std::string UniqueDeviceId() const override { return "device"; }
    Attribution::ConversionStatus ConversionDataStatus() const override { return {}; }
    std::optional<Data> ConversionData() const override { return {}; }
    Attribution::DeepLinkStatus DeepLinkDataStatus() const override { return {}; }
    std::optional<Data> DeepLinkData() const override { return {}; }
    void StartAttributionProvider() override {}
    void SetCustomUserId(const std::string&) override {}
    void SendEvent(const std::string&, const std::optional<Texts>&) override {}
    void TrackPurchase(double, const std::string&, const std::string&) override {}
    void TrackCustomPurchase(double, const std::string&, const std::string&, const std::string&) override {}
    void LogAdRevenue(const std::string&, Attribution::AdRevenueMediation, double, const std::string&,
                      const Texts&) override {}
    void SetAdditionalData(const Texts&) override {}
};

class Ads : public Neighbour<Advertisements::IAdvertisementsService> {
public:
    // There are no ad units behind it; the service is here for its AdImpression event.
    Advertisements::IAdUnitControllerBase* GetAdUnitController(const engine::Type&) override { return nullptr; }
};

/// Starts the SDK with these services and the mediation's own.
inline void StartSdk() {
    // The services and the configuration come first, because Core is started by the question below
    // and reads them then.
    BringOwnNeighbours("sdk_ads_mediation");
    engine::Resources::Provide("Core/config.json", R"({"MediationConfigNode":{"appKey":"key"}})");
    // A failure here leaves only this function, and the calling test goes on.
    ASSERT_TRUE(Core::IsInitialized());
}

}  // namespace Scripted
