#pragma once
#include "engine/scene/Component.h"
#include "game/level/Refs.h"
#include "game/racing/match/CarTypeEnum.h"

struct CarTypeParams;

/// Marks what the player can buy now: on a card of the vehicle store that vehicle type, elsewhere any.
/// It looks when it appears and after each unlock.
class CarShopBadge : public engine::Component {
public:
    Refs<engine::SceneObject> badgeObjects;

    void OnStart() override;
    void OnEnable() override { RefreshBadge(); }

private:
    void RefreshBadge();
    void CarUnlocked(CarTypeEnum) { RefreshBadge(); }
    static bool CanShowBadge(const CarTypeParams& ctp);

    bool isReady = false;
};
