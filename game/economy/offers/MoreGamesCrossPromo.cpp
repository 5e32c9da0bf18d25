#include "game/economy/offers/MoreGamesCrossPromo.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "sdk/foundation/core/Core.h"

using namespace engine;
using Quorvane::CrossPromo::MoreGames;

bool MoreGamesCrossPromo::IsSwitchedOn() const {
    const std::string value = Utils::RemoteValue::GetParameter("more_games_button_enable", std::string(), true);
    return value == "TRUE" || value == "1";
}

void MoreGamesCrossPromo::ShowContent(CrossPromoService&) {
    moreGamesIsOpened = false;
    if (contentAnim) contentAnim->Show();
}

void MoreGamesCrossPromo::DropAd() {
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
    currentAd->Hidden.Subscribe(this, &MoreGamesCrossPromo::PageClosed);
    currentAd->ShowFailed.Subscribe(this, &MoreGamesCrossPromo::PageClosed);
    currentAd->Show();
}

void MoreGamesCrossPromo::PageClosed() {
    CallAfter(0.25, &MoreGamesCrossPromo::FreeButton);
    StopListening();
}

void MoreGamesCrossPromo::StopListening() {
    if (!currentAd) return;
    currentAd->Hidden.Unsubscribe(this, &MoreGamesCrossPromo::PageClosed);
    currentAd->ShowFailed.Unsubscribe(this, &MoreGamesCrossPromo::PageClosed);
}

DESCRIBE(MoreGamesCrossPromo, CrossPromoPlacement) {
    FIELDS(boardsWithMoreGames);
    OPERATIONS(ClickedOnMoreGames);
}
