#pragma once
#include <map>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"

/// A consent service whose answers a test gives. For one source file of a test program:
///
///     const auto consents = ScriptedConsent::Start();   // before the SDK's first use
///     consents->Answer({{"42vRvlulK96R-F", ConsentStatus::Granted}});
class ScriptedConsent : public Quorvane::CoreService<Quorvane::Privacy::IConsentService> {
public:
    using ConsentType = Quorvane::Privacy::ConsentType;
    using ConsentStatus = Quorvane::Privacy::ConsentStatus;
    using ConsentViewResult = Quorvane::Privacy::ConsentViewResult;
    using Answers = std::map<std::string, ConsentStatus>;

    /// Starts the SDK with it, in place of the real one. These answers are known from the beginning.
    static ScriptedConsent* Start(Answers known = {}) {
        Quorvane::Utility::ReflectionUtility::TryRegisterIgnoredAssembly("sdk_privacy_analytics_consent");
        answers = std::move(known);
        return Core::GetService<ScriptedConsent>();
    }
    /// The player was asked for these kinds.
    void Answer(Answers given, ConsentType kinds = ConsentType::Legal) {
        answers = std::move(given);
        asked |= kinds;
        ConsentChanged.Raise(kinds);
    }

    /// The one answer of a kind that has no services.
    void Answer(ConsentType kind, ConsentStatus status) {
        asked |= kind;
        kinds[kind] = status;
        ConsentChanged.Raise(kind);
    }

    std::vector<Quorvane::Privacy::Consent> GetConsents(ConsentType kind) const override {
        const auto found = kinds.find(kind);
        if (found == kinds.end()) return {};
        return {{kind, found->second}};
    }
    ConsentStatus GetConsentStatus(const std::string& serviceIdentifier) const override {
        const auto found = answers.find(serviceIdentifier);
        return found == answers.end() ? ConsentStatus::Unknown : found->second;
    }
    bool DidAskForConsent(ConsentType consentType) const override { return Contains(asked, consentType); }
    engine::Task<ConsentViewResult> AskForConsentAsync(ConsentType) override { return {}; }
    engine::Task<ConsentViewResult> OpenConsentManagementAsync() override { return {}; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    static inline Answers answers;
    ConsentType asked = ConsentType::None;
    std::map<ConsentType, ConsentStatus> kinds;
};

DESCRIBE(ScriptedConsent, Quorvane::Privacy::IConsentService) {
    MARK(Quorvane::RequiredServicesAttribute());
}
