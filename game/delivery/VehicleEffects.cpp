/*
 * Gives the player's vehicle its gear lever, engine sound, exhaust smoke and wheel dirt. The four
 * components don't call one another; they meet in the TrainContainer or the wheels they read.
 * Sound, smoke and dirt are worked out anew each frame from speed, slope or wheel speed and
 * written to the audio source or the emitters. Two of them also act on the vehicle: the lever
 * blocks its input and sets its direction, and the smoke hands it the slope.
 */
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/delivery/BusGearbox.h"
#include "game/delivery/PlayersVehicle.h"
#include "game/delivery/RailcarController.h"
#include "game/delivery/SfxLoopPitchController.h"
#include "game/delivery/SmokeController.h"
#include "game/delivery/TruckParticlesController.h"

using namespace engine;

// The gear lever

void BusGearbox::OnStart() {
    audioSource = Host()->Add<AudioSource>();
    ShowState(false);
}

// Shows the lever between the gears, with both lights off. currentStateD changes only in ButtonUp,
// so the routine started here still works with the old gear.
void BusGearbox::ButtonDown() {
    Play(sound05);
    SetLights(false, false);
    MoveKnob((knobPos0 + knobPos1) / 2, 0.1f);
}

void BusGearbox::ButtonUp() {
    currentStateD = !currentStateD;
    ShowState(true);
}

void BusGearbox::ShowState(bool withSound) {
    SetLights(currentStateD, !currentStateD);
    MoveKnob(currentStateD ? knobPos1 : knobPos0, 0.25f);
    if (withSound) Play(currentStateD ? sound1 : sound0);
}

void BusGearbox::SetLights(bool drive, bool reverse) {
    if (d_on) drive ? d_on->Show() : d_on->Hide();
    if (r_on) reverse ? r_on->Show() : r_on->Hide();
}

void BusGearbox::Play(AudioClip* sound) {
    if (sound && audioSource && SfxManager::SfxEnabled()) audioSource->PlayOnce(sound);
}

// Only one knob routine runs at a time. One that is stopped while it waits for the vehicle leaves
// gearShiftBlockInput set; its successor goes through the same steps and clears it.
void BusGearbox::MoveKnob(const Vector3& goal, float seconds) {
    StopRoutine("Knob");
    StartRoutine(KnobRoutine(goal, seconds), "Knob");
}

// Reversing counts as rolling too, hence the absolute value. Without a vehicle the answer is no,
// so that the routine below doesn't wait forever.
static bool IsRolling() {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle && std::fabs(vehicle->currentSpeed) > 0.033f;
}

// The goal is taken by value because the routine outlives the call: ButtonDown passes a temporary,
// and a reference to it would dangle after the first wait.
Routine BusGearbox::KnobRoutine(Vector3 goal, float seconds) {
    if (knobTrans) {
        const Vector3 start = knobTrans->LocalPosition();
        for (float time = 0; time < seconds && knobTrans; time += Clock::FrameTime()) {
            knobTrans->SetLocalPosition(Lerp(start, goal, time / seconds));
            co_await NextFrame();
        }
        // The loop stops short of the goal. With 0.25 seconds and frames of 0.1 it sets 0, 40 and
        // 80 percent of the way, and this line does the rest.
        if (knobTrans) knobTrans->SetLocalPosition(goal);
    }
    // The gear changes at rest.
    if (TrainContainer* vehicle = PlayersVehicle()) vehicle->gearShiftBlockInput = true;
    while (IsRolling()) co_await NextFrame();
    // The vehicle is looked up again, since it may have gone during the wait.
    if (TrainContainer* vehicle = PlayersVehicle()) {
        vehicle->gearShiftBlockInput = false;
        vehicle->SetReverse(!currentStateD);
    }
}

// The engine's sound

void SfxLoopPitchController::PlaySound() {
    if (!SfxManager::SfxEnabled()) return;
    SetEnabled(true);
    if (audioSource) audioSource->Play();
}

// Disabling the component ends its updates as well, so switching sound effects on again is not
// enough: PlaySound has to be called.
void SfxLoopPitchController::StopSound() {
    SetEnabled(false);
    if (audioSource) audioSource->Stop();
}

void SfxLoopPitchController::OnUpdate() {
    if (!SfxManager::SfxEnabled()) return StopSound();
    const TrainContainer* vehicle = PlayersVehicle();
    if (!vehicle || !audioSource) return;
    // The lower limit keeps the pitch above zero at a standstill and for negative speeds. With a
    // multiplier of 0.4, speed 2 gives 0.8.
    if (updatePitch) audioSource->pitch = Clamp(vehicle->currentSpeed * speedPitchMultiplier, 0.01f, maxPitch);
    if (updateVolume) audioSource->volume = Clamp01(vehicle->currentSpeed * speedVolumeMultiplier);
}

// Exhaust smoke

void SmokeController::OnStart() {
    // The emitter's own settings are remembered before anything changes them, as Restore goes back
    // to them. The slope is taken from the emitter's parent, so the emitter itself may be turned
    // freely.
    if (!smokeParticleSystem) smokeParticleSystem = Get<ParticleSystem>();
    myTrainContainer = Above<TrainContainer>();
    if (!smokeParticleSystem) return;
    transformToDetermineRotation = smokeParticleSystem->Host()->Parent();
    baseEmissionRateOverTime = smokeParticleSystem->rate;
    baseEmissionRateOverDistance = smokeParticleSystem->rateOverDistance;
    baseSpeed = smokeParticleSystem->startSpeed.y;
}

float SmokeController::GetTerrainSlope() const {
    return transformToDetermineRotation ? transformToDetermineRotation->Forward().y : 0;
}

void SmokeController::OnUpdate() {
    // With slopeMax 0.2, a forward y of 0.1 gives 0.5, and anything steeper than 0.2 stays at 1.
    // The vehicle gets the opposite sign: uphill is negative there.
    const float slope = normalizedSlopeFactor = Clamp(GetTerrainSlope() / slopeMax, -1.0f, 1.0f);
    if (myTrainContainer) myTrainContainer->targetNormalizedSlopeFactor = -slope;
    if (!smokeParticleSystem) return;
    ParticleSystem& smoke = *smokeParticleSystem;
    // A held pointer wins over the slope. On level ground needToRestore lets the normal smoke be
    // written back once, not every frame.
    if (Input::Pointer().held) {
        SmokeOnInput(smoke);
    } else if (slope > uphillThreshold) {
        smoke.startColor = uphillGradient.Evaluate(slope);
        smoke.rate = uphillRateOverTime.Evaluate(-slope);
        needToRestore = true;
    } else if (slope < downhillThreshold) {
        smoke.startColor = downhillGradient.Evaluate(-slope);
        smoke.rate = downhillRateOverTime.Evaluate(slope);
        // The slope is negative here, so the rate grows: at -0.5 it is 1.5 times the base.
        smoke.rateOverDistance = baseEmissionRateOverDistance * (1 - slope);
        needToRestore = true;
    } else if (needToRestore) {
        Restore(smoke);
    }
}

// The colour changes at once, while speed and rate close a share of the remaining gap each frame.
// At 60 frames a second that is 0.05: from 2 towards 4 the first step gives 2.1.
void SmokeController::SmokeOnInput(ParticleSystem& smoke) {
    const float share = 3 * Clock::FrameTime();
    smoke.startColor = inputColor;
    const float speed = Lerp(smoke.startSpeed.y, baseSpeed * speedMultiplier, share);
    smoke.startSpeed = {speed, speed};
    if (changeRateOverTimeOnInput) smoke.rate = Lerp(smoke.rate, rateOverTimeOnInput, share);
    needToRestore = true;
}

void SmokeController::Restore(ParticleSystem& smoke) {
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
    for (ParticleSystem* emitter : AllBelow<ParticleSystem>(Inactive::Include)) {
        emitter->rate = 0;
        particles.push_back(emitter);
    }
}

// A type without an entry in particlesInfo gives -1, at which Refresh returns early. Refresh is
// called here because for none the component has just been disabled and gets no further update.
void TruckParticlesController::SetParticles(ParticleType targetType) {
    const auto found = std::ranges::find(particlesInfo, targetType, &ParticleInfo::particleType);
    currentParticles = found == particlesInfo.end() ? -1 : int(found - particlesInfo.begin());
    SetEnabled(targetType != ParticleType::none);
    Refresh();
}

void TruckParticlesController::Refresh() {
    if (currentParticles < 0 || !railcarController) return;
    const ParticleInfo& info = particlesInfo[size_t(currentParticles)];
    currentColor = Lerp(currentColor, info.startColor, 0.5f * Clock::FrameTime());
    // Wheels turning backwards count as 0, and anything above 3 as 3. With maxStartSpeed 1.5, a
    // wheel speed of 2 throws at 3, and one of 5 at 4.5.
    currentWheelSpeedMultiplier = Clamp(railcarController->currentWheelSpeed, 0.0f, 3.0f);
    const float speed = currentWheelSpeedMultiplier * info.maxStartSpeed;
    for (ParticleSystem* emitter : particles) {
        if (!emitter) continue;
        emitter->startColor = currentColor;
        emitter->startSpeed = {speed, speed};
        emitter->rate = currentWheelSpeedMultiplier * info.maxRateOverTime;
    }
}

DESCRIBE(BusGearbox, Component) {
    FIELDS(currentStateD, d_on, r_on, knobTrans, knobPos0, knobPos1, sound0, sound05, sound1);
    OPERATIONS(ButtonDown, ButtonUp);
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
