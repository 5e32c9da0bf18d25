/*
 * Answers for the advertising identifier without a page of its own: a minor is denied at once,
 * otherwise the status comes from the identifier service. SetUserUnderChildProtection has to be
 * called before Show to have an effect.
 */
#include "sdk/privacy_analytics/consent/AdvertisingIdentifierConsentView.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"

namespace Quorvane::Privacy {

engine::Task<ConsentViewResult> AdvertisingIdentifierConsentView::Show() {
    if (underChildProtection) co_return Consent(ConsentType::AdvertisingIdentifier, ConsentStatus::Denied);
    auto* service = Core::GetService<AdvertisingId::IAdvertisingIdService>();
    // When ConsentService asks, it catches this and records it as an error of this view, then goes
    // on to the next.
    if (!service) throw std::runtime_error("There is no advertising identifier service.");
    const AdvertisingId::AdvertisingIdInfo info = co_await service->GetAdvertisingIdInfoAsync();
    co_return Consent(ConsentType::AdvertisingIdentifier, info.ConsentStatus);
}

DESCRIBE(AdvertisingIdentifierConsentView, IConsentView) {}

}  // namespace Quorvane::Privacy
