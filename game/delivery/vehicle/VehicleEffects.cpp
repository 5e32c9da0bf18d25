/*
 * Turns the motion of a vehicle into sound and particles: engine pitch and volume follow speed,
 * exhaust smoke follows the slope and the held pointer, and dirt follows the wheels. The smoke
 * also acts on the vehicle, since its controller hands the slope to TrainContainer. The dirt
 * controller registers with its vehicle and stays disabled until SetParticles picks a kind.
 */
#include "game/delivery/vehicle/VehicleEffects.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/vehicle/RailcarController.h"

using namespace engine;

// The engine's sound

void SfxLoopPitchController::PlaySound() {
    // With sounds off the component isn't enabled either, so its updates don't start.
    if (!SfxManager::SfxEnabled()) return;
    SetEnabled(true);
    if (audioSource) audioSource->Play();
}

void SfxLoopPitchController::StopSound() {
    SetEnabled(false);
    if (audioSource) audioSource->Stop();
}

void SfxLoopPitchController::OnUpdate() {
    // StopSound also disables the component, so it doesn't come back by itself when sounds are
    // switched on; PlaySound has to be called.
    if (!SfxManager::SfxEnabled()) return StopSound();
    const TrainContainer* vehicle = PlayersVehicle();
    if (!vehicle || !audioSource) return;
    // The lower limit keeps the pitch above 0 at a standstill, while the volume may go down to
    // silence. A speed of 0.5 with a multiplier of 2 gives a pitch of 1, if `maxPitch` allows it.
    if (updatePitch) audioSource->pitch = Clamp(vehicle->currentSpeed * speedPitchMultiplier, 0.01f, maxPitch);
    if (updateVolume) audioSource->volume = Clamp01(vehicle->currentSpeed * speedVolumeMultiplier);
}

// Exhaust smoke

void SmokeController::OnStart() {
    if (!smokeParticleSystem) smokeParticleSystem = Get<ParticleSystem>();
    myTrainContainer = Above<TrainContainer>();
    if (!smokeParticleSystem) return;
    // The slope is read from the emitter's parent, so a tilt of the emitter itself doesn't count.
    transformToDetermineRotation = smokeParticleSystem->Host()->Parent();
    // Kept for Restore, as the updates overwrite these values on the emitter.
    baseEmissionRateOverTime = smokeParticleSystem->rate;
    baseEmissionRateOverDistance = smokeParticleSystem->rateOverDistance;
    baseSpeed = smokeParticleSystem->startSpeed.y;
}

float SmokeController::GetTerrainSlope() const {
    // The height of a direction of length 1 is the sine of its angle: a climb of 30 degrees gives
    // 0.5, a descent is negative.
    return transformToDetermineRotation ? transformToDetermineRotation->Forward().y : 0;
}

void SmokeController::OnUpdate() {
    // `slopeMax` is the steepness that counts as full and must not be 0: with 0.5, a height of
    // 0.25 gives 0.5 and one of 0.8 is cut to 1.
    const float slope = normalizedSlopeFactor = Clamp(GetTerrainSlope() / slopeMax, -1.0f, 1.0f);
    // The sign is turned because the vehicle counts uphill as negative. This comes before the
    // emitter check, so the slope reaches the vehicle even without smoke.
    if (myTrainContainer) myTrainContainer->targetNormalizedSlopeFactor = -slope;
    if (!smokeParticleSystem) return;
    ParticleSystem& smoke = *smokeParticleSystem;
    // A held pointer wins over the slope, so hills don't change the smoke meanwhile.
    if (Input::Pointer().held) {
        SmokeOnInput(smoke);
    } else if (slope > uphillThreshold) {
        smoke.startColor = uphillGradient.Evaluate(slope);
        // The rate curves are read on their negative side and the gradients on the positive one: a
        // slope of 0.6 reads the colour at 0.6 and the rate at -0.6. Downhill at -0.6 it is the
        // same.
        smoke.rate = uphillRateOverTime.Evaluate(-slope);
        needToRestore = true;
    } else if (slope < downhillThreshold) {
        smoke.startColor = downhillGradient.Evaluate(-slope);
        smoke.rate = downhillRateOverTime.Evaluate(slope);
        // The slope is negative downhill, so this raises the rate: at -0.5 it is 1.5 times the
        // base.
        smoke.rateOverDistance = baseEmissionRateOverDistance * (1 - slope);
        needToRestore = true;
    } else if (needToRestore) {
        Restore(smoke);
    }
}

void SmokeController::SmokeOnInput(ParticleSystem& smoke) {
    // Part of the remaining gap closed in this frame: at 0.02 seconds it is 0.06, so a speed of 1
    // on its way to 2 becomes 1.06.
    const float share = 3 * Clock::FrameTime();
    smoke.startColor = inputColor;
    const float speed = Lerp(smoke.startSpeed.y, baseSpeed * speedMultiplier, share);
    smoke.startSpeed = {speed, speed};
    if (changeRateOverTimeOnInput) smoke.rate = Lerp(smoke.rate, rateOverTimeOnInput, share);
    needToRestore = true;
}

void SmokeController::Restore(ParticleSystem& smoke) {
    // The colour is fixed here, not taken from the emitter as the rates and the speed are.
    smoke.startColor = Color{0.64f, 0.64f, 0.64f, 1};
    smoke.rate = baseEmissionRateOverTime;
    smoke.rateOverDistance = baseEmissionRateOverDistance;
    smoke.startSpeed = {baseSpeed, baseSpeed};
    needToRestore = false;
}

// Dirt from the wheels

void TruckParticlesController::OnStart() {
    SetEnabled(false);
    trainContainer = Above<TrainContainer>();
    if (trainContainer) trainContainer->truckParticlesController = this;
    // Inactive emitters are included, so those switched on later are known as well. Their rate
    // starts at 0, so no dirt shows before a kind is chosen.
    for (ParticleSystem* emitter : AllBelow<ParticleSystem>(Inactive::Include)) {
        emitter->rate = 0;
        particles.push_back(emitter);
    }
}

void TruckParticlesController::SetParticles(ParticleType targetType) {
    const auto found = std::ranges::find(particlesInfo, targetType, &ParticleInfo::particleType);
    // The first entry of a kind counts. A kind without an entry gives -1, at which Refresh returns
    // without touching the emitters.
    currentParticles = found == particlesInfo.end() ? -1 : int(found - particlesInfo.begin());
    SetEnabled(targetType != ParticleType::none);
    Refresh();
}

void TruckParticlesController::Refresh() {
    if (currentParticles < 0 || !railcarController) return;
    const ParticleInfo& info = particlesInfo[size_t(currentParticles)];
    // Only the colour eases, by 1 percent of the gap in a frame of 0.02 seconds; speed and rate
    // follow the wheels at once.
    currentColor = Lerp(currentColor, info.startColor, 0.5f * Clock::FrameTime());
    // Wheels that turn backwards throw no dirt. The factor goes up to 3, so an entry's maxima can
    // be exceeded: a `maxStartSpeed` of 4 gives 8 at wheel speed 2 and at most 12.
    currentWheelSpeedMultiplier = Clamp(railcarController->currentWheelSpeed, 0.0f, 3.0f);
    const float speed = currentWheelSpeedMultiplier * info.maxStartSpeed;
    for (ParticleSystem* emitter : particles) {
        if (!emitter) continue;
        emitter->startColor = currentColor;
        emitter->startSpeed = {speed, speed};
        emitter->rate = currentWheelSpeedMultiplier * info.maxRateOverTime;
    }
}

DESCRIBE(SfxLoopPitchController, Component) {
    FIELDS(maxPitch, updatePitch, speedPitchMultiplier, updateVolume, speedVolumeMultiplier, audioSource);
    OPERATIONS(PlaySound, StopSound);
}
DESCRIBE(SmokeController, Component) {
    FIELDS(smokeParticleSystem, uphillGradient, downhillGradient, uphillRateOverTime, downhillRateOverTime, inputColor,
           changeRateOverTimeOnInput, rateOverTimeOnInput, uphillThreshold, downhillThreshold, slopeMax,
           speedMultiplier);
}
ENUM(TruckParticlesController::ParticleType, none, mud, water, snow);
DESCRIBE(TruckParticlesController::ParticleInfo) {
    FIELDS(particleType, startColor, maxStartSpeed, maxRateOverTime);
}
DESCRIBE(TruckParticlesController, Component) {
    FIELDS(particleType, particlesInfo, railcarController);
}
