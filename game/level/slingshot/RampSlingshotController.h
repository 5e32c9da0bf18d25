#pragma once
#include <string>

#include "game/core/flow/SceneSingleton.h"

namespace engine {
class ClipPlayer;
}
class RearWheelDrive;

/// The slingshot at the top of a ramp, which holds the vehicle back until the player lets it go.
class RampSlingshotController : public Utils::SceneSingleton<RampSlingshotController> {
public:
    bool enableAiming = false;
    engine::Ref<engine::SceneObject> aimingParent;  ///< turned to aim
    float slingshotMaxAimAngle = 25;                ///< degrees to either side
    float aimingMultiplier = 0.02f;                 ///< degrees for each pixel
    engine::Ref<engine::SceneObject> slingshotHandleTrans;
    engine::Ref<RearWheelDrive> carOnSlingshot;  ///< comes by itself at the start of the run
    float deltaMove = 3.8f;                      ///< metres that the vehicle is pulled back
    std::string pullAnimName = "Pull";
    std::string releaseAnimName = "Release";  ///< followed by 25, 50, 75 or 100
    bool autoAnimOnDown = false;              ///< a touch is enough: the band stretches by itself

    bool SlingshotEnabled() const { return slingshotEnabled; }

    void OnStart() override;
    void OnUpdate() override;

private:
    void Enable() { slingshotEnabled = true; }
    void ReadInput();
    void Press(engine::Vector2 finger);
    void StretchByItself(engine::Vector2 finger);
    void StretchBand();
    void Shoot();
    std::string ReleaseClip() const;
    engine::Routine FixCarPosCor(float targetDeltaZ);

    engine::Ref<engine::ClipPlayer> anim;
    bool slingshotEnabled = false;     ///< from the start of the run until the shot
    engine::Vector3 carPos0, carPos1;  ///< of the vehicle: loose, fully pulled
    int slingshotPercentagePower = 0;
    // The finger, in pixels
    bool pointerDown = false;  ///< it has pressed, and may have gone since
    engine::Vector2 mouseDownPos;
    float slingshotMaxPullDistance = 1;
    float mouseDownPosAnim = 0, mouseDownPosAnim1 = 0;  ///< a first pull that comes by itself, and its goal
    bool autoStretch = false;                           ///< up to full power, then it shoots
    float autoStretchPosY = 0, autoStretchDelta = 0;
};
