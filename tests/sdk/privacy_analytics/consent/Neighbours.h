/*
 * Gives consent tests scripted neighbours and a way to start the SDK beside them. StartConsents
 * calls BringOwnNeighbours, provides Core/config.json and only then asks Core for the consent
 * service. The neighbours keep their state in static fields, so a test can set an answer or read
 * the events without holding a service object.
 */
#pragma once
#include "engine/core/Static.h"
#include "engine/storage/Resources.h"
#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/analytics/IFirebaseService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "tests/support/OwnNeighbours.h"

/// The services beside the consent service.
namespace Scripted {

// Both lifecycle hooks are empty, so a derived class has to implement only what its interface asks
// for.
template <class Interface>
class Neighbour : public Quorvane::CoreService<Interface> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

/// What the phone says about tracking.
class AdvertisingIds : public Neighbour<Quorvane::AdvertisingId::IAdvertisingIdService> {
public:
    // Both getters below read this one value, so the fresh and the cached answer cannot differ.
    static inline engine::Static<Quorvane::Privacy::ConsentStatus> status = Quorvane::Privacy::ConsentStatus::Granted;

    engine::Task<Quorvane::AdvertisingId::AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override {
        co_return {true, "id", status, ""};
    }
    Quorvane::Privacy::ConsentStatus GetCachedConsentStatus() const override { return status; }
};

/// Notes the events with their reasons.
class Analytics : public Neighbour<Quorvane::Firebase::IFirebaseService> {
public:
    static inline engine::Static<std::vector<std::string>> events;

    bool HasConsent() const override { return true; }
    bool HasAskedForConsent() const override { return true; }
    void LogEvent(const std::string&) override {}
    void LogEvent(const std::string& name, const Quorvane::Firebase::EventParameters& parameters) override {
        // An event with parameters must carry a "reason", since the result of Find is dereferenced
        // directly. The name "age_compliance_granted" with the reason "why" is kept as
        // "age_compliance_granted: why".
        events.push_back(name + ": " + parameters.Find("reason")->As<std::string>());
    }
    void LogEventOnce(const std::string&) override {}
    void SetConsent(bool) override {}
    void SetUserId(const std::string&) override {}
    void SetUserPropertyString(const std::string&, const std::optional<std::string>&) override {}
    std::optional<std::string> AppInstanceId() const override { return {}; }
    void SetAppInstanceId(const std::string&) override {}
};

/// An entry of the consent configuration.
inline std::string Entry(Quorvane::Privacy::ConsentType kinds, const std::string& view, bool isAutomatic = false) {
    // Doubled braces come out as single ones. The kinds go in as their integer value and the flag
    // as a bare JSON true or false.
    return engine::Format(R"({{"consentType":{0},"consentViewTypeName":"{1}","askForConsentAutomatically":{2}}})",
                          int(kinds), view, isAutomatic ? "true" : "false");
}

/// Starts the SDK with these views and other settings.
inline Quorvane::Privacy::IConsentService& StartConsents(const std::string& entries, const std::string& others = "") {
    BringOwnNeighbours("sdk_privacy_analytics_consent");
    // The entries land inside the list brackets, separated by commas if there are several. The
    // other settings follow the closed consent object, so they must be empty or begin with a
    // comma.
    engine::Resources::Provide("Core/config.json",
                               R"({"consent":{"consentTypeViewConfigurations":[)" + entries + "]}" + others + "}");
    return *Core::GetService<Quorvane::Privacy::IConsentService>();
}

}  // namespace Scripted
