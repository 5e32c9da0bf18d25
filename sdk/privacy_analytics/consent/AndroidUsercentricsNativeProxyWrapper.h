/*
 * Declares the Android bridge to Usercentrics: pages and location answer through a callback, with
 * a result or an error, while the rule set calls use none.
 */
#pragma once
#include "sdk/privacy_analytics/consent/UsercentricsNativeProxyWrapper.h"

namespace Quorvane::Privacy::Usercentrics::Android {

class AndroidUsercentricsNativeProxyWrapper : public UsercentricsNativeProxyWrapper {
public:
    // An empty callback is allowed here and in the other two: the answer is then only logged.
    void ShowFirstLayerIfNeeded(std::function<void(const ConsentViewResult&)> callback) override;
    void ShowSecondLayer(std::function<void(const ConsentViewResult&)> callback) override;
    void ReinitializeConsent(const std::string& alternativeRuleSetId) override;
    bool UsingAlternativeRuleSet() override;
    void ResetRuleSet() override;
    void CheckCountryAndRegion(std::function<void(const UsercentricsLocalizationResult&)> callback) override;
};

}  // namespace Quorvane::Privacy::Usercentrics::Android
