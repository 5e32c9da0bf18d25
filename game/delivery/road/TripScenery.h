#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// Has something else on the way for each trip. Its children are templates, kept inactive: one stands there as a copy,
/// that of the next one after each delivery.
class TripScenery : public engine::Component {
public:
    void OnStart() override;
    void OnUpdate() override;

private:
    void Place();

    std::vector<engine::Ref<engine::SceneObject>> sets;
    engine::Ref<engine::SceneObject> placed;
    int trip = 0;
    int delivered = -1;  ///< to all stops; below 0: not known yet
};
