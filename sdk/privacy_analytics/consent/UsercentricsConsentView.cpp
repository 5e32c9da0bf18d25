#include "sdk/privacy_analytics/consent/UsercentricsConsentView.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/consent/AnswerOf.h"
#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"

using namespace engine;

namespace Quorvane::Privacy::Usercentrics {

using Configuration::UsercentricsConfigNode;

static constexpr const char* ClassName = "UsercentricsConsentView";

void UsercentricsConsentView::SetUserUnderChildProtection(bool isUnderChildProtection) {
    if (!isUnderChildProtection)
        ReinitializeConsent(
            Core::Config()->GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode::ConfigKey)->generalRuleSetId);
    else if (UsingAlternativeRuleSet())
        ResetRuleSet();
}

Task<ConsentViewResult> UsercentricsConsentView::Show() {
    Log::InfoFormat("{0}::Show", ClassName);
    if (!shownPage.IsDone()) {
        Log::Error(
            "UsercentricsConsentView is unable to show consent view, this instance is already busy showing another "
            "view.");
        co_return ConsentViewResult("Unable to show Usercentrics consent view: another view is already showing.");
    }
    shownPage = AnswerOf<ConsentViewResult>([&](auto answer) { nativeProxy->ShowFirstLayerIfNeeded(answer); });
    co_return co_await shownPage;
}

Task<ConsentViewResult> UsercentricsConsentView::ShowLegalConsentManagement() {
    Log::InfoFormat("{0}::ShowConsentManagement", ClassName);
    if (!shownPage.IsDone()) {
        Log::Error(
            "UsercentricsConsentView is unable to show consent management view, this instance is already busy showing "
            "another view.");
        co_return ConsentViewResult();
    }
    shownPage = AnswerOf<ConsentViewResult>([&](auto answer) { nativeProxy->ShowSecondLayer(answer); });
    co_return co_await shownPage;
}

void UsercentricsConsentView::ReinitializeConsent(const std::string& ruleSetId) {
    Log::InfoFormat("{0}::ReinitializeConsent", ClassName);
    nativeProxy->ReinitializeConsent(ruleSetId);
}
bool UsercentricsConsentView::UsingAlternativeRuleSet() {
    Log::InfoFormat("{0}::UsingAlternativeRuleSet", ClassName);
    return nativeProxy->UsingAlternativeRuleSet();
}
void UsercentricsConsentView::ResetRuleSet() {
    Log::InfoFormat("{0}::ResetRuleSet", ClassName);
    nativeProxy->ResetRuleSet();
}

DESCRIBE(UsercentricsConsentView, IConsentView) {}
DESCRIBE(UsercentricsNativeProxyWrapper) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Privacy::Usercentrics
