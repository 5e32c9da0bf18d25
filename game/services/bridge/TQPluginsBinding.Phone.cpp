#include "game/services/bridge/TQPluginsBinding.h"
#include "engine/device/Device.h"
#include "game/services/bridge/OutsideLink.h"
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
    const std::string appId = GetAppId(), placeholder = "%@";
    if (appId.empty()) return;
    std::string url = Utils::RemoteValue::GetParameter("PM_REVIEW_URL");
    if (url.empty()) url = "https://" + storeHost + "/store/apps/details?id=" + placeholder;
    for (size_t at = 0; (at = url.find(placeholder, at)) != std::string::npos; at += appId.size())
        url.replace(at, placeholder.size(), appId);
    OutsideLink::Open(url);
}

void TQPluginsBinding::ShowRODO() {
    if (auto* consent = Core::GetService<Quorvane::Privacy::IConsentService>())
        (void)consent->OpenConsentManagementAsync();
}
