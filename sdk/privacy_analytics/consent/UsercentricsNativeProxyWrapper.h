#pragma once
#include <functional>

#include "sdk/privacy_analytics/consent/ConsentViewResult.h"
#include "sdk/privacy_analytics/consent/UsercentricsLocalizationResult.h"

namespace Quorvane::Privacy::Usercentrics {

/// The way to the consent platform. Users make the one described class that derives this. All answers come on the
/// main thread.
class UsercentricsNativeProxyWrapper {
public:
    virtual ~UsercentricsNativeProxyWrapper() = default;

    /// The banner, when the platform needs an answer.
    virtual void ShowFirstLayerIfNeeded(std::function<void(const ConsentViewResult&)> callback) = 0;
    /// The page with all settings; answers when the user closes it.
    virtual void ShowSecondLayer(std::function<void(const ConsentViewResult&)> callback) = 0;
    virtual void ReinitializeConsent(const std::string& alternativeRuleSetId) = 0;
    virtual bool UsingAlternativeRuleSet() = 0;
    virtual void ResetRuleSet() = 0;
    virtual void CheckCountryAndRegion(std::function<void(const UsercentricsLocalizationResult&)> callback) = 0;
};

}  // namespace Quorvane::Privacy::Usercentrics
