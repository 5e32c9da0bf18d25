#pragma once
#include "engine/scene/Component.h"

/// Switches its object off for good once the player's vehicle has passed it along z, or while it has not yet.
class DisableObjectBehindPlayer : public engine::Component {
public:
    float posThreshold = 0;      ///< metres beyond the object
    bool checkInUpdate = false;  ///< else only when asked
    bool useSavedPlayerPosAtStart = false;
    bool disableOnlyInGameplay = false;
    bool disableObjectFrontOfPlayer = false;  ///< off while the vehicle is not past it

    engine::Vector3 savedPlayerPos;  ///< at the start

    void CheckObject();
    void CheckObject(const engine::Vector3& position);

    void OnStart() override;
    void OnUpdate() override;
};
