/*
 * Checks the things along the way that pay, fine or slow down the player. Place puts one ahead of
 * the first unit; it then happens either by a direct call or when the vehicle comes within reach,
 * and isOver tells that it has. DeliveryEconomy supplies the train and the wallet, where a pay of
 * 0.5 comes to 90 coins.
 */
#include <gtest/gtest.h>

#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/road/WaysideThing.h"
#include "tests/support/DeliveryEconomy.h"

using namespace engine;

/// So many metres before the player's vehicle.
static WaysideThing* Place(const DeliveryEconomy& scene, float ahead) {
    auto* thing = SceneObject::Create("Thing")->Add<WaysideThing>();
    RunFrames(1);
    const auto& unit = *scene.train->FirstUnit();
    thing->SetPosition(unit.Position() + unit.Host()->Forward() * ahead);
    return thing;
}

TEST(WaysideThing, PaysOnceInEachRound) {
    DeliveryEconomy scene;
    WaysideThing* gift = Place(scene, 20);
    gift->pay = 0.5f;
    const Vector3 place = gift->Position();
    gift->Happen();
    gift->Happen();
    EXPECT_EQ(scene.wallet->GetCoins(), 90);

    // Being far away for a frame makes the thing ready again, as after a whole round; without this
    // the second call above paid nothing.
    gift->SetPosition(place + Vector3(0, 0, 500));
    RunFrames(1);
    gift->SetPosition(place);
    gift->Happen();
    EXPECT_EQ(scene.wallet->GetCoins(), 180);
}

TEST(WaysideThing, PaysMoreWhereTheLevelHasABonusAndFinesTheSame) {
    DeliveryEconomy scene;
    auto* levels = SceneObject::Create("Levels")->Add<LevelSelectController>();
    levels->CurrentLevelSettings().SetCoinBonusMultiplierPerLevel(2);
    // The bonus doubles the gain, 90 to 180, but not the fine: 180 - 90 = 90.
    for (const auto& [pay, left] : {std::pair(0.5f, 180), std::pair(-0.5f, 90)}) {
        WaysideThing* thing = Place(scene, 20);
        thing->pay = pay;
        thing->Happen();
        EXPECT_EQ(scene.wallet->GetCoins(), left);
    }
}

TEST(WaysideThing, FinesNoMoreThanThereIs) {
    DeliveryEconomy scene;
    scene.wallet->SetCoins(100);
    // The first fine takes 90 of 100. The second finds 10 and takes just those, so the wallet
    // never goes below zero.
    for (const int left : {10, 0}) {
        WaysideThing* mistake = Place(scene, 20);
        mistake->pay = -0.5f;
        mistake->Happen();
        EXPECT_EQ(scene.wallet->GetCoins(), left);
    }
}

TEST(WaysideThing, StopsOnlyWhoRunsIntoIt) {
    DeliveryEconomy scene;
    // 12 m ahead with a reach of 5, so it must not act yet.
    WaysideThing* rock = Place(scene, 12);
    rock->reach = 5;
    rock->speedLeft = 0.5f;
    scene.train->throttle = 1;
    RunFrames(1);
    EXPECT_FALSE(rock->isOver);
    EXPECT_GT(scene.train->throttle, 0.9f);

    // 3 m to the side is within reach, and the throttle falls to about half.
    rock->SetPosition(scene.train->FirstUnit()->Position() + Vector3(3, 0, 0));
    RunFrames(1);
    EXPECT_TRUE(rock->isOver);
    EXPECT_LT(scene.train->throttle, 0.6f);
}

TEST(WaysideThing, PaysWhoFliesThroughARingNearItsRim) {
    DeliveryEconomy scene;
    // The centre is 6 m ahead, within the reach of 17 but beyond the depth of 3. Reach holds
    // across the ring, depth along the flight.
    WaysideThing* ring = Place(scene, 6);
    ring->reach = 17;
    ring->depth = 3;
    RunFrames(1);
    EXPECT_FALSE(ring->isOver) << "it hasn't come to it yet";
    const auto& unit = *scene.train->FirstUnit();
    // Now in the ring's plane and 14 m off its centre, still inside the rim of 17. It takes the
    // unit's rotation so that it faces the flight.
    ring->Host()->SetPose(unit.Position() + Vector3(0, 14, 0), unit.Rotation());
    RunFrames(1);
    EXPECT_TRUE(ring->isOver);
}

TEST(WaysideThing, IsCaughtAtAnySpeed) {
    DeliveryEconomy scene;
    WaysideThing* coin = Place(scene, 20);
    coin->reach = 0.1f;
    scene.train->maxSpeedFactor = 8;
    scene.train->throttle = 1;
    RunFrames(20);
    // More than 25 m in 20 frames is over 1 m a frame on average, while the reach is 0.1. The coin
    // must therefore be caught on the way between two frames, not just at their positions.
    EXPECT_GT(scene.train->FirstUnit()->Position().z, coin->Position().z + 5);
    EXPECT_TRUE(coin->isOver);
}

TEST(WaysideThing, SparesWhoLetsGoInTime) {
    DeliveryEconomy scene;
    WaysideThing* cow = Place(scene, 20);
    cow->reach = 10;
    cow->speedLeft = 0.5f;
    cow->ifLetGo = SceneObject::Create("Thanks")->Add<WaysideThing>();
    TrainGameManager::Instance()->throttleButtonDown = true;
    RunFrames(1);
    EXPECT_FALSE(cow->isOver);
    TrainGameManager::Instance()->throttleButtonDown = false;
    scene.train->currentSpeed = 1;
    // Called directly, so that no update of the train comes in between and changes the speed just
    // set.
    cow->OnUpdate();
    EXPECT_TRUE(cow->isOver);
    EXPECT_TRUE(cow->ifLetGo->isOver);
}
