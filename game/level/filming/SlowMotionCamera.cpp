/*
 * Films with a second camera for a stretch of real time while the game runs at about a third of
 * its speed. EnableSlowMotionCamera sets the end time, the time scale, the camera's place and the
 * overlay. From then on OnLateUpdate aims the camera and advances the timer until End restores the
 * speed and hides everything. The end time and the timer use unscaled clocks, so the slowed game
 * does not stretch them.
 */
#include "game/level/filming/SlowMotionCamera.h"

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "game/core/flow/GameManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void SlowMotionCamera::OnStart() {
    myCamera = Below<Camera>(Inactive::Include);
    myCamera->SetEnabled(false);
    slowMotionCameraHud->SetActive(false);
    // The component's enabled flag doubles as the filming state: off means idle, and
    // EnableSlowMotionCamera refuses to start while it is on.
    SetEnabled(false);
}

void SlowMotionCamera::EnableSlowMotionCamera(SceneObject* hitTrans, float duration) {
    const RearWheelDrive* vehicle = CurrentVehicle();
    if (IsEnabled() || !vehicle) return;
    disableTime = Clock::RealTime() + duration;
    Clock::SetTimeScale(0.33f);
    carTrans = vehicle->Host();
    Place(hitTrans->Position());
    SetEnabled(true);
    myCamera->SetEnabled(true);
    ShowHud();
}

/// Beyond the vehicle, near the ground.
void SlowMotionCamera::Place(const Vector3& hit) {
    const Vector3 vehicle = carTrans->Position();
    // The 2D vector's y holds the world's z. With the vehicle at x 10, z 0 and the hit at x 7, z
    // -4, the direction (3, 4) becomes (12, 16) at 20 metres, which puts the camera at x 22, z 16.
    const Vector2 away = Normalized(Vector2(vehicle.x - hit.x, vehicle.z - hit.z)) * cameraDeltaDistance;
    SetPosition({vehicle.x + away.x, 2, vehicle.z + away.y});
}

void SlowMotionCamera::ShowHud() {
    slowMotionCameraRecIcon->SetEnabled(true);
    slowMotionCameraHud->SetActive(true);
    cameraTimer = 0;
    ShowBattery();
    slowMotionCameraDateTxt->SetText(ToText(Clock::LocalNow(), "dd.MM.yyyy"));
}

void SlowMotionCamera::ShowBattery() {
    // Counted in chunks: a battery value of 0.6 with 4 chunks gives 2.4, which lights the first
    // three, as a partly filled chunk counts as lit.
    const float charge = Device::facts.battery * float(slowMotionCameraBatteryChunks.size());
    // Below a sixth of one chunk, about 4% of the battery with 4 chunks, the empty sign replaces
    // the last chunk.
    isBatteryEmpty = charge <= 0.16666667f;
    for (size_t i = 0; i < slowMotionCameraBatteryChunks.size(); ++i)
        slowMotionCameraBatteryChunks[i]->SetEnabled(!isBatteryEmpty && charge > float(i));
    batteryEmpty->SetEnabled(isBatteryEmpty);
}

void SlowMotionCamera::OnLateUpdate() {
    // Without a vehicle the camera keeps its last direction, and the end time still applies.
    if (carTrans) myCamera->Host()->LookAt(carTrans->Position());
    if (Clock::RealTime() > disableTime) return End();
    cameraTimer += Clock::UnscaledFrameTime();
    slowMotionCameraTimerTxt->SetText(GameManager::GetTimeStringWithCentyseconds(cameraTimer));
    Blink();
}

void SlowMotionCamera::End() {
    Clock::SetTimeScale(1);
    myCamera->SetEnabled(false);
    SetEnabled(false);
    slowMotionCameraTimerTxt->SetText("");
    slowMotionCameraHud->SetActive(false);
}

/// An empty battery blinks against the icon.
void SlowMotionCamera::Blink() {
    // The icon shows in the first half of each 0.66 s cycle: at 0.4 s it goes off, at 0.7 s the
    // phase is 0.04 and it comes back.
    const float phase = Remainder(cameraTimer, 0.66f);
    const bool isShown = slowMotionCameraRecIcon->IsEnabled();
    if (isShown ? phase <= 0.33f : phase >= 0.33f) return;
    slowMotionCameraRecIcon->SetEnabled(!isShown);
    // isShown is the icon's state before the switch, so the battery sign gets the opposite of the
    // new one.
    if (isBatteryEmpty) batteryEmpty->SetEnabled(isShown);
}

DESCRIBE(SlowMotionCamera, Component) {
    FIELDS(cameraDeltaDistance, slowMotionCameraHud, slowMotionCameraTimerTxt, slowMotionCameraDateTxt,
           slowMotionCameraRecIcon, slowMotionCameraBatteryChunks, batteryEmpty);
}
