#pragma once
#include "game/racing/steering/TransformMoveOnInput.h"

/// A stretch of the road in which the player steers less far, or more. Each acts once in a run.
class TransformMoveCustomArea : public engine::Component {
public:
    float distanceToGetTarget = 2;       ///< metres driven until the change is complete, also of the one back
    float exitDistanceToGetDefault = 1;  ///< 0: at once back behind the area
    float targetMoveRangeMinMax = 2;     ///< metres to each side
    float targetSpeedMultiplier = 1;

    void OnStart() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnTriggerExit(engine::Collider& other) override;

private:
    void Init();
    bool IsInAnotherArea() const;

    engine::Ref<TransformMoveOnInput> tmoi;
    TransformMoveOnInput::Band defaults{};  ///< at the start of the run
    bool wasEnter = false, wasExit = false;
};
