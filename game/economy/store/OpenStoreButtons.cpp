/*
 * Opens the currency store at the section given to the button's constructor and keeps the number
 * on its dot current. Clicks go to the panel's ShowStore, while the panel's counts come back
 * through NotificationDotChangedEvent. Each derived class picks its number from them in CountOf.
 */
#include "game/economy/store/OpenStoreButtons.h"

#include "engine/ui/Button.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/NotificationDot.h"

using namespace engine;

void OpenStoreButton::OnCreate() {
    // Leaves before subscribing, so a button without a store reacts to neither clicks nor counts.
    if (!CoinsStorePanel::IsInstanceExists()) return DisableObject();
    if (auto* button = Get<Button>()) button->clicked.Subscribe(this, &OpenStoreButton::Clicked);
    // Counts of zero clear the dot until the panel sends its first real ones.
    NotificationDotChanged({});
    CoinsStorePanel::NotificationDotChangedEvent.Subscribe(this, &OpenStoreButton::NotificationDotChanged);
}

/// For good: its panel no longer switches it on.
void OpenStoreButton::DisableObject() {
    if (auto* panel = Get<GuiRectAnim>()) panel->disableObjectOnHide = false;
    Host()->SetActive(false);
}

void OpenStoreButton::NotificationDotChanged(const CoinsStorePanel::Counts& counts) {
    ShowNotificationDot(notificationContent, notificationCountText, CountOf(counts));
}

void OpenStoreButton::Clicked() {
    PlaySfx(SfxManager::ClipType::buttonDown);
    if (auto* store = CoinsStorePanel::Instance()) store->ShowStore(section);
}

DESCRIBE(OpenStoreButton, Component) {
    FIELDS(notificationContent, notificationCountText);
    OPERATIONS(Clicked);
}
DESCRIBE(ButtonOpenCoinsStore, OpenStoreButton) {
    FIELDS(notifCountOnlyCoins);
}
DESCRIBE(ButtonOpenGemsStore, OpenStoreButton) {
    FIELDS(notifCountOnlyGems);
}
DESCRIBE(ButtonOpenTicketsStore, OpenStoreButton) {}
