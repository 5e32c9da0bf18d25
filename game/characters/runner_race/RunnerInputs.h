#pragma once
#include "engine/scene/Component.h"

/// What a runner is asked to do, by the player's controls or by its own navigation.
class RunnerInputs : public engine::Component {
public:
    engine::Vector2
        move;  ///< heading, x toward the world's x and y toward its z; the length is the share of full speed
    bool backward = false;  ///< against the body's facing, without a turn
    engine::Vector2 look;
    bool jump = false;  ///< asked for, until the runner has jumped or is in the air
    bool sprint = false;
    bool analogMovement = false;
    bool cursorLocked = true;  ///< while the game has the focus
    bool cursorInputForLook = true;
    float SteeringAngle = 0;  ///< degrees, of the steering strip

    void MoveInput(engine::Vector2 direction) { move = direction; }
    void LookInput(engine::Vector2 direction) { look = direction; }
    void JumpInput(bool on) { jump = on; }
    void SprintInput(bool on) { sprint = on; }
    void OnTouchRelease() { jump = true; }
    void ResetJump() { jump = false; }
    static void SetCursorState(bool locked);

    void OnFocus(bool focused) override;
};
