#pragma once
#include "engine/scene/Component.h"

/// A thing in the cockpit that is only there on some levels.
class DashboardAccessories : public engine::Component {
public:
    int unlockFromLevelIndex = 0, unlockToLevelIndex = 999999;

    void OnStart() override;
};
