/*
 * Looks up an SDK service when the game wants push registration, a review or the consent settings,
 * and leaves it at that when the lookup gives null; the review alone has a second way, the store
 * page under the phone's package id.
 */
#include "game/services/bridge/TQPluginsBinding.h"
#include "engine/device/Device.h"
#include "game/core/utils/OutsideLink.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "sdk/privacy_analytics/messaging/IFirebaseMessagingService.h"
#include "sdk/privacy_analytics/rate_me/IRateMeService.h"

std::string TQPluginsBinding::ApplicationIdentifier() {
    return engine::Device::facts.packageId;
}

void TQPluginsBinding::RegisterPush() {
    if (auto* messages = Core::GetService<Quorvane::Firebase::IFirebaseMessagingService>())
        messages->ManualRegisterNotification();
}

void TQPluginsBinding::DisplayAppReviewPage() {
    if (auto* reviews = Core::GetService<Quorvane::RateMe::IRateMeService>()) return reviews->LaunchReviewFlow();
    const std::string appId = GetAppId();
    // Without an id there is no page to name, so nothing opens.
    if (!appId.empty())
        OutsideLink::Open(OutsideLink::StorePage(Utils::RemoteValue::GetParameter("PM_REVIEW_URL"), storeHost, appId));
}

void TQPluginsBinding::ShowRODO() {
    if (auto* consent = Core::GetService<Quorvane::Privacy::IConsentService>())
        (void)consent->OpenConsentManagementAsync();
}
