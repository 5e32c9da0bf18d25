/*
 * Builds the scene in which the fight tests take place: a started run, the shared rules and two
 * complete fighters with life bars, clips and ragdolls. Place assembles each fighter from bare
 * objects, and the constructor then runs five frames so that their components have started before
 * a test acts. The static helpers read a fighter's life, bar and current clip.
 */
#pragma once
#include "engine/ui/UiImage.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterLifeController.h"
#include "game/characters/fight/FighterParameters.h"
#include "tests/support/Boards.h"
#include "tests/support/StartedRun.h"

/// A move whose impact comes after `delay` seconds; those with one are attacks.
inline FightingFigure::AnimationInfo Move(const std::string& name, float length, float delay = 0) {
    FightingFigure::AnimationInfo move;
    move.animClip = engine::Make<engine::AnimationClip>(name, length);
    move.actionDelay = delay;
    move.isAHit = delay > 0;
    return move;
}

/// The player's fighter and an opponent who stands still, 1.8 m apart, in a run under way.
struct Fight {
    // Declared first, so that the run is started before the constructor places anyone.
    StartedRun run;
    GlobalPlayerFighterParameters* rules;
    FighterController *player, *opponent;

    Fight() {
        rules = engine::SceneObject::Create("Rules")->Add<GlobalPlayerFighterParameters>();
        // Each ragdoll is thrown away from the other fighter: the player stands at z = -0.9 and
        // flies towards negative z, the opponent the other way.
        rules->playerRagdollForce = {0, 3, -8};
        rules->bossRagdollForce = {0, 3, 8};
        player = Place("Player", -0.9f);
        opponent = Place("Opponent", 0.9f);
        RunFrames(5);
    }

    static FighterLifeController& Life(const FighterController* fighter) { return *fighter->fighterHealthController; }
    static float Bar(const FighterController* fighter) { return Life(fighter).healthBar->fill; }
    static std::string Playing(const FighterController* fighter) { return fighter->currentAnimInfo->animClip->name; }

private:
    static FighterController* Place(const std::string& name, float z) {
        using namespace engine;
        SceneObject::Create(name + "Bar")->Add<UiImage>();
        SceneObject* root = SceneObject::Create(name);
        // Kept inactive while its parts are put together, so that nothing starts before the
        // references below are set.
        root->SetActive(false);
        root->SetPosition({0, 0, z});
        auto* fighter = root->Add<FighterController>();
        if (name == "Player") fighter->fighterParameters = root->Add<FighterParameters>();
        auto* life = root->Add<FighterLifeController>();
        life->healthBarName = name + "Bar";
        fighter->fighterHealthController = life;
        fighter->anim = SceneObject::Create("Figure", root)->Add<ClipPlayer>();
        SceneObject::Create("Sweat CFXM", fighter->anim->Host());
        // The figure and the ragdoll both have a Hip. This one is 1 m up, and the knock-out test
        // expects the ragdoll's body near that height.
        SceneObject::Create("Hip", fighter->anim->Host())->SetLocalPosition({0, 1, 0});
        fighter->ragdollObject = SceneObject::Create("Ragdoll", root);
        fighter->ragdollMainRigid = Thing("Hip", fighter->ragdollObject).Ball(0.1f).Dynamic(2).Place()->Get<Body>();

        SceneObject* fist = SceneObject::Create("Fist", root);
        for (const char* hit : {"Hit0", "Hit1", "Hit2", "Hit3"}) {
            // An impact at 0.2 s of 0.6 s lets a test look just before it and just after.
            fighter->hitAnimInfo.push_back(Move(hit, 0.6f, 0.2f));
            fighter->hitAnimInfo.back().actionPosition = fist;
        }
        fighter->damageAnimInfo = {Move("Damage0", 0.4f), Move("Damage1", 0.4f)};
        fighter->dodgeAnimInfo = {Move("Dodge", 0.4f)};
        fighter->idleAnimInfo = Move("Idle", 1);
        fighter->winAnimInfo = Move("Win", 1);
        fighter->blockEnableAnimInfo = Move("Block", 0.2f);
        fighter->blockDisableAnimInfo = Move("Unblock", 0.2f);
        root->SetActive(true);
        return fighter;
    }
};
