#pragma once
#include "engine/scene/Component.h"

/// A line that grows across the track where the vehicle landed.
class Marker : public engine::Component {
public:
    float speed = 2;         ///< share of the size per second of real time
    bool ramp = false;       ///< the last one was for a ramp: it keeps its own width
    engine::Vector3 scale1;  ///< full size

    void Show(const engine::Vector3& landingPos, bool ramp);

    void OnCreate() override { Host()->SetActive(false); }

private:
    engine::Routine ScaleUpCor();
};
