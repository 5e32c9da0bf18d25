/*
 * Draws the dot of one page with the number of offers that StoreTabs counts for it at that moment.
 */
#include "game/economy/store/StoreTabNotification.h"

#include "game/core/ui/NotificationDot.h"
#include "game/economy/store/StoreTabs.h"

using namespace engine;

void StoreTabNotification::RefreshNotification() const {
    ShowNotificationDot(notificationContent, notificationCountText, StoreTabs::AvailableCount(storeTabType));
}

DESCRIBE(StoreTabNotification, Component) {
    FIELDS(storeTabType, notificationContent, notificationCountText);
}
