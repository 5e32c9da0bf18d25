#pragma once
#include "game/core/flow/SceneSingleton.h"

/// Brings players back with notifications.
class LocalNotificationBinding : public Utils::SceneSingleton<LocalNotificationBinding> {
public:
    void TryRegisterPush() {}
};
