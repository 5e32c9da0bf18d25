#pragma once
#include "engine/core/Static.h"
#include "game/level/goals/Shredder.h"

class RearWheelDrive;

/// A shredder beside the finish: no points and no end of the run.
class ShredderTarget : public Shredder {
public:
    static inline engine::Static<bool> IsDone{false};
    static inline engine::Static<bool> IsShredding{false};  ///< the vehicle is still on its way

    ShredderTarget() { shredderEndScale = {1, 1, 0.15f}; }

    using Shredder::ShreddIt;
    void ShreddIt(RearWheelDrive* vehicle);
    void AddPoints(engine::Body*) { canAddPoints = false; }

    void OnCreate() override;
    void OnTriggerEnter(engine::Collider& other) override;

protected:
    bool HasArrived(float distance, const engine::Vector3& scale) const override;
    void HolderStopped(int index) override;
};
