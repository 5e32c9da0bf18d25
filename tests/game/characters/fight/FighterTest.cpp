/*
 * Plays exchanges between the two fighters of Fight and checks life, bar, points, clips and the
 * outcome of the run. A hit does nothing until its impact 0.2 s after the start, so waits of 0.14
 * to 0.16 s look before it and waits of 0.24 to 0.3 s after it. The outcome is read from
 * GameManager, whose flags are shared by the whole program.
 */
#include <gtest/gtest.h>

#include "game/economy/scoring/PointsManager.h"
#include "tests/game/characters/fight/Fight.h"

using namespace engine;
using State = FighterController::State;

TEST(Fighter, APressLandsAtItsImpactAndScores) {
    Fight fight;
    auto* points = SceneObject::Create("Points")->Add<PointsManager>();
    points->enabledPointsType.fill(true);
    fight.player->Button_DoAHit();
    // The two presses draw from different pairs, here Hit0 or Hit2, then Hit1 or Hit3, so no hit
    // follows itself.
    EXPECT_TRUE(fight.Playing(fight.player) == "Hit0" || fight.Playing(fight.player) == "Hit2");
    RunFor(0.16);
    EXPECT_EQ(fight.Life(fight.opponent).currentHealth, 1);
    RunFor(0.1);
    // A hit takes 0.05, give or take a tenth, and the 50 points are given the same margin.
    EXPECT_NEAR(fight.Life(fight.opponent).currentHealth, 0.95f, 0.0051f);
    EXPECT_EQ(fight.Bar(fight.opponent), fight.Life(fight.opponent).currentHealth);
    EXPECT_NEAR(points->currentPoints[size_t(PointsManager::PointsType::hit)], 50, 5);
    fight.player->Button_DoAHit();
    EXPECT_TRUE(fight.Playing(fight.player) == "Hit1" || fight.Playing(fight.player) == "Hit3");
    RunFor(0.8);
    EXPECT_EQ(fight.player->state, State::idle);
}

TEST(Fighter, OnlyABlockSparesThePlayerTheWorst) {
    Fight fight;
    const auto hit = [&] {
        fight.opponent->DoAHit(0);
        // Past the impact at 0.2 s, but still within the 0.4 s of the reaction, whose clip is read
        // next.
        RunFor(0.3);
    };
    EXPECT_EQ(fight.Life(fight.player).currentHealth, 2);
    for (const char* reaction : {"Damage0", "Damage1", "Damage0"}) {
        hit();
        EXPECT_EQ(fight.Playing(fight.player), reaction);
    }
    // Three hits of 0.5 leave 0.5 of 2, a quarter of the bar. The blocked one further down takes
    // only 0.2, hence 0.3.
    EXPECT_FLOAT_EQ(fight.Life(fight.player).currentHealth, 0.5f);
    EXPECT_FLOAT_EQ(fight.Bar(fight.player), 0.25f);

    auto* points = SceneObject::Create("Points")->Add<PointsManager>();
    points->enabledPointsType.fill(true);
    fight.player->Button_DoABlockStart();
    RunFrames(1);
    hit();
    EXPECT_EQ(points->currentPoints[size_t(PointsManager::PointsType::hit)], 50);
    EXPECT_FLOAT_EQ(fight.Life(fight.player).currentHealth, 0.3f);
    EXPECT_EQ(fight.player->state, State::block);
    fight.player->Button_DoABlockEnd();
    EXPECT_EQ(fight.player->state, State::idle);

    fight.opponent->DoAHit(0);
    fight.opponent->DoIdle();  // before the impact
    RunFor(0.3);
    EXPECT_FLOAT_EQ(fight.Life(fight.player).currentHealth, 0.3f);
}

TEST(Fighter, TheOpponentHitsBackAfterFiveHits) {
    Fight fight;
    fight.opponent->autoDodgeChance = -1;  // never dodges
    // Harmless hits let the opponent, with his life of 1, survive all six. The player takes the
    // new rule over through InitParameters.
    fight.rules->minHitPower = 0;
    fight.player->fighterParameters->InitParameters();
    const auto hit = [&] {
        fight.player->DoAHit(0);
        RunFor(0.3);
    };
    for (int i = 0; i < 5; ++i) hit();
    EXPECT_FALSE(fight.opponent->forcedHit);
    hit();
    EXPECT_TRUE(fight.opponent->forcedHit);

    fight.player->fighterParameters->minHitPower = 0.1f;
    fight.opponent->autoPlay = true;
    fight.opponent->hitAnimInfo.resize(1);
    while (fight.opponent->state != State::attacking) RunFrames(1);  // the first time it only waits
    const float life = fight.Life(fight.opponent).currentHealth;
    // While he strikes back, a hit costs him no life; forcedHit is cleared once his own blow has
    // landed.
    fight.opponent->TryToTakeHit(0.1f);
    RunFor(0.14);
    EXPECT_EQ(fight.Life(fight.opponent).currentHealth, life);
    RunFor(0.1);
    EXPECT_FALSE(fight.opponent->forcedHit);
}

TEST(Fighter, TheOpponentBeginsAfterAWhile) {
    Fight fight;
    fight.opponent->autoPlay = true;
    // The first attack comes after about 1.5 s.
    RunFor(1.48);
    EXPECT_EQ(fight.opponent->state, State::idle);
    RunFor(0.1);
    EXPECT_EQ(fight.opponent->state, State::attacking);
}

TEST(Fighter, BothFaceEachOtherAndKeepTheirDistance) {
    Fight fight;
    // From here the two are about 3.7 m apart, so they have to close in to reach 2.1 m.
    fight.player->SetPosition({3, 0, 3});
    RunFor(2);
    EXPECT_NEAR(Distance(fight.player->Position(), fight.opponent->Position()), 2.1f, 0.1f);
    const Vector3 way = fight.opponent->Position() - fight.player->Position();
    EXPECT_NEAR(AngleBetween(fight.player->Host()->Forward(), way), 0, 0.5f);
}

TEST(Fighter, AHitDrivesItBackUnlessAWallIsThere) {
    Fight fight;
    // With both factors at 1, a push of 1 moves him 0.3 m, from 0.9 to 1.2.
    fight.player->fighterParameters->muscleFactor = fight.player->fighterParameters->heightFactor = 1;
    SceneObject* opponent = fight.opponent->Host();
    opponent->Add<Body>()->kinematic = true;
    opponent->Add<SphereCollider>()->isTrigger = true;
    fight.opponent->BackForceTranslate(1);
    RunFor(0.6);
    EXPECT_NEAR(opponent->Position().z, 1.2f, 0.03f);

    // A second push would end at 1.5, right where the wall stands, so he has to stay at 1.2.
    Thing("Wall").At(0, 0, 1.5f).Box(4, 4, 0.2f);
    fight.opponent->BackForceTranslate(1);
    RunFor(0.6);
    EXPECT_NEAR(opponent->Position().z, 1.2f, 0.05f);
}

TEST(Fighter, TheLastHitKnocksOutAndEndsTheRun) {
    Fight fight;
    // Less than the weakest hit takes, so this one decides.
    fight.Life(fight.opponent).currentHealth = 0.01f;
    fight.player->DoAHit(0);
    // Held down across the end of the fight: neither the press nor the later release may replace
    // the winner's clip.
    fight.player->Button_DoABlockStart();
    RunFor(0.24);
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_TRUE(GameManager::win);
    EXPECT_TRUE(fight.opponent->ragdollObject->IsActive());
    EXPECT_FALSE(fight.opponent->anim->Host()->IsActive());
    EXPECT_NEAR(fight.opponent->ragdollMainRigid->Position().y, 1, 0.2f);
    EXPECT_GT(fight.opponent->ragdollMainRigid->Velocity().Length(), 2);
    RunFor(0.6);
    EXPECT_EQ(fight.Playing(fight.player), "Win");
    fight.player->Button_DoABlockEnd();  // let go only now
    EXPECT_EQ(fight.Playing(fight.player), "Win");
}

TEST(Fighter, ASkippedFightIsOver) {
    Fight fight;
    fight.run.car->hasReseted = true;
    // Below the 0.5 of an unblocked hit, so he would be knocked out, as in the next test, if
    // hasReseted weren't set.
    fight.Life(fight.player).currentHealth = 0.4f;
    fight.opponent->DoAHit(0);
    RunFor(0.24);
    EXPECT_TRUE(GameManager::inGameplay) << "its result comes with the end of the ad break";
    EXPECT_FALSE(fight.player->physicRagdollEnabled);
}

TEST(Fighter, AKnockedOutPlayerHasNotWon) {
    Fight fight;
    fight.Life(fight.player).currentHealth = 0.4f;
    fight.opponent->DoAHit(0);
    RunFor(0.24);
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_FALSE(GameManager::win);
    EXPECT_TRUE(fight.player->physicRagdollEnabled);
}
