#pragma once
#include "engine/physics/Body.h"
#include "engine/scene/SceneEvent.h"

/// Lets a new touch throw the vehicle on once more after its boost is empty. A sign above it says so.
class LastKick : public engine::Component {
public:
    int kicks = 1;                              ///< in each run
    engine::Vector3 kick{0, 7, 9};              ///< metres per second
    float slowest = 5;                          ///< metres per second; who is slower has come to his end
    float signHeight = 3.4f;                    ///< metres above the vehicle
    engine::Ref<engine::SceneObject> kickSign;  ///< shown as long as the touch would work
    engine::SceneEvent<> OnKick;

    bool CanKick() const;

    void OnCreate() override;
    void OnUpdate() override;
    void OnLateUpdate() override;
};
