/*
 * Calls the ad's tracking addresses, opens its web page if that can be opened, and leaves the
 * answer to the base class.
 */
#include "sdk/crosspromo/tracking/ClickTargetWeb.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"

namespace Quorvane::CrossPromo {

engine::Task<bool> ClickTargetWeb::ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) {
    // Keeps this target alive across the awaits below.
    const auto self = shared_from_this();
    co_await SendClicks(adInfo);
    if (CanOpen(adInfo->WebUrl())) engine::Device::OpenUrl(adInfo->WebUrl());
    co_return co_await ClickTarget::ExecuteClick(adUnit, adInfo);
}

DESCRIBE(ClickTargetWeb, IClickTarget) {}

}  // namespace Quorvane::CrossPromo
