#pragma once
#include <array>
#include <vector>

#include "engine/scene/Component.h"

class ParticlesEnabler;

/// A thing on the road that gives points when the player's vehicle drives into it.
class CoinsTriggerAdd : public engine::Component {
public:
    std::vector<engine::Ref<engine::SceneObject>> disableOnCollect;
    std::vector<engine::Ref<ParticlesEnabler>> showOnCollect;
    engine::Ref<engine::SceneObject> notifPosition;  ///< of the pop-up; none: where the vehicle is
    std::array<int, 2> pointsToAdd{};  ///< from the first to below the second; nothing is paid unless both are above 0

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

private:
    bool wasCollected = false;
};
