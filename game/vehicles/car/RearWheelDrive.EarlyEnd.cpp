/*
 * Ends a run early, on request, without waiting for the vehicle to come to rest.
 * TrySoftResetGameplay chooses between an ending on the spot and a plain restart;
 * SoftResetGameplay stops the flight, moves the camera, wrecks the vehicle if asked, looks for
 * water and then picks how the result is shown. The flag hasReseted, set in EndFlight, lets that
 * sequence run once. SlingshotShoot is separate and launches a run.
 */
#include "game/vehicles/car/RearWheelDrive.h"

#include "engine/math/Random.h"
#include "engine/physics/Physics.h"
#include "engine/render/Renderer.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/outline/UniversalShaderUtility.h"
#include "game/core/particles/ParticleController.h"
#include "game/core/utils/Vibration.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/damage/CarPart.h"
#include "game/vehicles/hud/SpeedParticlesController.h"
#include "game/vehicles/hud/Speedometer.h"
#include "game/vehicles/triggers/JumpTrigger.h"

using namespace engine;

namespace {

bool ShowsResultAfterSkip() {
    return LevelUpgrades::Ins && LevelUpgrades::Ins->showResultAfterSkip;
}

void Restart() {
    if (auto* game = GameManager::Instance()) game->ResetGameplay();
}

/// A bonus flight has no missions; it pays what was picked up.
Routine EndBonusFlight(Ref<RearWheelDrive> car) {
    // The car is tested after the wait because it may be gone by then; the game is ended either
    // way.
    co_await Seconds(1);
    if (car) car->DoEndGame(false);
    if (auto* game = GameManager::Instance()) game->EndGameplay();
}

}  // namespace

bool RearWheelDrive::CanUseSoftReset() const {
    // hasReseted rules out just the flight case here; for the other two, the guard in
    // SoftResetGameplay stops a second ending.
    return (afterJump && !hasReseted) || ShowsResultAfterSkip() || ProjectTypeHelper::IsRacingGroup();
}

void RearWheelDrive::TrySoftResetGameplay() {
    static constexpr EditionSet DestroysVehicle{Edition00, Edition01, Edition03, Edition05, Edition08,
                                                Edition10, Edition13, Edition19, Edition30};
    if (CanUseSoftReset())
        SoftResetGameplay(ProjectTypeHelper::Is(DestroysVehicle));
    else
        Restart();
}

void RearWheelDrive::SoftResetGameplay(bool destroyCar) {
    if (hasReseted) return;
    if (ProjectTypeHelper::IsRacingGroup()) {
        // A race is ended as a flight, so it jumps first. Once in the air, Jump returns at once,
        // though the ramp's own two calls still run.
        if (auto* ramp = FindFirst<JumpTrigger>()) JumpAt(*ramp);
    } else if (!afterJump && !ShowsResultAfterSkip()) {
        return Restart();
    }
    // Has to follow the jump above, which switches on the flight particles and allows the boost;
    // this undoes both.
    EndFlight();
    runEnd.BookLanding();
    flying = false;
    ShowEnd(destroyCar);
    if (!GameManager::liveOps) runEnd.Book();
    if (destroyCar)
        DestroyVehicle();
    else
        Vibration::PlayMediumVibe();
    TryEnterWater();
    // Without live ops the booked result is shown. With them, a missing mission manager means a
    // bonus flight, failed missions mean a restart, and otherwise nothing more is started here.
    if (!GameManager::liveOps)
        StartRoutine(runEnd.Show(true), "WaitForEndGameplay");
    else if (const auto* missions = LiveOpsManager::Instance(); !missions)
        StartRoutine(EndBonusFlight(this));
    else if (missions->IsLiveOpsFail())
        Restart();
    OnResetTriggeredEvent.Raise();
}

void RearWheelDrive::EndFlight() {
    SetExhoustParticles(0);
    // From here on further calls to SoftResetGameplay return at once.
    hasReseted = true;
    sound.StopWind();
    allowInputBoost = false;
    DisableBoost();
    allowBoost = false;
    braking = true;  // contacts no longer start it
    if (flyParticles) flyParticles->SetActive(false);
    SetRidingParticles(false);
    landing = false;
}

void RearWheelDrive::ShowEnd(bool destroyCar) {
    const bool isJetPlane = ProjectTypeHelper::Is({Edition30});
    if (auto* camera = CameraMove::Instance()) {
        // An intact jet is framed at its own position and other vehicles at the runner's; a
        // destroyed jet and the on-foot group get no new target.
        if (isJetPlane && !destroyCar)
            camera->SetFinishTargetCameraPos(Position());
        else if (!isJetPlane && !ProjectTypeHelper::Is(OnFootGroup))
            camera->SetFinishTargetCameraPos(RunnerPosition());
        camera->SetState(CameraMove::State::finish);
        // Clearing updatePos is skipped for a destroyed jet alone.
        if (!isJetPlane || !destroyCar) camera->updatePos = false;
    }
    if (auto* lines = SpeedParticlesController::Instance()) lines->HideParticle();
}

void RearWheelDrive::DestroyVehicle() {
    Vibration::PlayHeavyVibe(true);
    // Either the vehicle stays as a blackened wreck with its parts loosened, or it is hidden
    // altogether.
    if (blackOnDestroy) {
        for (Renderer* renderer : renderers)
            if (renderer && renderer->Surface()) Blacken(*renderer);  // the flames keep their colour
        for (SceneObject* object : destroyObjects)
            if (object) object->SetActive(true);
        for (CarPart* part : destroyCarParts)
            if (part) part->EnableAndGetRigid();
    } else {
        // A kinematic body is no longer moved by forces or gravity, so the hidden vehicle stays
        // where it was destroyed.
        if (rigid) rigid->kinematic = true;
        for (Renderer* renderer : renderers)
            if (renderer) renderer->SetEnabled(false);
    }
    if (auto* sfx = SfxManager::Instance(); sfx && !destroyClips.empty())
        sfx->PlaySoundIfCan(destroyClips[Random::Shared().Range(0, int(destroyClips.size()))]);
    if (auto* particles = ParticleController::Instance())
        particles->PlayParticles(Position(), ParticleController::Type::destroyParticles);
}

/// Lit in the plainest way.
void RearWheelDrive::Blacken(Renderer& renderer) const {
    for (Material* material : renderer.OwnMaterials()) {
        if (!material) continue;
        // One lighting model is meant to remain, so the other four go off before Lambert comes on.
        for (const char* keyword :
             {"LIGHTING_UNLIT", "LIGHTING_VERTEXLIT", "LIGHTING_BLINNPHONG", "LIGHTING_ORENNAYAR"})
            material->DisableKeyword(keyword);
        material->EnableKeyword("LIGHTING_LAMBERT");
        material->EnableKeyword("_EMISSION");
        // Materials may use different shaders, so these properties are set where the shader has
        // them.
        if (material->Has("_LightMode")) material->SetFloat("_LightMode", 2);
        if (material->Has("_Shininess")) material->SetFloat("_Shininess", 1);
        if (material->Has("_ReflectionColor"))
            material->SetColor("_ReflectionColor", {20 / 255.0f, 20 / 255.0f, 20 / 255.0f, 1});
        material->SetColor("_Color", blackDestroyColor);
        if (material->Has("_FeatureMask")) UniversalShaderUtility::FeatureManager().UpdateMaterialInstance(material);
    }
}

void RearWheelDrive::TryEnterWater() {
    const LayerMask mask = Layers::Mask({"Water", "Default", "Ground"});
    // The ray starts 5 above the runner and is 8 long, so it finds water down to 3 below. The
    // first hit that is not skipped decides: solid ground ends the search without a splash.
    for (const Hit& below : Physics::RayAll(RunnerPosition() + Vector3(0, 5, 0), Vector3::Down, 8, mask)) {
        const bool isWater = below.collider->Host()->layer == WaterLayerValue();
        // Trigger volumes other than water are passed through, so a zone lying over the water does
        // not hide it.
        if (!isWater && below.collider->isTrigger) continue;
        if (below.collider->Above<RearWheelDrive>()) continue;  // its load or a roller
        if (isWater) EnableWaterVelocity(below.point);
        return;
    }
}

void RearWheelDrive::SlingshotShoot(int power) {
    forceInput = true;
    GameplayStart();
    // Replaces whatever velocity the start left: a power of 100 gives 15 m/s along z.
    rigid->SetVelocity({0, 0, power * 0.15f});
}
