/*
 * Ends the run when the player gets into the volume, through trigger or contact callbacks in 3D
 * and through their counterparts in 2D. The contact callbacks forward to the trigger ones and then
 * make the pair ignore each other, so a solid shape acts much like a trigger. The static isReseted
 * is shared by all instances: once one has set it, the others no longer reset on entry until an
 * OnCreate clears it. DoReset then either restarts the whole level or soft-resets the current
 * vehicle.
 */
#include "game/level/volumes/TriggerReset.h"
#include "game/core/edition/ProjectTypeHelper.h"

#include "engine/physics/Contact.h"
#include "engine/physics2d/Contact2D.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticlesManager.h"
#include "game/level/PlayerTests.h"
#include "game/level/volumes/Splash.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/slingshot/CarSlingshotController.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

static void PlayWaterSound() {
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(SfxManager::ClipType::waterSplash);
}

static void Restart() {
    if (auto* game = GameManager::Instance()) game->ResetGameplay();
}

void TriggerReset::OnCreate() {
    isReseted = false;
    coll = Get<Collider>();
    coll2D = Get<Collider2D>();
}

void TriggerReset::OnTriggerEnter(Collider& other) {
    if (FinishTrigger::IsDone) return;
    if (IsOnCarLayer(other)) {
        OnTriggerEnterEvent.Raise();
        Splash(other);
        if (GameManager::win) return FreezeCameraAfterWin();
    }
    // The flag guards only the reset. The event and the splash above run again for later colliders
    // of the same vehicle, and after a win this point isn't reached by the car layer at all.
    if (!isReseted && IsRiderOrEmptyVehicle(other)) DoReset();
}

void TriggerReset::Splash(const Collider& other) {
    const auto* particles = ParticlesManager::Instance();
    if (!coll || !particles) return;
    const auto show = [&](SceneObject* particle, double pause) {
        // Both kinds of splash share this time. With both flags set at 10 s, water moves it to at
        // least 10.5, so lava in the same call finds 10 <= 10.5 and isn't shown.
        if (Clock::Time() <= watetParticleInterval) return;
        ShowSplash(particle, *coll, other);
        watetParticleInterval = Clock::Time() + pause;
    };
    if (particleWater) show(particles->hitWaterParticle, ProjectTypeHelper::IsPlaneGroup() ? 2 : 0.5);
    if (particleLava) show(particles->hitLavaParticle, 0.5);
}

void TriggerReset::FreezeCameraAfterWin() const {
    static constexpr EditionSet FollowsIntoWater = ProjectTypeHelper::VehicleGroup | EditionSet{Edition04, Edition06};
    auto* camera = CameraMove::Instance();
    // Water freezes the camera in the editions outside FollowsIntoWater; a volume without water
    // does so only in the plane group.
    if (!camera || !(particleWater ? !ProjectTypeHelper::Is(FollowsIntoWater) : ProjectTypeHelper::IsPlaneGroup()))
        return;
    camera->SetState(CameraMove::State::finish);
    camera->updatePos = camera->updateRot = false;
}

// Doesn't look at isReseted itself: OnTriggerEnter checks it first, while a call through the
// registered operation resets regardless.
void TriggerReset::DoReset() {
    isReseted = true;
    GameManager::triggerResetInvoked = true;
    if (playWaterSound) PlayWaterSound();
    if (hardReset)
        Restart();
    else if (RearWheelDrive* vehicle = CurrentVehicle())
        vehicle->SoftResetGameplay(false);
}

void TriggerReset::OnContactEnter(const Contact& contact) {
    if (!useOnCollision) return;
    OnTriggerEnter(*contact.other);
    // Comes after the handling, so the first touch still counts. Without an own collider the pair
    // goes on colliding.
    if (coll) Collider::IgnorePair(coll, contact.other);
}

// The 2D cars

void TriggerReset::OnTriggerEnter2D(Collider2D& other) {
    if (isReseted) return;
    if (auto* car = CarController::Of(other)) {
        isReseted = true;
        if (playWaterSound) PlayWaterSound();
        return hardReset ? Restart() : car->TryGameOver();
    }
    auto* shot = other.Above<CarSlingshotController>();
    if (!shot) return;
    // This branch reads isReseted but doesn't set it, so it can run repeatedly. The sound is
    // therefore limited: played at 10 s, it stays silent up to and including 13 s.
    if (playWaterSound && Clock::Time() - lastWaterSoundPlayedTime > 3) {
        lastWaterSoundPlayedTime = Clock::Time();
        PlayWaterSound();
    }
    hardReset ? Restart() : shot->TryGameOver();
}

void TriggerReset::OnContactEnter2D(const Contact2D& contact) {
    if (!useOnCollision) return;
    OnTriggerEnter2D(*contact.other);
    if (coll2D) Collider2D::IgnorePair(coll2D, contact.other);
}

DESCRIBE(TriggerReset, Component) {
    FIELDS(OnTriggerEnterEvent, hardReset, playWaterSound, particleWater, particleLava, useOnCollision);
    OPERATIONS(DoReset);
}
