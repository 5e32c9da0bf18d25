#pragma once
#include <stdexcept>

#include "engine/core/Task.h"
#include "sdk/privacy_analytics/consent/ConsentViewResult.h"

namespace Quorvane::Privacy {

/// Asks for some kinds of consent. The configuration names the class:
///
///     DESCRIBE(AdvertisingIdentifierConsentView, IConsentView) {}
///
/// A new view is made without arguments for every question; the asker keeps it until its task has ended.
class IConsentView {
public:
    virtual ~IConsentView() = default;

    virtual ConsentType SupportedConsentTypes() const = 0;
    /// Told before `Show` once the user's age is known.
    virtual void SetUserUnderChildProtection(bool isUnderChildProtection) = 0;
    virtual engine::Task<ConsentViewResult> Show() = 0;
    /// Opens the page on which the user changes the legal consents. Only the legal view has one; the others fail.
    virtual engine::Task<ConsentViewResult> ShowLegalConsentManagement() {
        const engine::Completion<ConsentViewResult> answer;
        answer.FailWith(std::logic_error("This view has no legal consent management."));
        return answer.GetTask();
    }
};

}  // namespace Quorvane::Privacy
