#pragma once
#include "engine/physics/Collider.h"

/// A loose part of a wagon that the first thing in its way knocks off.
class WagonPart : public engine::Component {
public:
    bool firstTriggerEnter = true;  ///< what it touches before the run never knocks it off

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
};
