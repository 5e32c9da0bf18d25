#pragma once
#include "engine/scene/Component.h"
#include "game/economy/store/StoreTabEnum.h"

namespace engine {
class UiText;
}

/// Tells how many offers wait on one page of the store.
class StoreTabNotification : public engine::Component {
public:
    StoreTabEnum storeTabType = StoreTabEnum::None;
    engine::Ref<engine::SceneObject> notificationContent;
    engine::Ref<engine::UiText> notificationCountText;

    void RefreshNotification() const;
};
