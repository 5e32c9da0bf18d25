/*
 * Stands in for the services that attribution talks to, with answers that the tests choose. The
 * answers are static members, so a test can set them before the services exist. StartAttribution()
 * brings the neighbours and the settings into place and then asks for the service under test.
 * ProviderCalls() reads back from the journal what that service told its provider.
 */
#pragma once
#include "engine/core/Journal.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/IGameServicesService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/attribution/AppsFlyerService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"

/// The services around the one that is tested. They say what the test wants, also before they are made.
namespace Scripted {

using namespace Quorvane;

// Gives a neighbour empty hooks for start and stop, so a scripted service only adds the methods of
// its interface.
template <class Interface>
class Neighbour : public CoreService<Interface> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

class Consents : public Neighbour<Privacy::IConsentService> {
public:
    // A kind without an entry has not been asked about, which differs from an entry with the
    // status Unknown.
    static inline engine::Static<engine::Map<Privacy::ConsentType, Privacy::ConsentStatus>> answers;

    /// The player has answered.
    static void Answer(Privacy::ConsentType kind, Privacy::ConsentStatus status) {
        // Stored before the event is raised, so that a listener that asks back at once sees the
        // new status. Without a service the answer is just kept for later.
        answers[kind] = status;
        if (auto* service = Core::GetService<IConsentService>()) service->ConsentChanged.Raise(kind);
    }

    std::vector<Privacy::Consent> GetConsents(Privacy::ConsentType kind) const override {
        // No entry gives an empty list, not a consent with some default status.
        const auto* status = answers.Find(kind);
        return status ? std::vector{Privacy::Consent(kind, *status)} : std::vector<Privacy::Consent>();
    }
    Privacy::ConsentStatus GetConsentStatus(const std::string&) const override { return {}; }
    // kinds may combine several flags, and each must have an entry. With entries for Legal and
    // AdvertisingIdentifier, Legal alone gives true, but Legal together with AgeCompliance gives
    // false.
    bool DidAskForConsent(Privacy::ConsentType kinds) const override {
        Privacy::ConsentType asked = Privacy::ConsentType::None;
        for (const auto& [kind, status] : answers) asked |= kind;
        return Contains(asked, kinds);
    }
    engine::Task<Privacy::ConsentViewResult> AskForConsentAsync(Privacy::ConsentType) override { return {}; }
    engine::Task<Privacy::ConsentViewResult> OpenConsentManagementAsync() override { return {}; }
};

class AdvertisingIds : public Neighbour<AdvertisingId::IAdvertisingIdService> {
public:
    engine::Task<AdvertisingId::AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override { return {}; }
    Privacy::ConsentStatus GetCachedConsentStatus() const override { return {}; }
};

class Messages : public Neighbour<Firebase::IFirebaseMessagingService> {
public:
    Entries LastMessageData() const override { return {}; }
    void ClearMessages() override {}
    std::optional<std::string> PushToken() const override { return {}; }
    void FetchMessages() override {}
    void ManualRegisterNotification() override {}

private:
    MessageData none;
};

class Games : public Neighbour<GameServices::IGameServicesService> {
public:
    // Logged in unless a test says otherwise, but with an empty player id.
    static inline engine::Static<bool> isLoggedIn = true;
    static inline engine::Static<std::string> player;

    void LogIn() override {}
    bool IsLoggedIn() const override { return isLoggedIn; }
    std::string PlayerID() const override { return player; }
    bool IsAchievementReached(const std::string&) const override { return false; }
    void ReportAchievement(const std::string&, double) override {}
    void ResetAchievements() override {}
    void ShowAchievements() override {}
    void ReportScore(int32_t, const std::string&) override {}
    void ShowLeaderboards(GameServices::TimeScope) override {}
};

/// Starts the SDK with these settings of the attribution service.
inline Attribution::IAttributionService& StartAttribution(const std::string& settings = "") {
    BringOwnNeighbours("sdk_privacy_analytics_attribution");
    // The settings go behind devKey in the same JSON object, so they must be empty or begin with a
    // comma: ,"oneLinkId":"abcd" gives {"appsFlyer":{"devKey":"key","oneLinkId":"abcd"}}. They
    // have to be provided before the service is asked for.
    engine::Resources::Provide("Core/config.json", R"({"appsFlyer":{"devKey":"key")" + settings + "}}");
    return *Core::GetService<Attribution::IAttributionService>();
}

/// What the provider was told: the calls without "Attribution.".
inline std::vector<std::string> ProviderCalls(uint64_t mark = 0) {
    const std::string provider = "Attribution.";
    std::vector<std::string> calls;
    // Takes only SDK entries made since the mark; a mark of 0 reads from the beginning.
    for (const auto& entry : engine::Journal::Since(mark, {engine::Journal::Kind::Sdk}))
        if (entry.text.starts_with(provider)) calls.push_back(entry.text.substr(provider.size()));
    return calls;
}

}  // namespace Scripted
