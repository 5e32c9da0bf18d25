#pragma once
#include "engine/scene/Component.h"

class BaseAnimController;

enum class PitStopWheelEnum : int32_t { Wheel_FR, Wheel_FL, Wheel_RR, Wheel_RL };

/// A place for a wheel that the pit crew changes. The one on a vehicle owns two copies of its wheel, the old one and
/// the new one; the one on a spot borrows them, so that the crew can carry one off and the other in.
class PitStopWheel : public engine::Component {
public:
    using PitStopWheelEnum = ::PitStopWheelEnum;

    PitStopWheelEnum wheelType = PitStopWheelEnum::Wheel_FR;
    engine::Ref<engine::SceneObject>
        wheelOutParent;                              ///< on a vehicle the wheel itself; on a spot who holds the old one
    engine::Ref<engine::SceneObject> wheelInParent;  ///< on a spot: who holds the new one

    void Init(BaseAnimController* racer, bool itsFromVehicle);
    /// Hides the new copy, or both.
    void RevertPlayerWheel(bool revertAll);

    // On a spot; the clips of the crew call these when the wheel comes off and when the new one is on.
    void SwitchWheelOutObjects();
    void SwitchWheelInObjects();

    // Null while there are no copies.
    engine::SceneObject* TemporaryWheelOut() const { return temporaryWheelOut; }
    engine::SceneObject* TemporaryWheelIn() const { return temporaryWheelIn; }

private:
    void Borrow(PitStopWheel* wheel);

    engine::Ref<engine::SceneObject> temporaryWheelOut, temporaryWheelIn;
    engine::Ref<PitStopWheel> currentPlayerWheel;  ///< on a spot: that of the racer
};
