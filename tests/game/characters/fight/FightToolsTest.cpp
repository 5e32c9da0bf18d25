/*
 * Covers what surrounds the two fighters: their upgrades, the buttons, the camera, a pair of
 * sparring opponents, the trailing life bar and the scenery. Several tests start from Fight,
 * change one thing, let time pass and look at the resulting state. Some waits are chosen around
 * the lengths and delays given to Move, so the two have to be changed together.
 */
#include <gtest/gtest.h>

#include "engine/render/FigureRenderer.h"
#include "game/characters/fight/BarFollow.h"
#include "game/characters/fight/CameraMoveFightMode.h"
#include "game/characters/fight/FighterButton.h"
#include "game/characters/fight/FighterDependentObject.h"
#include "game/characters/fight/OpponentController.h"
#include "game/characters/fight/SetRandomRotation.h"
#include "game/level/props/Rotate.h"
#include "tests/game/characters/fight/Fight.h"
#include "tests/support/CameraRig.h"

using namespace engine;
using State = FighterController::State;

// Engine upgrades govern power, interval and shape; tire upgrades govern life and height. Engine
// index 3 is half way: the shape has a weight of 50 out of maxBlend1 = 100. Tire index 9 is the
// full way: life reaches maxHP = 5 and the height maxHeightScale = 1.2.
TEST(FighterParameters, GrowWithTheUpgradesUntilTheRun) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Rules", "components": [{"type": "GlobalPlayerFighterParameters", "maxHP": 5}]})";
    economy.Open();
    auto* mesh = SceneObject::Create("Mesh")->Add<FigureRenderer>();
    auto* fighter = Placed<FighterParameters>(SceneObject::Create("Fighter"), [&](FighterParameters& parameters) {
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
    SmallEconomy::Upgrades().SetTiresUpgradeIndexPerLevel(9);
    expect(0.125f, 5, 0.3f, 1.2f, 50);
    // From here on the values are frozen, so the engine index of 6 must change nothing.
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
    // The first press hits at once, the second is kept and the third adds nothing to it. Three
    // runs of 0.1 s make 0.3 of the 0.4 s, hence a fill of 0.75; the kept press hits after that.
    EXPECT_EQ(hits, 1);
    EXPECT_NEAR(button->fillImage->fill, 0.75f, 0.06f);
    run(1);
    EXPECT_EQ(hits, 2);
    EXPECT_EQ(button->fillImage->fill, 1);
}

TEST(FighterButton, BlocksWhileItIsHeldTimeAndAgain) {
    Fight fight;
    auto* button = PlaceButton(FighterButton::Action::block);
    for (int i = 0; i < 2; ++i) {
        button->ButtonAction();
        RunFor(0.1);
        EXPECT_EQ(fight.player->state, State::block);
        button->ButtonUpAction();
        // Longer than the 0.4 s of cooling down, so the next press in the loop takes effect at
        // once.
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
        // Off to begin with, since its being enabled is the sign that the final view has begun.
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
        // The opponent has a life of 1, so this is enough to finish him.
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
    // The scene curve starts at 3, which gives the x of the first view; the later curve is a
    // constant 4, which gives the y during gameplay.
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
    // The test above sees gameplay only after 10.2 s, so here the fight ends while the opening
    // still runs.
    RunFor(2);
    ExpectTheFinalViewToStay();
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
    // No new hit is thrown: the one from 10 m away is still unanswered, and coming within reach is
    // enough to draw the answer. A second later he is idle again, since it is answered only once.
    pair[1]->SetPosition({0, 0, 2});
    RunFrames(1);
    EXPECT_TRUE(pair[1]->state == State::takingDamage || pair[1]->state == State::dodging);
    RunFor(1);
    EXPECT_EQ(pair[1]->state, State::idle);

    // The answer may be damage or a dodge, so the hit is repeated until damage comes. Each try
    // starts again from z = 2, or earlier moves would add up and spoil the 2.3 below.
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
    // The trail waits about a second: still full after 0.9 s, on its way after 1.2 s and at the
    // exact value in the end.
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
    // The scenery has to follow the skin of the fighter who takes the player's place, not keep the
    // one it saw first.
    Copy(fight.player->Host())->Get<FighterController>()->fighterSkin = FighterController::Skin::bright;
    Destroy(fight.player->Host());
    RunFrames(1);
    EXPECT_TRUE(bright->IsActive());
    EXPECT_FALSE(dark->IsActive());

    SceneObject* crate = Thing("Crate").Turned(10, 20, 30).Place();
    // Only the y angle is drawn anew, as a whole number of degrees from 90 upwards; x and z keep
    // 10 and 30. The small margins cover the conversion from a rotation to angles.
    crate->Add<SetRandomRotation>()->rangeMin = 90;
    RunFrames(1);
    const Vector3 angles = crate->Angles();
    EXPECT_NEAR(angles.x, 10, 0.01f);
    EXPECT_NEAR(angles.z, 30, 0.01f);
    EXPECT_GE(angles.y, 89.9f);
    EXPECT_NEAR(angles.y, std::round(angles.y), 0.01f);
}
