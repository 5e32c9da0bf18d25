#pragma once
#include "game/economy/store/CoinsStorePanel.h"

/// A button on other screens that opens the currency store at one of its sections. Hidden in a scene without that
/// store.
class OpenStoreButton : public engine::Component {
public:
    engine::Ref<engine::SceneObject> notificationContent;
    engine::Ref<engine::UiText> notificationCountText;

    void Clicked();
    void NotificationDotChanged(const CoinsStorePanel::Counts& counts);
    void DisableObject();

    void OnCreate() override;

protected:
    explicit OpenStoreButton(CoinsStoreTypeEnum section) : section(section) {}
    /// The number on its dot.
    virtual int CountOf(const CoinsStorePanel::Counts& counts) const = 0;

private:
    CoinsStoreTypeEnum section;
};

class ButtonOpenCoinsStore : public OpenStoreButton {
public:
    bool notifCountOnlyCoins = false;

    ButtonOpenCoinsStore() : OpenStoreButton(CoinsStoreTypeEnum::Coins) {}

private:
    int CountOf(const CoinsStorePanel::Counts& counts) const override {
        return counts[notifCountOnlyCoins ? CoinsStorePanel::CoinsOffers : CoinsStorePanel::AllOffers];
    }
};

class ButtonOpenGemsStore : public OpenStoreButton {
public:
    bool notifCountOnlyGems = true;

    ButtonOpenGemsStore() : OpenStoreButton(CoinsStoreTypeEnum::Gems) {}

private:
    int CountOf(const CoinsStorePanel::Counts& counts) const override {
        return counts[notifCountOnlyGems ? CoinsStorePanel::GemsOffers : CoinsStorePanel::AllOffers];
    }
};

/// Tickets are never offered for free.
class ButtonOpenTicketsStore : public OpenStoreButton {
public:
    ButtonOpenTicketsStore() : OpenStoreButton(CoinsStoreTypeEnum::Tickets) {}

private:
    int CountOf(const CoinsStorePanel::Counts&) const override { return 0; }
};
