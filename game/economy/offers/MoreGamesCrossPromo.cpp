/*
 * Opens the page with other games from a button and keeps the button from opening it twice.
 * ClickedOnMoreGames fetches the ad, subscribes and shows it; when the page closes or fails,
 * PageClosed frees the button after a short wait. The flag moreGamesIsOpened spans that whole
 * time, and currentAd stays held until DropAd.
 */
#include "game/economy/offers/MoreGamesCrossPromo.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ThreadUtility.h"

using namespace engine;
using Quorvane::CrossPromo::MoreGames;

bool MoreGamesCrossPromo::IsSwitchedOn() const {
    const std::string value = Utils::RemoteValue::GetParameter("more_games_button_enable", std::string(), true);
    // The match is exact: "true" in small letters leaves the button off.
    return value == "TRUE" || value == "1";
}

void MoreGamesCrossPromo::ShowContent(CrossPromoService&) {
    moreGamesIsOpened = false;
    if (contentAnim) contentAnim->Show();
}

void MoreGamesCrossPromo::DropAd() {
    // Needs currentAd to unsubscribe, so it has to come before the reset.
    StopListening();
    currentAd = nullptr;
    moreGamesIsOpened = false;
}

void MoreGamesCrossPromo::ClickedOnMoreGames() {
    if (moreGamesIsOpened) return;
    auto* service = Core::GetService<CrossPromoService>();
    currentAd = std::dynamic_pointer_cast<MoreGames>(service ? service->GetAd(AdUnit::MoreGames) : nullptr);
    if (!currentAd) return;
    moreGamesIsOpened = true;
    PlaySfx(SfxManager::ClipType::buttonDown);
    // Subscribed before Show, so a failure reported during that call is not missed.
    StartListening();
    currentAd->Show();
}

/// The page reports on a thread of its own.
void MoreGamesCrossPromo::StartListening() {
    const auto closed = [self = Ref(this)] {
        Quorvane::Utility::ThreadUtility::ExecuteOnMainThread([self] {
            // The button may be gone by the time the main thread gets here.
            if (self) self->PageClosed();
        });
    };
    hidden = currentAd->Hidden.Subscribe(closed);
    showFailed = currentAd->ShowFailed.Subscribe(closed);
}

void MoreGamesCrossPromo::PageClosed() {
    StartRoutine(FreeButton(), "FreeButton", WhenHidden::GoOn);
    StopListening();
}

Routine MoreGamesCrossPromo::FreeButton() {
    co_await RealSeconds(0.25);  // the game's time may stand still
    moreGamesIsOpened = false;
}

void MoreGamesCrossPromo::StopListening() {
    if (!currentAd) return;
    currentAd->Hidden.Unsubscribe(hidden);
    currentAd->ShowFailed.Unsubscribe(showFailed);
}

DESCRIBE(MoreGamesCrossPromo, CrossPromoPlacement) {
    FIELDS(boardsWithMoreGames);
    OPERATIONS(ClickedOnMoreGames);
}
