/*
 * Answers the events of full-screen ads: the first notes whether the page was up and hides it, the
 * second shows the same placement again if it was.
 */
#include "sdk/crosspromo/provider/MoreGamesController.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/ProviderCapabilities.h"

namespace Quorvane::CrossPromo::AdvertisementsProvider::MoreGames {

using namespace Advertisements;

std::shared_ptr<IAdResult> MoreGamesController::GetDefaultResult() const {
    return std::make_shared<MoreGamesResult>(currentPlacement);
}

void MoreGamesController::OnAdEvent(FullscreenAdShownEvent) {
    // Read before Hide, which may change the state. A page that was not showing is not brought up
    // afterwards.
    wasShown = State() == AdState::Showing;
    auto* hideable = dynamic_cast<IHideableAdProvider*>(CurrentProvider().get());
    if (wasShown && hideable) hideable->Hide();
}

void MoreGamesController::OnAdEvent(FullscreenAdHiddenEvent) {
    if (wasShown) Show(currentPlacement);
}

DESCRIBE(MoreGamesController, AdUnitControllerBase) {
    MARK(AdResultTypeAttribute::For<IMoreGamesAdResult>());
}

}  // namespace Quorvane::CrossPromo::AdvertisementsProvider::MoreGames
