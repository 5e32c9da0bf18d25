#pragma once
#include "game/vehicles/triggers/VehicleFollower.h"

class RigidMoveOnInput;

/// A stretch of the level along which the band for sideways steering changes its width.
class RigidMoveCustomArea : public VehicleFollower {
public:
    static inline engine::Static<bool> IsActive{false};  ///< a band is changing

    float endMoveRangeMinMax = 9;  ///< metres to either side
    float endSpeedMultiplier = 1;
    engine::Ref<engine::SceneObject> startRangeArea, endRangeArea;  ///< their z counts

    void SelectedCar(const NewCarCounterManager::CarSettings& settings) override;
    void StartChangeRange();
    void EndChangeRange();

    void OnStart() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void ChangeRange(float z);

    engine::Ref<RigidMoveOnInput> rmoi;
    bool isReady = false, isRangeChanging = false;
    float defaultMoveRangeMinMax = 0, defaultSpeedMultiplier = 0;
    float rangeChangingFactor = 0;
};
