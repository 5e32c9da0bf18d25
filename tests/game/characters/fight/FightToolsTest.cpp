#include <gtest/gtest.h>

#include "engine/render/FigureRenderer.h"
#include "game/characters/fight/BarFollow.h"
#include "game/characters/fight/CameraMoveFightMode.h"
#include "game/characters/fight/CounterPunch.h"
#include "game/characters/fight/DazedRival.h"
#include "game/characters/fight/FightRing.h"
#include "game/characters/fight/FighterButton.h"
#include "game/characters/fight/FighterDependentObject.h"
#include "game/characters/fight/OpponentController.h"
#include "game/characters/fight/SetRandomRotation.h"
#include "game/level/props/Rotate.h"
#include "tests/game/characters/fight/Fight.h"
#include "tests/support/CameraRig.h"

using namespace engine;
using State = FighterController::State;

TEST(FighterParameters, GrowWithTheUpgradesUntilTheRun) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Rules", "components": [{"type": "GlobalPlayerFighterParameters", "maxHP": 5}]})";
    economy.Open();
    auto* mesh = SceneObject::Create("Mesh")->Add<FigureRenderer>();
    auto* glove = SceneObject::Create("Glove");
    glove->SetLocalScale(Vector3::One * 0.5f);
    auto* fighter = Placed<FighterParameters>(SceneObject::Create("Fighter"), [&](FighterParameters& parameters) {
        parameters.gloves = {glove};
        parameters.gloveGrowth = 1;
        parameters.minHeightScale = 1;
        parameters.maxHeightScale = 1.2f;
        parameters.maxBlend1 = 100;
        parameters.skinnedMesh = {mesh};
        parameters.transToScale = parameters.Host();
        parameters.Host()->Add<FighterController>();
    });
    const auto expect = [&](float power, float life, float interval, float scale, float shape) {
        RunFrames(2);
        EXPECT_FLOAT_EQ(fighter->HitPower(), power);
        EXPECT_FLOAT_EQ(fighter->HP(), life);
        EXPECT_FLOAT_EQ(fighter->hitInterval(), interval);
        EXPECT_FLOAT_EQ(fighter->Host()->LocalScale().y, scale);
        EXPECT_FLOAT_EQ(mesh->ShapeWeight(1), shape);
    };
    expect(0.05f, 2, 0.4f, 1, 0);
    SmallEconomy::Upgrades().SetEngineUpgradeIndexPerLevel(3);
    expect(0.125f, 2, 0.3f, 1, 50);
    EXPECT_FLOAT_EQ(glove->LocalScale().x, 0.75f);
    SmallEconomy::Upgrades().SetTiresUpgradeIndexPerLevel(9);
    expect(0.125f, 5, 0.3f, 1.2f, 50);
    GameManager::inGameplay = true;
    SmallEconomy::Upgrades().SetEngineUpgradeIndexPerLevel(6);
    expect(0.125f, 5, 0.3f, 1.2f, 50);
}

/// 0.4 s to cool down.
static FighterButton* PlaceButton(FighterButton::Action action) {
    return Placed<FighterButton>(SceneObject::Create("Button"), [&](FighterButton& button) {
        button.action = action;
        button.fillImage = button.Host()->Add<UiImage>();
    });
}

TEST(FighterButton, KeepsOnePressUntilItHasCooledDown) {
    Fight fight;
    auto* button = PlaceButton(FighterButton::Action::hit);
    fight.player->hitAnimInfo.resize(1);
    int hits = 0;
    double last = 0;
    const auto run = [&](double seconds) {
        for (double time = 0; time < seconds; time += 0.02) {
            RunFrames(1);
            hits += std::exchange(last, fight.player->startCurrentAnimInfo) != last &&
                    fight.player->currentAnimInfo->isAHit;
        }
    };
    for (int i = 0; i < 3; ++i) {
        button->ButtonAction();
        button->ButtonUpAction();
        run(0.1);
    }
    EXPECT_EQ(hits, 1);
    EXPECT_NEAR(button->fillImage->fill, 0.75f, 0.06f);
    run(1);
    EXPECT_EQ(hits, 2);
    EXPECT_EQ(button->fillImage->fill, 1);
}

TEST(FighterButton, AKeptPressMayBeForgottenForALaterBlock) {
    for (const bool blockEndsWait : {false, true}) {
        World::StartAfresh();
        Fight fight;
        auto* punch = PlaceButton(FighterButton::Action::hit);
        punch->blockEndsWait = blockEndsWait;
        for (int i = 0; i < 2; ++i) {
            punch->ButtonAction();
            punch->ButtonUpAction();
        }
        PlaceButton(FighterButton::Action::block)->ButtonAction();
        RunFor(0.6);
        EXPECT_EQ(fight.player->state == State::block, blockEndsWait);
    }
}

TEST(FighterButton, BlocksWhileItIsHeldTimeAndAgain) {
    Fight fight;
    auto* button = PlaceButton(FighterButton::Action::block);
    for (int i = 0; i < 2; ++i) {
        button->ButtonAction();
        RunFor(0.1);
        EXPECT_EQ(fight.player->state, State::block);
        button->ButtonUpAction();
        RunFor(0.5);
        EXPECT_EQ(fight.player->state, State::idle);
    }
    button->ButtonAction();
    button->ButtonUpAction();
    button->ButtonAction();  // kept, but let go before its time
    button->ButtonUpAction();
    RunFor(0.6);
    EXPECT_FALSE(fight.player->IsBlocking());
}

namespace {
struct FightCamera : testing::Test {
    Fight fight;
    CameraMove* gameplay = PlaceCamera(fight.run.body);
    Rotate* rig = SceneObject::Create("Rig")->Add<Rotate>();
    CameraMoveFightMode* camera = nullptr;

    FightCamera() {
        rig->SetEnabled(false);
        camera = Placed<CameraMoveFightMode>(SceneObject::Create("Camera", rig->Host()), [](CameraMoveFightMode& move) {
            move.freezeAnimation = false;
            move.startSceneTranslationX = Curve::Linear(0, 3, 1, 5);
            move.startGameplayTranslationY = Curve::Constant(4);
            move.startSceneTranslationSpeed = move.startGameplayTranslationSpeed = 3;
        });
        RunFrames(2);
    }

    void ExpectTheFinalViewToStay() {
        fight.Life(fight.opponent).DecLife(2);
        EXPECT_TRUE(rig->IsEnabled());
        RunFor(1);
        const Vector3 final = camera->Position();
        RunFor(1);
        EXPECT_EQ(camera->Position(), final);
    }
};
}  // namespace

TEST_F(FightCamera, LeadsFromTheIntroToTheFinalView) {
    EXPECT_FALSE(gameplay->cam->IsEnabled());
    EXPECT_EQ(camera->Position(), Vector3(3, 0, 0));
    EXPECT_EQ(camera->Host()->Forward(), Vector3::Left);
    RunFor(5.2);
    EXPECT_EQ(camera->state, CameraMoveFightMode::State::startGameplayTranslation);
    RunFor(5);
    EXPECT_EQ(camera->state, CameraMoveFightMode::State::gameplay);
    EXPECT_NEAR(Distance(camera->Position(), {0, 4, 0}), 0, 0.05f);
    ExpectTheFinalViewToStay();
}

TEST_F(FightCamera, ShowsTheEndOfAShortFightToo) {
    RunFor(2);
    ExpectTheFinalViewToStay();
}

TEST_F(FightCamera, GoesOverToTheKnockedOutPlayerAndTheWinner) {
    camera->finalTime = 1;
    camera->lostPosition = {6, 2, 0};
    RunFor(2);
    const Vector3 before = camera->Position();
    fight.Life(fight.player).DecLife(9);
    RunFrames(2);
    EXPECT_LT(Distance(camera->Position(), before), 0.2f);  // no cut at the blow
    RunFor(1.5);
    EXPECT_NEAR(Distance(camera->Host()->LocalPosition(), camera->lostPosition), 0, 0.01f);
    const Vector3 both = (fight.player->ragdollMainRigid->Position() + fight.opponent->Position()) / 2;
    EXPECT_GT(Dot(camera->Host()->Forward(), Normalized(both - camera->Position())), 0.99f);
}

TEST(FightRing, HoldsBothWithinItsRopesAndLeadsThemBack) {
    Fight fight;
    SceneObject::Create("Ring")->Add<FightRing>()->reach = 3;
    fight.player->SetPosition({0, 0, -5.8f});
    fight.opponent->SetPosition({0, 0, -4});
    RunFrames(2);
    EXPECT_GE(fight.player->Position().z, -3);
    EXPECT_GE(fight.opponent->Position().z, -3);
    RunFor(12);
    EXPECT_NEAR(fight.player->Position().z + fight.opponent->Position().z, 0, 0.2f);
}

TEST(SparringPair, AnswersEachAttackOnceInReach) {
    OpponentController* pair[2];
    for (int i = 0; i < 2; ++i)
        pair[i] =
            Placed<OpponentController>(Thing("Sparrer").At(0, 0, i ? 10 : 0).Place(), [](OpponentController& one) {
                one.anim = one.Host()->Add<ClipPlayer>();
                one.hitAnimInfo = {Move("Hit", 0.6f, 0.2f)};
                one.damageAnimInfo = {Move("Damage", 0.4f)};
                one.dodgeAnimInfo = {Move("Dodge", 0.4f)};
                one.idleAnimInfo = Move("Idle", 1);
                one.optimalDistanceMax = 20;
            });
    pair[0]->targetOpponent = pair[1];
    pair[1]->targetOpponent = pair[0];
    RunFrames(2);
    pair[0]->DoAHit(0);
    RunFor(1);
    EXPECT_EQ(pair[1]->state, State::idle);
    pair[1]->SetPosition({0, 0, 2});
    RunFrames(1);
    EXPECT_TRUE(pair[1]->state == State::takingDamage || pair[1]->state == State::dodging);
    RunFor(1);
    EXPECT_EQ(pair[1]->state, State::idle);

    for (int i = 0; i < 50 && pair[1]->state != State::takingDamage; ++i) {
        pair[1]->SetPosition({0, 0, 2});
        pair[0]->DoAHit(0);
        RunFor(0.24);
    }
    RunFor(0.4);
    EXPECT_NEAR(pair[1]->Position().z, 2.3f, 0.03f);
}

TEST(BarFollow, TrailsTheLifeBar) {
    auto* life = SceneObject::Create("Life")->Add<UiImage>();
    SceneObject* object = SceneObject::Create("Trail");
    auto* bar = object->Add<UiImage>();
    object->Add<BarFollow>()->followBar = life;
    RunFrames(1);
    life->fill = 0.5f;
    RunFor(0.9);
    EXPECT_EQ(bar->fill, 1);
    RunFor(0.3);
    EXPECT_LT(bar->fill, 0.9f);
    RunFor(2);
    EXPECT_EQ(bar->fill, 0.5f);
}

TEST(FightScenery, FollowsTheSkinAndTurnsByChance) {
    Fight fight;
    const auto place = [](FighterController::Skin skin) {
        auto* glove =
            Placed<FighterDependentObject>(SceneObject::Create("Glove"), [&](auto& one) { one.enableWithSkin = skin; });
        return glove->Host();
    };
    fight.player->fighterSkin = FighterController::Skin::dark;
    SceneObject *bright = place(FighterController::Skin::bright), *dark = place(FighterController::Skin::dark);
    EXPECT_FALSE(bright->IsActive());
    EXPECT_TRUE(dark->IsActive());
    Copy(fight.player->Host())->Get<FighterController>()->fighterSkin = FighterController::Skin::bright;
    Destroy(fight.player->Host());
    RunFrames(1);
    EXPECT_TRUE(bright->IsActive());
    EXPECT_FALSE(dark->IsActive());

    SceneObject* crate = Thing("Crate").Turned(10, 20, 30).Place();
    crate->Add<SetRandomRotation>()->rangeMin = 90;
    RunFrames(1);
    const Vector3 angles = crate->Angles();
    EXPECT_NEAR(angles.x, 10, 0.01f);
    EXPECT_NEAR(angles.z, 30, 0.01f);
    EXPECT_GE(angles.y, 89.9f);
    EXPECT_NEAR(angles.y, std::round(angles.y), 0.01f);
}

TEST(CounterPunch, OnlyTheFirstHitAfterABlockIsWorthSeveral) {
    Fight fight;
    SceneObject::Create("View")->Add<CounterPunch>()->worth = 3;
    const auto lifeThatAHitTakes = [&] {
        const float before = fight.Life(fight.opponent).currentHealth;
        fight.player->Button_DoAHit();
        RunFor(0.5);
        return before - fight.Life(fight.opponent).currentHealth;
    };
    EXPECT_NEAR(lifeThatAHitTakes(), 0.05f, 0.0051f);
    RunFor(1);
    fight.opponent->forcedHit = false;
    fight.player->Button_DoABlockStart();
    RunFrames(2);
    fight.opponent->DoAHit(0);
    RunFor(0.4);
    fight.player->Button_DoABlockEnd();
    RunFor(0.5);
    EXPECT_NEAR(lifeThatAHitTakes(), 0.2f, 0.0051f);
    RunFor(0.5);
    fight.opponent->forcedHit = false;
    EXPECT_NEAR(lifeThatAHitTakes(), 0.05f, 0.0051f);
}

TEST(CounterPunch, AKickIsWorthSeveralWhileTheRivalDucks) {
    Fight fight;
    fight.opponent->autoDodgeChance = -1;  // only when told
    fight.player->hit2AnimInfo = {Move("Kick", 0.6f, 0.2f)};
    auto* counter = SceneObject::Create("View")->Add<CounterPunch>();
    counter->worth = 3;
    counter->kickSign = SceneObject::Create("Kick now");
    RunFrames(2);
    const auto lifeThatAHitTakes = [&](bool kicks) {
        const float before = fight.Life(fight.opponent).currentHealth;
        kicks ? fight.player->DoAHit2(0) : fight.player->DoAHit(0);
        RunFor(0.4);
        return before - fight.Life(fight.opponent).currentHealth;
    };
    EXPECT_NEAR(lifeThatAHitTakes(true), 0.05f, 0.0051f);
    fight.opponent->DoADodge(0);
    EXPECT_NEAR(lifeThatAHitTakes(false), 0.05f, 0.0051f);
    EXPECT_TRUE(counter->kickSign->IsActive());
    EXPECT_NEAR(lifeThatAHitTakes(true), 0.2f, 0.0051f);
    EXPECT_FALSE(counter->kickSign->IsActive());
}

TEST(DazedRival, FallsAtTheBigHitAndGoesOnWithOtherMoves) {
    Fight fight;
    fight.opponent->autoDodgeChance = -1;  // never dodges
    SceneObject::Create("View")->Add<CounterPunch>()->bigWorth = 3;
    auto* dazed = fight.opponent->Host()->Add<DazedRival>();
    dazed->reelingClip = Make<AnimationClip>("Reel", 1);
    dazed->fallingClip = Make<AnimationClip>("Fall", 1);
    dazed->angryHits = {Move("Angry", 0.6f, 0.2f)};
    dazed->atLastLife = 0.22f;
    RunFrames(2);
    const auto lifeThatAHitTakes = [&] {
        const float before = fight.Life(fight.opponent).currentHealth;
        fight.player->DoAHit(0);
        RunFor(0.3);
        return before - fight.Life(fight.opponent).currentHealth;
    };
    fight.Life(fight.opponent).DecLife(0.5f);
    EXPECT_NEAR(lifeThatAHitTakes(), 0.05f, 0.0051f);  // too early
    RunFor(0.8);
    EXPECT_EQ(fight.Playing(fight.opponent), "Reel");
    EXPECT_NEAR(lifeThatAHitTakes(), 0.2f, 0.0051f);
    EXPECT_EQ(fight.Playing(fight.opponent), "Fall");
    EXPECT_EQ(lifeThatAHitTakes(), 0);
    RunFor(1);
    EXPECT_EQ(fight.opponent->hitAnimInfo[0].animClip->name, "Angry");
    EXPECT_NEAR(lifeThatAHitTakes(), 0.05f, 0.0051f);

    RunFor(0.8);
    EXPECT_EQ(fight.Playing(fight.opponent), "Reel");
    lifeThatAHitTakes();
    EXPECT_LE(fight.Life(fight.opponent).currentHealth, 0);  // the last one
}
