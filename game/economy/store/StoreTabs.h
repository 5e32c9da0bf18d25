#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"
#include "game/economy/store/StoreTabEnum.h"

/// The store: one screen with up to four pages.
class StoreTabs : public Utils::SceneSingleton<StoreTabs> {
public:
    /// A page and whether it shows now.
    static inline engine::Static<engine::Event<StoreTabEnum, bool>> ShowHideEvent;
    /// Offers waiting on all pages.
    static inline engine::Static<engine::Event<int>> NotificationDotChangedEvent;
    static inline engine::Static<bool> IsAnyTutorialTryingShow{false}, IsAnyTutorialEnabled{false};

    static bool IsAnyTutorialShownOrTrying() { return IsAnyTutorialTryingShow || IsAnyTutorialEnabled; }

    void ShowStoreTab(StoreTabEnum, CoinsStoreTypeEnum, float) {}
    void RefreshNotificationDot() {}
};
