#pragma once
#include "game/core/flow/SceneSingleton.h"

/// The wallet of the delivery editions.
class TrainCoinsManager : public Utils::SceneSingleton<TrainCoinsManager> {
public:
    void AddCoins(int amount, bool showAnim = false, engine::SceneObject* target = nullptr) {
        (void)amount, (void)showAnim, (void)target;
    }
};
