/*
 * Adds effects, sounds and vibration to a move, and swaps the figure for a ragdoll at the
 * knock-out. Accompany plays them at once or after the move's actionDelay, so they fall on the
 * impact, where the opponent's state decides between a hit and a block. SetUpRagdoll must have
 * gathered the bones and bodies before SetRigidRagdoll copies the pose and lets them go.
 */
#include "game/characters/fight/FighterController.h"

#include "engine/render/effects/ParticleSystem.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/GlobalPlayerFighterParameters.h"
#include "game/characters/ragdoll/Bones.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/utils/DrawIndex.h"
#include "game/core/utils/Vibration.h"

using namespace engine;

void FighterController::Accompany(const AnimationInfo& info) {
    // FighterLifeController reads this later to place the score at the attack's marker.
    if (info.isAHit) lastHitAnimInfo = &info;
    if (info.actionDelay > 0)
        StartRoutine(PlayActionLater(&info), "PlayActionLater");
    else
        PlayActionSfxAndFx(info);
}

// The info is held by pointer during the wait, so it has to outlive the delay.
Routine FighterController::PlayActionLater(const AnimationInfo* info) {
    co_await RealSeconds(info->actionDelay);
    PlayActionSfxAndFx(*info);
}

/// The fighter may have gone over to another move since, which decides whether anything is seen.
void FighterController::PlayActionSfxAndFx(const AnimationInfo& info) {
    // The current move only decides whether there is a marker; its place still comes from the move
    // that started this.
    const SceneObject* marker = currentAnimInfo->actionPosition ? info.actionPosition : nullptr;
    // Read at the impact, not at the start of the attack, so a block raised in between still
    // counts. Without a marker a hit is handled as unblocked.
    const bool isBlocked = marker && info.isAHit && targetOpponent && targetOpponent->state == State::block;
    if (isBlocked) {
        PlayBlockParticle(*marker);
        Vibration::PlayLightVibe();
    } else if (marker) {
        PlayParticle(*marker);
    }
    if (SfxManager::AudioEnabled()) isBlocked ? PlayBlockSfx() : PlaySfx(info);
    if (info.isAHit) Vibration::PlayMediumVibe();
}

static void PlayAt(SceneObject* effect, const Vector3& position, const Quaternion& rotation) {
    if (!effect) return;
    effect->SetPose(position, rotation);
    if (auto* particles = effect->Get<ParticleSystem>()) particles->Play();
}

/// On the line x = 0, along which the fight goes.
void FighterController::PlayParticle(const SceneObject& marker) {
    if (particlesContainer.empty()) return;
    // Turns down the effect shown last. The index starts at -1, so the first draw excludes none.
    const auto isAnother = [&](int index) { return index != lastRandomParticleIndex; };
    lastRandomParticleIndex = DrawIndex(particlesContainer.size(), isAnother);
    const Vector3 place = marker.Position();
    PlayAt(particlesContainer[lastRandomParticleIndex], {0, place.y, place.z}, marker.Rotation());
}

void FighterController::PlayBlockParticle(const SceneObject& marker) {
    // This runs on the attacker, so it is the attacker's own life controller that is told; there a
    // block by the player scores and pushes the player back.
    if (fighterHealthController) fighterHealthController->SuccessfullBlock();
    PlayAt(blockParticleTrans, marker.Position(), marker.Rotation());
}

void FighterController::PlaySfx(const AnimationInfo& info) {
    if (!info.sfxClip) return;
    audioSource->SetClip(info.sfxClip);
    audioSource->pitch = info.isAHit ? Random::Shared().Range(0.85f, 1.05f) : 1;
    audioSource->Play();
}

void FighterController::PlayBlockSfx() {
    if (blockClips.empty()) return;
    audioSource->SetClip(blockClips[DrawIndex(blockClips.size())]);
    audioSource->Play();
}

/// Of the opponent, over its running move.
void FighterController::PlayHitSHake() {
    if (IsPlayer() || !useHitShakeAnim) return;
    // The height of the attack's marker picks the clip: with the limit at 2.4, an impact at 2.5
    // takes the high one. No attack or no marker counts as low.
    const AnimationInfo* attack = targetOpponent ? targetOpponent->currentAnimInfo : nullptr;
    const bool isHigh =
        attack && attack->actionPosition && attack->actionPosition->Position().y > hitShakeSeparationPositionY;
    AnimationClip* shake = isHigh ? hitShake2AnimClip : hitShake1AnimClip;
    if (!shake) return;
    // Blend addresses the clip by its name, so it has to be added first.
    anim->Add(shake);
    anim->Blend(shake->name, 0.5f, 0.033f);
}

// The knock-out

void FighterController::SetUpRagdoll() {
    if (!ragdollObject) return;
    ragdollObject->SetActive(false);
    // Both lists use the same filter, because SetRigidRagdoll copies the pose from one to the
    // other.
    ragdollChilds = Bones::Below(*ragdollObject, Bones::IsEffect);
    animationChilds = Bones::Below(*anim->Host(), Bones::IsEffect);
    for (SceneObject* bone : ragdollChilds) {
        Body* body = bone->Get<Body>();
        if (!body) continue;
        // Kinematic bodies do not answer to forces, which holds the ragdoll still until
        // Bones::Release.
        body->kinematic = true;
        ragdollChildsRigids.push_back(body);
    }
}

void FighterController::SetRigidRagdoll() {
    // A second call would copy the pose and push the ragdoll again. The flag also tells FightRing
    // to stop holding this fighter.
    if (physicRagdollEnabled || !ragdollObject) return;
    physicRagdollEnabled = true;
    // Copied before the figures are swapped, so that the ragdoll appears in the pose the animated
    // one had.
    Bones::CopyPose(animationChilds, ragdollChilds);
    ragdollObject->SetActive(true);
    anim->Host()->SetActive(false);
    // Has to precede the impulse, which a kinematic body would ignore.
    Bones::Release(ragdollChildsRigids, {}, {});
    const auto* forces = GlobalPlayerFighterParameters::Instance();
    if (!forces || !ragdollMainRigid) return;
    ragdollMainRigid->AddForce(Host()->DirectionToLocal(forces->GetRagdollForce(IsPlayer())), ForceMode::Impulse);
}
