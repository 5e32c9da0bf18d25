#include "game/racing/track_race/SpeedView.h"

#include <utility>

#include "engine/core/Clock.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

static constexpr float CruisingSpeed = 0.35f;  ///< of the highest: from there on the camera is all the way down
static constexpr float HighestSpeed = 1.25f;   ///< of the highest, with a boost

static constexpr float Lowest = 0.5f;     ///< of half the picture's height, below its middle: the steering bar is there
static constexpr float HighestTilt = 16;  ///< degrees
static constexpr float TiltQuickness = 8;  ///< share of what is missing in a second

static constexpr float LandingJolt = 0.8f;
static constexpr float FlightEase = 3;  ///< share of the way per second

static constexpr float Shake = 2.2f;   ///< degrees up and down after the hardest hit
static constexpr float JoltFades = 6;  ///< a second, to the e-th part
static constexpr float JoltBeat = 55;  ///< radians per second

void SpeedView::Begin(const CameraMove& camera) {
    isAtWork = true;
    restingOffset = camera.deltaVector1;
    restingView = camera.targetFieldOfView;
}

/// The finish and a crash have views of their own.
void SpeedView::End(CameraMove& camera) {
    isAtWork = false;
    camera.deltaVector1 = restingOffset;
    camera.lookAtOffset = {};
    share = roll = jolt = airborne = tilt = 0;
}

/// On a hilltop the vehicle would sink out of the picture: the camera looks down after it.
void SpeedView::KeepInPicture(const CameraMove& camera, const SceneObject& vehicle) {
    const Vector3 place = camera.Host()->PointToLocal(vehicle.Position());
    const float half = camera.targetFieldOfView / 2;
    const float low = place.z > 1 ? -place.y / place.z / std::tan(half * ToRadians) : 0;
    tilt = Clamp(tilt + half * (low - Lowest) * Clamp01(TiltQuickness * Clock::FrameTime()), 0.0f, HighestTilt);
}

void SpeedView::OnUpdate() {
    const auto* race = Get<GameplayAnimController>();
    auto* camera = CameraMove::Instance();
    if (!race || !camera) return;
    const bool isRacing = race->isPlayingAnim && camera->cameraState == CameraMove::State::start;
    if (!isRacing) {
        if (isAtWork) End(*camera);
        return;
    }
    if (!isAtWork) Begin(*camera);
    const float speed = std::min(race->gameplayAnimSpeedFromZeroUnclampedFactor01, HighestSpeed);
    const float step = Clamp01(ease * Clock::FrameTime());
    share = Lerp(share, Clamp01(speed / CruisingSpeed), step);
    roll = Lerp(roll, Clamp(-lean * race->GameplayAngularVelocity.y, -highestLean, highestLean), step);
    if (std::exchange(flies, race->isInGameJumpActive) && !flies) Jolt(LandingJolt);
    airborne = Lerp(airborne, race->isInGameJumpActive ? 1.0f : 0.0f, Clamp01(FlightEase * Clock::FrameTime()));
    camera->deltaVector1 = Lerp(restingOffset, offset, share) + flight * airborne;
    jolt *= std::exp(-JoltFades * Clock::FrameTime());
    const float shaken = Shake * jolt * std::sin(JoltBeat * float(Clock::LevelTime()));
    if (race->playerObject) KeepInPicture(*camera, *race->playerObject);
    camera->lookAtOffset = {shaken - lift * share + tilt, 0, roll + shaken / 2};
    camera->targetFieldOfView = restingView + widening * speed;
}

DESCRIBE(SpeedView, Component) {
    FIELDS(offset, lift, widening, lean, highestLean, ease, flight);
}
