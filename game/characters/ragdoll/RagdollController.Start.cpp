/*
 * Sends the rider on its way, with or without a run-up, and works out its forces and starting
 * speed from the upgrades. StartDriving reads the boosts, starts the ride clips and, for gliders,
 * the routine that later brings in trails, camera and falling pose. RunningStartEnd closes the
 * run-up and calls StartDriving itself. Callers set the body's velocity after the boosts are read,
 * because startingVelocity may be replaced there.
 */
#include "game/characters/ragdoll/RagdollController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/input/Input.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/Trail.h"
#include "game/characters/ragdoll/HeroParameterBoost.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/levels/LevelUpgrades.h"
#include "game/core/ui/ExtremeModeController.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"

using namespace engine;

void RagdollController::StartDriving() {
    SetBoostParameters();
    PlayRide();
    // Gliders get their trails from the routine, after the rotation delay; the others get them at
    // once.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup))
        StartRoutine(SetHandsInAfterStartCor(), "SetHandsInAfterStartCor");
    else
        ShowTrails();
}

void RagdollController::PlayRide() {
    if (!anim) return;
    if (ClipState* start = anim->State("Start")) {
        // Dividing by the time scale keeps the clip's pace in slow motion: a speed of 1 at half
        // time becomes 2. At a scale of 0.1 or less the clip keeps its speed, as the quotient
        // would grow without bound towards 0.
        if (Clock::TimeScale() > 0.1f) start->speed = speedStartAnim / Clock::TimeScale();
        anim->CrossFade("Start", 0.5f);
    }
    if (ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup)) return QueueFlyingLoop();
    const ClipState* ride = anim->State("RideLoop");
    if (!ride) return;
    const float fade = rideLoopCrossFadeDur > 0 ? std::max(rideLoopCrossFadeDur, ride->Length()) : 0.66f;
    rideLoopQueue ? anim->Queue("RideLoop", fade) : anim->CrossFade("RideLoop", fade);
}

void RagdollController::QueueFlyingLoop() {
    if (anim) anim->Queue(flyWaveHands ? "FlyWaveHandsLoop" : "FlyingLoop", 0.5f);
}

void RagdollController::ShowTrails() {
    if (!HasTrails()) return;
    for (Trail* trail : trails)
        if (trail) trail->emitting = true;
}

/// The hands come in some time after the flight has begun; from then on the player steers.
Routine RagdollController::SetHandsInAfterStartCor() {
    co_await Seconds(delayRotationAfterStart);
    for (ParticleSystem* particles : particlesAfterJump)
        if (particles) particles->emitting = true;
    ShowTrails();
    EnableCameraFPV();
    // The delay is read only now, after the first wait, so a change made in between counts. The
    // extra 0.1 s lets the input delay run out first: 0.5 gives a wait of 0.6, and 0 after a
    // run-up gives 0.1.
    co_await Seconds(delayInputAfterStart + 0.1f);
    // A player who already holds has started the flying clips, and the falling ones must not cut
    // in.
    if (bFlying || !anim || IsClipPlaying("ArmsIn")) co_return;
    // These clips end the start, so the next hold has to play its flying clips in full.
    bypasFirstFlyingChange = false;
    SetClipSpeed("ArmsIn", 1);
    SetClipSpeed("FallingLoop", 1);
    anim->Play("ArmsIn");
    anim->Queue("FallingLoop");
}

// What the upgrades give

void RagdollController::SetBoostParameters() {
    static constexpr EditionSet ByLevelUpgrades = ProjectTypeHelper::RagdollGroup | EditionSet{Edition17, Edition33};
    // The three readers below use this instance without a check of their own, so they must be
    // called from here. Editions in none of the branches keep the forces they were given.
    if (!CarParameterManager::Instance()) return;
    if (ProjectTypeHelper::Is({Edition04, Edition06}))
        ReadFlyingBoost();
    else if (ProjectTypeHelper::Is({Edition11}))
        ReadHeroBoost();
    else if (ProjectTypeHelper::Is(ByLevelUpgrades))
        ReadLevelUpgrades();
}

void RagdollController::ReadFlyingBoost() {
    const auto& tuning = CarParameterManager::Instance()->currentParameters;
    // The sideways part isn't touched. A boost of 10 with multipliers of 1.5 and 2 lifts by 30.
    flyingConstantForce.y = tuning.flyingBoost * performanceFlyBoostMultiplier * boostMultiplier;
    flyingConstantForce.z = tuning.speedAcceleratioForce;
    maxUpVelocity = tuning.maxUpVelocity;
    const auto* game = GameManager::Instance();
    // When the mode is forced, HandleJump has the say and the extreme mode is not asked.
    if (!game || !game->FORCE_HARD_MODE_IN_EDITOR) hardMode = ExtremeModeController::IsExtreme();
}

void RagdollController::ReadHeroBoost() {
    auto* levels = LevelSelectController::Instance();
    if (!levels) return;
    const auto& tuning = CarParameterManager::Instance()->currentParameters;
    const auto& level = levels->CurrentLevelSettings().superHeroParameters;
    // Tuning, level and hero multiply: 10 with 1.2 from the level and 1.5 from the hero gives 18.
    flyingConstantForce.y = tuning.flyingBoost * level.forceYMultiplier;
    flyingConstantForce.z = tuning.speedAcceleratioForce * level.forceZMultiplier;
    maxUpVelocity = tuning.maxUpVelocity;
    const bool isSinking = maxUpVelocity <= 0;  // only such a limit grows with the gravity
    // A limit of -2 with a gravity multiplier of 1.5 becomes -3, and a hero value of 0.5 then
    // doubles it to -6. A limit of 5 stays 5.
    if (isSinking) maxUpVelocity *= level.gravityMultiplier;
    if (const auto* hero = Get<HeroParameterBoost>()) {
        flyingConstantForce.y *= hero->flyingForceYMul;
        flyingConstantForce.z *= hero->flyingForceZMul;
        if (isSinking) maxUpVelocity *= 1 / hero->maxUpYvelocityMul;
    }
    // The limit itself counts: with a setting of 3, a loop count of 2 is still normal and 3 is
    // hard.
    hardMode = levels->TotalLoopCount() >= level.enableHardModeFromGameLoop;
}

static float BoostOfSelectedVehicle() {
    auto* roster = NewCarCounterManager::Instance();
    if (!roster || !roster->SelectedCarSettings().CanAddMoreBoost()) return 1;
    // A fifth of what the factor has above 1 is added: 3 gives 1.4, and 1 changes nothing.
    return 1 + 0.2f * (roster->SelectedCarSettings().addMoreBoostFactor - 1);
}

void RagdollController::ReadLevelUpgrades() {
    const LevelUpgrades* upgrades = LevelUpgrades::Ins;
    if (!upgrades) return;
    const float level = CarParameterManager::Instance()->AvgUpgradesLvl();
    // Replaces the whole force, sideways part included, unlike the two readers above.
    flyingConstantForce = upgrades->GetFlyingVelocity(level);
    auto* levels = LevelSelectController::Instance();
    // Must come before the power is read below. The value is shared, so whoever reads
    // PowerIndicator afterwards sees full power as well.
    if (ProjectTypeHelper::Is({Edition23, Edition28}) && levels && levels->CurrentSelectedLevelIndex() == 0)
        PowerIndicator::power = 1;
    const float power = ProjectTypeHelper::Is({Edition25}) ? 1.0f : float(PowerIndicator::power);
    // Boost and power multiply: 1.4 at half power gives 0.7 of the level's velocity.
    startingVelocity = isIgnoreStartingVelocity
                           ? Vector3()
                           : upgrades->GetStartingVelocity(level) * (BoostOfSelectedVehicle() * power);
}

// The run-up and what the vehicle asks for

void RagdollController::LeaveRunUp() {
    if (rigid) rigid->kinematic = false;
    isRunningStage = isRunning = false;
    delayInputAfterStart = 0;
}

// The order counts: leave the vehicle, free the body, read the boosts, and only then set the
// velocity they gave. Unlike the jump, no upward part is added.
void RagdollController::RunningStartEnd() {
    EnableRagdoll(false);  // a key alone hasn't taken it off the vehicle
    LeaveRunUp();
    StartDriving();
    if (rigid) rigid->SetVelocity(startingVelocity);
    StartIntoFlight();
    TellJump();
    auto* points = PointsManager::Instance();
    if (points && ProjectTypeHelper::Is({Edition17})) points->StartAddAirTimePoints();
    if (flyWaveHands) StartRoutine(StopWaving());
}

// Comes after PlayRide has started the same clip; the speed goes back to 1 and the fade is
// shorter.
void RagdollController::StartIntoFlight() {
    if (!anim) return;
    if (ClipState* start = anim->State("Start")) {
        start->speed = 1;
        anim->CrossFade("Start", 0.2f);
    }
    QueueFlyingLoop();
}

Routine RagdollController::StopWaving() {
    co_await Seconds(3);
    flyWaveHands = false;
    fallingRotation = Quaternion::Euler(fallingAngleX(), 0, 0);
    flyingRotationEuler = {flyingAngleX(), 0, 0};
    // Forced, because the player may not have changed the hold in these three seconds and the
    // waving clip would go on. Both attitudes are renewed first, and the roll starts from zero
    // again.
    SetFlying(Input::Pointer().held, true);
}

void RagdollController::TellJump() {
    onStartJumpActon.Raise();
    OnStartJumpEvent.Raise();
}

void RagdollController::SetParametersAnim() {
    if (!useUpAndDownAnim || !anim) return;
    SetClipSpeed("UpAndDown", speedUpAndDownAnim);
    anim->CrossFade("UpAndDown", 0.5f);
}

// Adds to the velocity along the host's facing and doesn't replace it: a factor of 5 makes a
// vehicle 5 metres per second faster. Gliders and ragdolls are left alone.
void RagdollController::SetVelocity(float boostFactor) {
    if (!rigid || ProjectTypeHelper::Is(ProjectTypeHelper::GliderGroup | ProjectTypeHelper::RagdollGroup)) return;
    rigid->SetVelocity(rigid->Velocity() + Host()->Forward() * boostFactor);
}
