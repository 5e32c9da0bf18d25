/*
 * OnStart gathers the wheels, their models and the lamp's material, on which the other methods
 * work. Each frame the forward speed goes to the readout and decides the lamp, then every wheel
 * gets its steering and brake torque and its model follows the simulated pose.
 */
#include "game/level/set_pieces/SceneCar.h"

#include "game/vehicles/hud/Speedometer.h"

using namespace engine;

void SceneCar::OnStart() {
    rigid = Get<Body>();
    for (Wheel* wheel : AllBelow<Wheel>()) wheels.push_back(wheel);
    if (wheelShape) AddWheelModels();
    if (stopMatRend) myStopMat = stopMatRend->OwnMaterial(stopMatIndex);
    if (myStopMat) stopMatColorOff = myStopMat->GetColor("_Color");
    stopMatColorOn = Color::Red;
}

void SceneCar::AddWheelModels() {
    for (Wheel* wheel : wheels) {
        SceneObject* model = Copy(wheelShape);
        // OnUpdate poses the wheel's child 0, so the model must be the first child there.
        model->SetParent(wheel->Host());
        model->SetLocalScale(Vector3::One);
    }
}

void SceneCar::OnUpdate() {
    // Speed along the car's own axis: rolling backward gives a negative value, which doesn't light
    // the lamp.
    currentForwardSpeed = Host()->DirectionToLocal(rigid->Velocity()).z;
    if (auto* readout = Speedometer::Instance()) readout->SetSpeed(currentForwardSpeed * 3.6f);
    const bool isMovingForward = currentForwardSpeed > 0;
    // Acts on a change only, so the material isn't written each frame. The lamp goes out when the
    // braked car stands.
    if (forceBraking && isMovingForward != brakin) SwitchLamp(isMovingForward);
    for (Wheel* wheel : wheels) {
        if (!wheel) continue;
        Drive(*wheel);
        const Wheel::Pose pose = wheel->VisiblePose();
        if (wheelShape) wheel->Host()->Child(0)->SetPose(pose.position, pose.rotation);
    }
}

void SceneCar::SwitchLamp(bool on) {
    brakin = on;
    if (myStopMat) myStopMat->SetColor("_Color", on ? stopMatColorOn : stopMatColorOff);
}

/// While it is told to brake the front wheels keep their torque.
void SceneCar::Drive(Wheel& wheel) const {
    // The sign of the wheel's local z tells front from rear; the default maxAngle of 30 gives a
    // torque of 300.
    const float along = wheel.Host()->LocalPosition().z, torque = maxAngle * 10;
    if (along > 0) wheel.steerAngle = currentAngle;
    if (along < 0) wheel.motorTorque = 0;
    if (!forceBraking)
        wheel.brakeTorque = brakin ? torque : 0;
    else if (along < 0)
        wheel.brakeTorque = torque;
}

// Works on the list that OnStart fills; before that it changes nothing.
void SceneCar::SetParameters(const CarParameterManager::CarParameters& parameters) {
    for (Wheel* wheel : wheels)
        if (wheel) {
            wheel->forwardGrip.peakSlip = parameters.frictionSlip;
            wheel->forwardGrip.peak = parameters.frictionValue;
        }
}

DESCRIBE(SceneCar, Component) {
    FIELDS(maxAngle, currentAngle, wheelShape, stopMatRend, stopMatIndex, forceBraking);
}
