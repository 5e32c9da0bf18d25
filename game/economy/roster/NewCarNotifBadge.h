#pragma once
#include "game/core/ui/BoardManager.h"

namespace engine {
class UiText;
}

/// Shows on the play menu how many locked vehicles the player could have right now.
class NewCarNotifBadge : public engine::Component {
public:
    engine::Ref<engine::SceneObject> notificationContent;
    engine::Ref<engine::UiText> notificationCountText;

    void NotificationDotChanged(int count);
    void BoardShow(BoardManager::Board board);
    void TQPluginsBindingIsReady();

    void OnCreate() override;
};
