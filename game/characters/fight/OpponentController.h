#pragma once
#include "game/characters/fight/FightingFigure.h"

/// One of a sparring pair: both attack by themselves, take or dodge the other's hits and lose no life.
class OpponentController : public FightingFigure {
public:
    engine::Ref<OpponentController> targetOpponent;
    engine::Ref<engine::AudioSource> audioSource;  ///< optional

    void DoAHit(int index) { Do(State::attacking, hitAnimInfo, index); }
    void DoADodge(int index) { Do(State::dodging, dodgeAnimInfo, index); }
    void DoADamage(int index);
    void ChangeBlendShape(float delta) override;

    void OnStart() override { DoIdle(); }
    void OnUpdate() override { Act(); }

private:
    DESCRIBED;

    FightingFigure* Opponent() const override { return targetOpponent; }
    void HandleControlls() override;
    void ReactToOpponent() override;
    void Accompany(const AnimationInfo& info) override;
    void CorrectDistance(float speed, float distance) override;

    void AttackByItself();
    engine::Routine PlayParticleLater(engine::Ref<engine::ParticleSystem> particle, float delay);
    engine::Routine DamageTranslate();

    double lastOpponentHitStartTime = -1;  ///< of the attack that it has noticed
    bool waitForHit = false;               ///< and not yet answered
};
