/*
 * Takes one icon from loading to its removal. Show starts an IconDisplay, whose answer arrives in
 * OnLoaded; that sets the state, reports the impression and raises Shown or ShowFailed. Click
 * passes the ad to the service, and Destroy signs the icon off at its controller and gives back
 * the textures. An icon has to be owned by a shared_ptr, since it hands out pointers to itself.
 */
#include "sdk/crosspromo/icons/InteractiveIcon.h"

#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/icons/InteractiveIconsController.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::Task;
using Quorvane::CrossPromo::InteractiveIconsUI::IconDisplay;

namespace Quorvane::CrossPromo::InteractiveIcons {

InteractiveIcon::InteractiveIcon(std::string id, std::string asset, CrossPromo::DisplayedAdInfo adInfo,
                                 std::weak_ptr<InteractiveIconsController> controller)
    : id(std::move(id)), asset(std::move(asset)), adInfo(std::move(adInfo)), controller(std::move(controller)) {}

void InteractiveIcon::Show() {
    auto* host = Core::GetService<Engine::IHostComponentService>();
    if (!host) return;
    hasFailed = false;
    // The icon owns the display, so a strong pointer in the callback would keep both alive for
    // ever. A second Show replaces the display, and the old one drops its textures and its
    // loading.
    iconDisplay = std::make_unique<IconDisplay>(*host, asset, [self = weak_from_this()](bool success) {
        if (const auto icon = self.lock()) icon->OnLoaded(success);
    });
}

void InteractiveIcon::OnLoaded(bool success) {
    // The state is set before the events, so that listeners already see the new one.
    isVisible = success;
    hasFailed = !success;
    if (success) Impress();
    (success ? Shown : ShowFailed).Raise();
}

void InteractiveIcon::Hide() {
    // Raises Hidden only if the icon was visible; a second call is silent. The picture stays
    // loaded.
    if (std::exchange(isVisible, false)) Hidden.Raise();
}

void InteractiveIcon::Destroy() {
    const auto self = shared_from_this();  // the controller lets go of it
    // Cleared directly, so Destroy raises no Hidden.
    isVisible = false;
    isUnloaded = true;
    if (const auto maker = controller.lock()) maker->OnAdUnloaded(id);
    if (iconDisplay) iconDisplay->Dispose();
}

void InteractiveIcon::Impress() {
    // One impression at most for each icon, however often it is shown.
    if (std::exchange(impressionTracked, true)) return;
    if (auto* service = Core::GetService<CrossPromoService>())
        service->ExecuteImpression(AdUnit::InteractiveIcon, adInfo.Copy(), false);  // the queue has moved on already
}

void InteractiveIcon::AddTrackingParam(const std::string& key, const std::string& value) {
    if (adInfo.trackingEvents) adInfo.trackingEvents->AddParameter(key, value);
}

void InteractiveIcon::Click() {
    (void)FollowClick(shared_from_this());
}

// Static, with the pointer as a parameter: the coroutine keeps its own share, so the icon survives
// the wait even if it is destroyed meanwhile. Click drops the task, so errors have to be caught
// and logged in here.
Task<> InteractiveIcon::FollowClick(std::shared_ptr<InteractiveIcon> self) {
    try {
        Log::InfoFormat("CP Interactive icon {0} has been clicked.", self->id);
        auto* service = Core::GetService<CrossPromoService>();
        if (!service) throw std::runtime_error("The cross-promotion service is not there");
        const bool isDone = co_await service->ExecuteClickAsync(AdUnit::InteractiveIcon, self->adInfo.CopyForClick());
        self->adInfo.SetAlreadyClicked(isDone);
        self->Clicked.Raise();
    } catch (const std::exception& error) {
        Log::WarningFormat("[CP] Exception during click: {0}.", error.what());
    }
}

}  // namespace Quorvane::CrossPromo::InteractiveIcons
