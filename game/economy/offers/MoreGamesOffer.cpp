/*
 * Shows the next app to visit and the video offer, with what each pays. Refresh reads all of it
 * from MoreGamesController and is run at the start and after a visit or video ends. Visit and
 * WatchVideo only pass the request on, with Refresh as the action for both outcomes.
 */
#include "game/economy/offers/MoreGamesOffer.h"

#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/offers/MoreGamesController.h"
#include "game/economy/offers/PaidVisits.h"

using namespace engine;

void MoreGamesOffer::OnStart() {
    MoreGamesController::CrossPromoInitedEvent.Subscribe(this, &MoreGamesOffer::GamesKnown);
    PaidVisits::AddedEvent.Subscribe(this, &MoreGamesOffer::VisitPaid);
    // The controller may have raised its event before this subscription, so the present state is
    // read once here.
    Refresh();
}

void MoreGamesOffer::Refresh() {
    const auto* offers = MoreGamesController::Instance();
    const DisplayAppEntry app = offers ? offers->GetFirstLockedCrossPromoSettingsInfo() : nullptr;
    // Without a controller app is null too, so the empty content shows and the video content is
    // off.
    SetAllActive({gameContent}, bool(app));
    SetAllActive({emptyContent}, !app);
    SetAllActive({videoContent}, offers && offers->CanShowRewardVideo());
    if (videoPay && offers) videoPay->SetText("+" + ToText(offers->RewardVideoValue(), "N0"));
    // Past this point offers cannot be null, because app came from it.
    if (!app) return;
    if (gameIcon) gameIcon->sprite = app->AppIcon;
    if (gameName) gameName->SetText(app->AppName);
    if (gamePay) gamePay->SetText("+" + ToText(offers->CrossPromoRewardValue(), "N0"));
}

void MoreGamesOffer::Visit() {
    auto* offers = MoreGamesController::Instance();
    const auto refresh = Handler<>(this, &MoreGamesOffer::Refresh);
    // With no app left the type is NONE and OpenCrossPromo returns without calling refresh.
    if (offers) offers->OpenCrossPromo(offers->GetFirstLockedCrossPromoType(), true, refresh, refresh);
}

void MoreGamesOffer::WatchVideo() {
    const auto refresh = Handler<>(this, &MoreGamesOffer::Refresh);
    if (auto* offers = MoreGamesController::Instance()) offers->TryAddRewardVideoCoins(refresh, refresh);
}

DESCRIBE(MoreGamesOffer, Component) {
    FIELDS(gameContent, emptyContent, videoContent, gameIcon, gameName, gamePay, videoPay);
    OPERATIONS(Refresh, Visit, WatchVideo);
}
