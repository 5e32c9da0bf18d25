#pragma once
#include <vector>

#include "engine/scene/Component.h"

/// A gear lever that shifts through its H pattern as the vehicle speeds up.
class GearboxPanel : public engine::Component {
public:
    enum class MoveState : int32_t {
        moveVertical0,    ///< to the neutral row
        moveHorizontal1,  ///< across to the gear's column
        moveVertical1     ///< into the gear
    };

    // One entry for each of up to six gears
    std::vector<engine::Vector2> gearsPos;  ///< of the knob
    std::vector<float> gearsMaxSpeed;       ///< rising, in the unit of the speedometer
    engine::Ref<engine::SceneObject> handle;
    float lerpSpeed = 8;  ///< local units per second

    engine::Vector2 targetPos, newTargetPos;
    float zeroPosY = 0;  ///< the neutral row
    int currentGear = -1, newGear = 0;
    MoveState moveState = MoveState::moveVertical0;

    int GetGearIndex(float speed) const;
    void HandleGameplayStart() { SetEnabled(true); }

    void OnCreate() override;
    void OnUpdate() override;

private:
    void Shift(int gear);
    void ChooseWay(engine::Vector2 knob);
};
