#pragma once
#include "game/characters/fight/FightingFigure.h"
#include "game/characters/ragdoll/Bones.h"

class FighterLifeController;
class FighterParameters;

/// One of the two fighters of a level: the player's, who has `fighterParameters`, or the opponent.
/// An attack reaches the other one at its impact, who takes it, blocks it, dodges it or hits back.
class FighterController : public FightingFigure {
public:
    enum class Skin : int32_t { bright, dark, glove_or_shoe };

    Skin fighterSkin = Skin::bright;
    float startAutoPlayDelay = 1.5f;  ///< seconds before the first attack by itself
    engine::Ref<FighterController> targetOpponent;
    engine::Ref<FighterParameters> fighterParameters;
    engine::Ref<FighterLifeController> fighterHealthController;
    Moves hit2AnimInfo;
    AnimationInfo winAnimInfo, blockEnableAnimInfo, blockDisableAnimInfo;
    float autoDodgeChance = 0.5f;  ///< of the opponent; from the player's upgrades

    // Impacts
    std::vector<engine::Ref<engine::SceneObject>> particlesContainer;  ///< one of them shows each hit
    engine::Ref<engine::SceneObject> blockParticleTrans;
    std::vector<engine::Ref<engine::AudioClip>> blockClips;
    bool useHitShakeAnim = true;
    engine::Ref<engine::AnimationClip> hitShake1AnimClip, hitShake2AnimClip;  ///< for low hits and high ones
    float hitShakeSeparationPositionY = 2.4f;

    // The end
    engine::Ref<engine::SceneObject> ragdollObject;  ///< built like the animated figure; hidden until the knock-out
    engine::Ref<engine::Body> ragdollMainRigid;

    bool forceQueueBlockAnim = false;  ///< a block begins in the next frame of the run
    bool forcedHit = false;            ///< the opponent's next move is a counter-attack
    bool forceWinAnim = false;
    bool physicRagdollEnabled = false;
    const AnimationInfo* lastHitAnimInfo = nullptr;  ///< the last attack played

    FighterController();
    /// Null when no scene has one.
    static FighterController* FindPlayer();

    bool IsPlayer() const;
    bool IsBlocking() const { return forceQueueBlockAnim || state == State::block; }
    /// The current move's clip is one of the dodges'.
    bool Dodging() const;
    bool IsCurrentAnimationProgressReached(float progress) const;
    /// In 0..maxIndex; of the other parity only when there is none of the wanted one.
    static int GetRandomIndex(bool even, int maxIndex);

    // Attacking
    void DoAHit(int hitIndex) { Attack(hitAnimInfo, hitIndex); }
    void DoAHit2(int hitIndex) { Attack(hit2AnimInfo, hitIndex); }
    /// Even and odd moves in turn.
    void Button_DoAHit() { AttackInTurn(hitAnimInfo, evenHit); }
    void Button_DoAHit2() { AttackInTurn(hit2AnimInfo, evenHit2); }
    void Button_DoASpecialHit() { DoASpecialHit(); }
    void Button_DoABlockStart() { forceQueueBlockAnim = true; }
    void Button_DoABlockEnd();

    // Being attacked
    void TryToTakeHit(float hitActionDelay);
    void DoADodge(int dodgeIndex);
    void DoADamage();
    void DoADamage(int damageIndex);
    /// Knocked back by a share of the usual distance.
    void BackForceTranslate(float shiftFactor);

    /// The winner's move, as soon as the current one has ended.
    void QueueWinAnim() { forceWinAnim = true; }
    /// Knocked out: the figure becomes a ragdoll and flies off.
    void SetRigidRagdoll();
    void EnableRagdoll() { SetRigidRagdoll(); }

    void OnStart() override;
    void OnUpdate() override;
    void OnTriggerStay(engine::Collider& other) override;

private:
    DESCRIBED;

    FightingFigure* Opponent() const override { return targetOpponent; }
    void HandleControlls() override;
    void Accompany(const AnimationInfo& info) override;

    engine::Routine SetUp();
    void TryToInitOpponent();
    void SetUpRagdoll();

    bool IsInAttack() const { return currentAnimInfo && currentAnimInfo->isAHit; }
    void Attack(const Moves& hits, int index);
    void AttackInTurn(const Moves& hits, bool& wasEven);
    void AttackByItself();
    engine::Routine EndCounterAttack(float delay);

    engine::Routine TryToTakeHitCor(float hitActionDelay);
    void TakeHit();
    void TakeHitAsPlayer();
    void TakeHitAsOpponent();
    engine::Routine TranslateBack(float shiftFactor);

    engine::Routine PlayActionLater(const AnimationInfo* info);
    void PlayActionSfxAndFx(const AnimationInfo& info);
    void PlayParticle(const engine::SceneObject& marker);
    void PlayBlockParticle(const engine::SceneObject& marker);
    void PlaySfx(const AnimationInfo& info);
    void PlayBlockSfx();
    void PlayHitSHake();

    bool evenHit = false, evenHit2 = false;
    int forceHitCounter = 0;  ///< hits taken since the last counter-attack
    int lastDamageIndex = -1, lastRandomParticleIndex = -1;
    bool bypassFirstAutoHit = true;
    float currentDamageShiftDistance = 0, currentDamageShiftSpeed = 0;
    engine::RoutineHandle translateCor;
    engine::Ref<engine::AudioSource> audioSource;
    Bones::List ragdollChilds, animationChilds;
    std::vector<engine::Ref<engine::Body>> ragdollChildsRigids;
};
