/*
 * Takes the rider from creation through the ride and its jumps to a crash or the finish. OnCreate
 * finds the racer above, passes it the turning limits and switches the effects off;
 * GameplayStarted brings trails and sounds to life. Each frame then smooths the racer's motion,
 * reacts to slopes and picks a riding loop or a lean. The flags isInGameJumpActive,
 * isStopIdleAnimActive and isEndAnimPlaying, shared with the clip, leaning and sound methods,
 * settle who may use the clip player.
 */
#include "game/racing/rider/PlayerAnimController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/Trail.h"
#include "game/characters/ragdoll/RagdollAudio.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/particles/ParticlesEnabler.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/utils/Extensions.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/variants/ObjectsPerLevel.h"
#include "game/racing/pit_stop/PitStopWheel.h"
#include "game/racing/rider/PlayerVehiclePart.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/BaseAnimController.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/triggers/JumpTrigger.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;
using Game::Character::CharacterManager;

/// In all others a riding loop that was chosen by speed is the whole pose.
static constexpr EditionSet LeansOverChosenLoops{Edition41, Edition43, Edition45};

static void SetEmitting(const Refs<Trail>& trails, bool on) {
    for (Trail* trail : trails)
        if (trail) trail->emitting = on;
}

static void ShowSlope(const Refs<SceneObject>& objects, const Refs<ParticlesEnabler>& particles, bool on) {
    SetAllActive(objects, on);
    for (ParticlesEnabler* group : particles)
        if (group) on ? group->EnableParticles() : group->DisableParticles();
}

static void SetPlaying(const Refs<ParticleSystem>& systems, bool on) {
    for (ParticleSystem* system : systems)
        if (system) on ? system->Play(false) : system->Stop();
}

Curve PlayerAnimController::FastTurnCurve() {
    return Extensions::AsLinear(Curve::Flat({{0, 0.5f}, {0.4f, 1.75f}, {0.6f, 1.75f}, {1, 0.5f}}));
}

// The start

void PlayerAnimController::OnCreate() {
    // Opponents leave the instance alone, or the last one created would pass for the player.
    if (!itsOpponent()) instance = this;
    ForceShowSlideParticles = false;
    gameplayAnim = Above<BaseAnimController>();
    // The frame methods use gameplayAnim unchecked and rely on this component being off without a
    // racer.
    if (gameplayAnim)
        ConfigureRacer();
    else
        SetEnabled(false);
    CollectSlideParticles();
    CollectColliders();
    // FollowSlope switches these only when the slope changes, so whatever the scene left on would
    // otherwise stay on over level ground.
    ShowSlope(slopes.uphillObjects, slopes.uphillParticles, false);
    ShowSlope(slopes.downhillObjects, slopes.downhillParticles, false);
    SetEmitting(trails, false);
    SetEmitting(jump.jumpTrails, false);
    SetPlaying(jump.jumpParticles, false);
    if (auto* game = GameManager::Instance())
        game->OnGameplayStart.Subscribe(this, &PlayerAnimController::GameplayStarted);
    // Comes last, so that racer, shapes and slide particles are in place for the setup.
    InitGameplayAnim();
}

void PlayerAnimController::ConfigureRacer() {
    gameplayAnim->clampInAxisY = turning.clampInAxisY;
    gameplayAnim->rotateMaxAxisY = turning.maxRotAxisY;
    gameplayAnim->rotateUseAxisZ = turning.rotateInAxisZ;
    gameplayAnim->rotateMultiplierAxisZ = turning.multiplierAxisZ;
    gameplayAnim->rotateMaxAxisZ = turning.maxRotAxisZ;
    gameplayAnim->playerObjectName = ObjectName();
    // Wheels that were listed by hand are kept; only an empty list is filled by searching below,
    // inactive ones included.
    if (pitStopWheels.empty())
        for (PitStopWheel* wheel : AllBelow<PitStopWheel>(Inactive::Include)) pitStopWheels.emplace_back(wheel);
    gameplayAnim->InitPitStopWheels(pitStopWheels);
}

void PlayerAnimController::CollectColliders() {
    // Emptied first because CharacterLoaded calls this again, which would list the shapes twice.
    allColliders.clear();
    for (Collider* shape : AllBelow<Collider>(Inactive::Include)) allColliders.emplace_back(shape);
}

void PlayerAnimController::InitGameplayAnim() {
    if (!gameplayAnim) return;
    gameplayAnim->OnGameplaySpeedChangeEvent.Subscribe(this, &PlayerAnimController::PlayerGameplayChangeSpeed);
    gameplayAnim->OnMetaAnimStartEvent.Subscribe(this, &PlayerAnimController::PlayMetaAnim);
}

void PlayerAnimController::OnStart() {
    InitFollowObjects();
    const auto* characters = CharacterManager::Instance();
    if (!characters || !characters->IsCharacterContaignerLoaded)
        CharacterManager::CharacterLoadedEvent.Subscribe(this, &PlayerAnimController::CharacterLoaded);
    // The event after a JumpTrigger's jump ends the ride by the same way as a crash.
    JumpTrigger::OnAfterJumpEvent.Subscribe(this, &PlayerAnimController::PlayerCrashed);
    if (HasSlideClips()) PlaySlideParticles();
}

void PlayerAnimController::CharacterLoaded(Game::Character::CharacterContaigner* character) {
    playerAudio = character ? character->Below<RagdollAudio>() : nullptr;
    // The character may bring shapes of its own, so the list from OnCreate is out of date.
    if (character) CollectColliders();
}

void PlayerAnimController::GameplayStarted() {
    if (!itsOpponent()) {
        if (auto* points = PointsManager::Instance(); points && canAddDriftPoints) points->SetEnabled(true);
        // Starts the loop silent and at its lowest pitch, since UpdateSlideSound only adjusts a
        // loop and doesn't start one.
        StartSlideSound(slideEffects.slideSoundPitchMinMax.x, 0);
        StartRideSound();
    }
    isGameplayStarted = true;
    SetEmitting(trails, true);
}

void PlayerAnimController::StartRideSound() {
    // Done for the whole list, though a single source is picked below, so that the others don't
    // start by themselves when activated.
    for (AudioSource* source : riding.rideSources)
        if (source) source->loop = true, source->playOnActivate = false;
    // An empty list gives null, and the ride stays without this sound.
    ridePlayedSource = Quorvane::PickRandom(riding.rideSources).value_or(nullptr);
    if (!ridePlayedSource) return;
    // Begins at the volume for standing; OnUpdate then sets it by speed, and to 0 in a jump.
    ridePlayedSource->volume = riding.rideSoundVolume.Evaluate(0);
    ridePlayedSource->pitch = Extensions::Random(riding.rideSoundPitchRange);
    ridePlayedSource->Play();
}

// The ride

void PlayerAnimController::OnUpdate() {
    // Goes first, because slopes and leans both read the values it smooths.
    FollowRacer();
    FollowSlope();
    // Stands before the test for the start, so these nodes already turn while the race is waiting
    // to begin.
    for (AdditionalRotateTransformParams& node : additionalRotateTrans)
        node.RotateToDirection(Host(), playerMover ? playerMover->Host() : nullptr);
    if (!isGameplayStarted) return;
    if (ridePlayedSource)
        ridePlayedSource->volume =
            isInGameJumpActive ? 0 : riding.rideSoundVolume.Evaluate(gameplayAnim->gameplayAnimSpeedMinMaxFactor01);
    // The standing and end clips have the player to themselves; a riding loop chosen now would
    // fade them out.
    if (isStopIdleAnimActive || isEndAnimPlaying) return;
    // CheckRideFastAnim doesn't just ask, it also starts the loop. While the racer isn't playing
    // it is skipped, and LeanIntoBends lets the slide fade to zero.
    const bool isLoopChosen = gameplayAnim->isPlayingAnim && CheckRideFastAnim();
    // In the other editions a chosen loop skips LeanIntoBends, and with it the update of slide
    // particles, drift points and slide sound.
    if (!isLoopChosen || ProjectTypeHelper::Is(LeansOverChosenLoops)) LeanIntoBends();
}

void PlayerAnimController::FollowRacer() {
    // Closes 40 % of the gap in a frame of 0.01 s, which takes out jitter yet lags little.
    const float share = DeltaTime() * 40;
    const auto follow = [share](auto& value, const auto& target) { value = Lerp(value, target, share); };
    follow(playerDownUpWorldAngle, gameplayAnim->PlayerDownUpWorldAngle);
    follow(playerLocalVelocty, gameplayAnim->PlayerLocalVelocity);
    follow(playerAngularVelocity, gameplayAnim->PlayerAngularVelocity);
    follow(gameplayAngularVelocity, gameplayAnim->GameplayAngularVelocity);
}

void PlayerAnimController::FollowSlope() {
    // With thresholds of -5 and 5, an angle of -8 is uphill, 8 is downhill, and what lies between
    // is level.
    const bool isUphill = playerDownUpWorldAngle < slopes.upAndDownAngleTreshold.x;
    const bool isDownhill = playerDownUpWorldAngle > slopes.upAndDownAngleTreshold.y;
    if (std::exchange(isGoingToUphill, isUphill) != isUphill)
        ShowSlope(slopes.uphillObjects, slopes.uphillParticles, isUphill);
    const bool changed = std::exchange(isGoingToDownhill, isDownhill) != isDownhill;
    if (changed) ShowSlope(slopes.downhillObjects, slopes.downhillParticles, isDownhill);
    // Downhill the camera is told in each frame, since the speed can cross 0.3 on the way;
    // elsewhere once, when the descent ends.
    if (itsOpponent() || !(changed || isDownhill)) return;
    if (auto* camera = CameraMove::Instance())
        camera->SetSpeedParticles(isDownhill && gameplayAnim->gameplayAnimSpeedFromZeroFactor01 > 0.3f);
}

// A jump on the road

void PlayerAnimController::SetPreJumpStatus() {
    // Until the jump starts, PlayerGameplayChangeSpeed ignores changes of speed, so slowing down
    // before the ramp doesn't bring on the standing clips.
    isInPreJumpStatus = true;
    if (gameplayAnim) gameplayAnim->SetPreJumpStatus(true);
}

void PlayerAnimController::SetJumpInGameStartStop(bool status) {
    // A repeated call must not restart clips, particles and sounds.
    if (status == isInGameJumpActive) return;
    // Set before the rest, because AccompanyJump reads the flag and not the argument.
    isInGameJumpActive = status;
    isInPreJumpStatus = false;
    if (gameplayAnim) gameplayAnim->SetPreJumpStatus(false);
    SetPlaying(jump.jumpParticles, status);
    if (!itsOpponent()) AccompanyJump();
    const std::string& clip = status ? jump.inGameStartJumpAnim : jump.inGameEndJumpAnim;
    if (Has(clip)) {
        lastRideLoopAnim.clear();  // the fade ends it
        FadeTo(clip);
    }
    // Landing counts as a hit on each registered part, with no shape that struck it.
    if (!status)
        for (PlayerVehiclePart* part : vehicleParts)
            if (part) part->DoHit(nullptr, false);
    // The two sets of trails take turns: one draws in the air, the other on the road.
    SetEmitting(jump.jumpTrails, status);
    SetEmitting(trails, !status);
    if (gameplayAnim) gameplayAnim->SetInGameJumpStatus(status);
}

void PlayerAnimController::AccompanyJump() {
    // Steering gets its own factor in the air and goes back to 1 on landing.
    if (playerMover) playerMover->externalMoveSpeedFactor = isInGameJumpActive ? jump.jumpSteeringFactor : 1;
    if (isInGameJumpActive) {
        if (playerAudio) playerAudio->Rc_InGameJumpAction();
    } else if (auto* sounds = SfxManager::Instance()) {
        sounds->PlaySound(SfxManager::ClipType::slap, 0.7f, Random::Shared().Range(0.8f, 1.1f));
    }
}

void PlayerAnimController::RegisterVehiclePart(PlayerVehiclePart* part) {
    // A part listed twice would be hit twice on landing.
    if (std::find(vehicleParts.begin(), vehicleParts.end(), part) == vehicleParts.end())
        vehicleParts.emplace_back(part);
}

// The end

bool PlayerAnimController::IsCrashed() const {
    // A rider without a racer doesn't count as crashed.
    return gameplayAnim && gameplayAnim->IsDestroyed();
}

void PlayerAnimController::PlayerCrashed() {
    // Off first, so that OnUpdate doesn't start the loops and effects again that are stopped
    // below. The racer is told last, when the rider has let go of everything.
    SetEnabled(false);
    StopRiding();
    if (playerAnim) playerAnim->Stop();
    SetSlideParticlesAndSound(true);
    SetEmitting(trails, false);
    if (gameplayAnim) gameplayAnim->OnPlayerCrashed();
}

void PlayerAnimController::PlayMetaAnim(bool win, int) {
    // The first result stands and later ones are ignored. The flag also makes OnUpdate leave the
    // clip player alone and SwitchSlideClip refuse a new sound.
    if (std::exchange(isEndAnimPlaying, true)) return;
    SetSlideParticlesAndSound(true);
    StopRiding();
    const std::string clip = Quorvane::PickRandom(win ? endHappyAnims : endSadAnims).value_or("");
    // Without a usable clip the sounds and effects have still ended, but no new pose begins.
    if (clip.empty() || !Has(clip)) return;
    playerAnim->SetEnabled(true);  // it stands still while the rider leans
    playerAnim->Play(clip);
}

void PlayerAnimController::StopRiding() {
    // Before the return below, so that the idle routine also ends for riders without a ride sound.
    StopRoutine(idle);
    if (!ridePlayedSource) return;
    ridePlayedSource->volume = riding.rideSoundVolume.Evaluate(0);
    ridePlayedSource->Stop();
}

DESCRIBE(PlayerAnimController::FollowObject) {
    FIELDS(follower, rightTargetTrans, rightTargetCurve, leftTargetTrans, leftTargetCurve, onlyWhenZero,
           onlyWhenZeroSpeed);
}
DESCRIBE(PlayerAnimController::AdditionalRotateTransformParams) {
    FIELDS(transform, rotateSpeed, rotationOffset, inverseDirection, copyMoverRotation, moverRotationMultiplier);
}
DESCRIBE(PlayerAnimController::Turning) {
    FIELDS(clampInAxisY, maxRotAxisY, rotateInAxisZ, multiplierAxisZ, maxRotAxisZ);
}
DESCRIBE(PlayerAnimController::Slopes) {
    FIELDS(upAndDownAngleTreshold, uphillAndDownhillFromStart, uphillObjects, downhillObjects, uphillParticles,
           downhillParticles);
}
DESCRIBE(PlayerAnimController::Riding) {
    FIELDS(rideLoopAnim, rideFastLoopAnim, rideFastUphillAnim, rideFastDownhillAnim, useRideBlendByGameSpeed,
           useRideBlendWithNormalizeCrossFade, rideBlendNormalizedOffset, rideBlendUsedAnims, rideSources,
           rideSoundPitchRange, rideSoundVolume);
}
DESCRIBE(PlayerAnimController::Jump) {
    FIELDS(inGameStartJumpAnim, inGameJumpAnim, inGameEndJumpAnim, jumpSteeringFactor, jumpParticles, jumpTrails);
}
DESCRIBE(PlayerAnimController::Standing) {
    FIELDS(stopIdleAnim, stopIdleCrossFadeTime, useStopIdleLoopAnims, stopIdleLoopAnimsAfter, stopIdleLoopCrossFadeTime,
           minSpeedToIdleAnim);
}
DESCRIBE(PlayerAnimController::Sliding) {
    FIELDS(rideSlideLeftAnim, rideSlideRightAnim, rideSlideIncreaseSpeed, rideSlideDecreaseSpeed, rideSlideByVel,
           useSlideFactorSum, useSlideWithBlend, useSlideOnlyOnInput, useSlideFactorBasedOnRotCurve,
           slideFactorRotCurveMultiplier, slideFactorRotTrans, slideFactorRotTransAngle, playerToGameplayFactor,
           minMaxFixCurve);
}
DESCRIBE(PlayerAnimController::SlideEffects) {
    FIELDS(slideParticlesParent, slideParticlesParent2, slideParticlesAlpha, slideParticlesAlphaMultiplier,
           slideSoundClip, slideSoundPitchMinMax, slideSoundVolumeMax, slideSoundFactoreCurve);
}
DESCRIBE(PlayerAnimController::Tilting) {
    FIELDS(rideTiltLeftAnim, rideTiltRightAnim, rideTiltIncreaseSpeed, rideTiltDecreaseSpeed, rideTiltByVel);
}
DESCRIBE(PlayerAnimController, Component) {
    FIELDS(playerAnim, playerMover, playerObjectsPerLevel, canAddDriftPoints, trails, pitStopWheels, turning, slopes,
           riding, jump, standing, endHappyAnims, endSadAnims, sliding, slideEffects, tilting, followObjects,
           additionalRotateTrans);
    OPERATIONS(PlayerCrashed);
}
