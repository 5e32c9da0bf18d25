#pragma once
#include "engine/scene/Component.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"
#include "game/economy/store/StoreTabEnum.h"

namespace engine {
class UiText;
}

/// A button on other screens that opens the store. Tells how many offers wait there.
class ButtonOpenStoreTabs : public engine::Component {
public:
    StoreTabEnum openStoreTab = StoreTabEnum::Vehicle;  ///< `None`: the last one
    CoinsStoreTypeEnum openStoreCoinsType = CoinsStoreTypeEnum::Coins;
    engine::Ref<engine::SceneObject> notificationContent;
    engine::Ref<engine::UiText> notificationCountText;

    void Clicked();
    void NotificationDotChanged(int count);

    void OnCreate() override;
};
