/*
 * Opens a fixed tab of the store, or the car selection board when no tab is set, and shows a dot
 * with the count that StoreTabs announces.
 */
#include "game/economy/store/ButtonOpenStoreTabs.h"

#include "engine/ui/Button.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/NotificationDot.h"
#include "game/economy/store/StoreTabs.h"

using namespace engine;

void ButtonOpenStoreTabs::OnCreate() {
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &ButtonOpenStoreTabs::Clicked);
    // A count of 0 gives the dot a defined state until the first event arrives.
    NotificationDotChanged(0);
    StoreTabs::NotificationDotChangedEvent.Subscribe(this, &ButtonOpenStoreTabs::NotificationDotChanged);
}

void ButtonOpenStoreTabs::NotificationDotChanged(int count) {
    ShowNotificationDot(notificationContent, notificationCountText, count);
}

void ButtonOpenStoreTabs::Clicked() {
    // The sound comes before the lookups, so a click is heard even when the board manager or the
    // store is absent and nothing opens.
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (openStoreTab == StoreTabEnum::None) {
        if (auto* boards = BoardManager::Instance()) boards->ShowBoard(BoardManager::Board::carSelect);
    } else if (auto* store = StoreTabs::Instance()) {
        store->ShowStoreTab(openStoreTab, openStoreCoinsType, 0);
    }
}

DESCRIBE(ButtonOpenStoreTabs, Component) {
    FIELDS(openStoreTab, openStoreCoinsType, notificationContent, notificationCountText);
    OPERATIONS(Clicked);
}
