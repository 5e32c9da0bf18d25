#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/vehicles/slingshot/CarSlingshotController.h"

namespace engine {
class Line;
class Text3D;
}  // namespace engine
class StartSlingshotButton;

/// The sling that launches the 2D cars one after the other.
class SlingshotController : public Utils::SceneSingleton<SlingshotController> {
public:
    bool debug = false;
    engine::Ref<engine::Line> line;                    ///< the band; its point 1 is pulled
    engine::Ref<engine::SceneObject> slingshotHandle;  ///< the pouch at that point
    engine::Ref<engine::SceneObject> carParent;        ///< the seat
    float maxSlingshotLength = 22;
    float phase0Speed = 3, phase1Speed = 4;  ///< of the band after the shot: overshoot and return, per second
    float slingshotForce = 0;                ///< newtons at full stretch, without the curve
    bool useSlingshotForceCurve = false;
    engine::Curve slingshotForceCurve = engine::Curve::EaseInOut(0, 111000, 200, 444000);  ///< by engine upgrade
    Refs<CarSlingshotController> cars;                                                     ///< in shooting order
    engine::Ref<StartSlingshotButton> startSlingshotButton;
    engine::Ref<engine::Text3D> slingshotTxt;  ///< the stretch

    int currentCarIndex = 0;
    engine::Ref<CarSlingshotController> currentCarOnSlingshot;
    bool blockInput = false;

    /// After the last shot it stays at the last one; null without cars.
    CarSlingshotController* CurrentCar();
    void OnSlingshotDown();
    void OnSlingshotUp();
    /// The last shot is over.
    void PrepareNextCar();
    /// 0..1
    float GetSlingshotStretch() const;
    /// The player aims.
    bool IsPulled() const { return pointerDown; }

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void LevelLoaded(const std::string& level, bool success, const std::vector<engine::SceneObject*>& roots);
    void InitCar();
    void PutOnSeat(CarSlingshotController& car);
    void KeepCar();
    void Launch(CarSlingshotController& car);
    void FollowPointer();
    void SwingBack();
    void LayOutBand();
    float TakeForce();
    void ShowOutOfAmmo() const;
    engine::Routine WaitAfterLastShoot();

    engine::Vector3 linePos0;        ///< of the pulled point at rest
    engine::Vector3 currentLinePos;  ///< and now
    engine::Vector3 phase0Pos;       ///< how far it overshoots
    engine::Vector3 waitingPlace;    ///< of the car before it was put on the seat
    bool pointerDown = false;
    bool phase0 = false;  ///< overshooting
};
