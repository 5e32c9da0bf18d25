#pragma once
#include "engine/scene/Component.h"

class TrainStopTrigger;

/// The wider surroundings of a stop: a vehicle that leaves them while it was busy elsewhere will back up to the stop.
class DetectStopTriggerFix : public engine::Component {
public:
    engine::Ref<TrainStopTrigger> tst;

    void OnStart() override;
    void OnTriggerExit(engine::Collider& other) override;
};
