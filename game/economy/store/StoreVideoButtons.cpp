/*
 * Shows a video button while the currency store has its offer and asks for the video on a click.
 * Enabling, a board, the store's event and the end of a request all lead to RefreshButton, which
 * asks the store anew.
 */
#include "game/economy/store/StoreVideoButtons.h"

#include "engine/ui/Button.h"
#include "game/economy/store/StoreTabs.h"

using namespace engine;

void StoreVideoButton::OnEnable() {
    isAvailableOnScene = true;
    // OnEnable can run again after RefreshButton has switched the object, so the flag keeps the
    // handlers from being added twice.
    if (!std::exchange(isInited, true)) Init();
    RefreshButton();
}

void StoreVideoButton::Init() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &StoreVideoButton::Clicked);
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &StoreVideoButton::BoardShow);
    StoreTabs::ShowHideEvent.Subscribe(this, &StoreVideoButton::StoreTabsShowHide);
}

void StoreVideoButton::RefreshButton() {
    const CoinsStorePanel* store = CoinsStorePanel::Instance();
    Host()->SetActive(store && (store->*isOffered)());
}

void StoreVideoButton::BoardShow(BoardManager::Board board) {
    if (board == BoardManager::Board::coinsStore) RefreshButton();
}

void StoreVideoButton::StoreTabsShowHide(StoreTabEnum tab, bool isShown) {
    if (tab == StoreTabEnum::Currency && isShown) RefreshButton();
}

void StoreVideoButton::Clicked() {
    CoinsStorePanel* store = CoinsStorePanel::Instance();
    if (!store || !(store->*isOffered)()) return RefreshButton();
    // Held as a Ref and tested in the callback, since the button may be gone by then.
    const Ref<StoreVideoButton> self = this;
    const auto hide = [self] {
        if (self) self->RefreshButton();
    };
    (store->*request)(hide, {});
}

DESCRIBE(StoreVideoButton, Component) {
    OPERATIONS(Clicked);
}
DESCRIBE(ButtonCoinsForRV, StoreVideoButton) {}
DESCRIBE(ButtonGemsForRV, StoreVideoButton) {}
