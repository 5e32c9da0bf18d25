#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/ArrowPull.h"
#include "game/racing/track_race/BendPull.h"
#include "game/racing/track_race/BoostCheer.h"
#include "game/racing/track_race/DriftBoost.h"
#include "game/racing/track_race/EdgeScrape.h"
#include "game/racing/track_race/GameplayAnimPositioner.h"
#include "game/racing/track_race/GameplayAnimPositionerGroup.h"
#include "game/racing/track_race/GameplayBarriers.h"
#include "game/racing/track_race/GameplayEndPositions.h"
#include "game/racing/track_race/GameplaySpeedAnimatedObject.h"
#include "game/racing/track_race/OpponentGameplayAnimController.h"
#include "game/racing/track_race/Slipstream.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"
#include "tests/support/SteeredRace.h"
#include "tests/support/TrackRace.h"

using namespace engine;

TEST(RaceProps, BarriersShowWhereThePlayerSteers) {
    SmallEconomy().Open();
    SceneObject* car = SmallEconomy::Roster().CarScript()->Host();
    car->Add<TransformMoveOnInput>()->SetEnabled(false);
    const TrackRace race;
    Resources::Provide("Shaders/Barrier.json", R"({"asset": "Shader", "name": "Test/Barrier", "program": "unlit",
        "properties": {"_Color": [1, 1, 1, 1], "_Alpha": 1}})");
    const auto addBarrier = [](const char* name) {
        auto* renderer = SceneObject::Create(name)->Add<MeshRenderer>();
        renderer->SetMaterial(Make<Material>(Shader::Find("Test/Barrier")));
        return renderer;
    };
    auto* left = addBarrier("Left");
    auto* right = addBarrier("Right");
    auto* barriers = Placed<GameplayBarriers>(SceneObject::Create("Barriers"), [&](GameplayBarriers& sides) {
        sides.leftBarrierParent = left->Host();
        sides.rightBarrierParent = right->Host();
    });
    RunFrames(2);
    race.player->GameplayStart();
    const std::array<float, 3> cases[] = {{0, 0, 0}, {-2.5f, 0.5f, 0}, {5, 0, 1}};
    for (const auto& [x, leftAlpha, rightAlpha] : cases) {
        car->SetLocalPosition({x, 0, 0});
        RunFrames(1);
        EXPECT_FLOAT_EQ(left->FirstMaterial()->GetFloat("_Alpha"), leftAlpha);
        EXPECT_FLOAT_EQ(right->FirstMaterial()->GetFloat("_Alpha"), rightAlpha);
    }
    race.player->OnAnimStop(true);
    EXPECT_FALSE(barriers->isShowed);
    EXPECT_EQ(right->FirstMaterial()->GetFloat("_Alpha"), 0);
}

TEST(RaceProps, EveryRacerGetsAPlaceToStop) {
    const struct {
        int opponents;
        std::vector<float> places;
    } cases[] = {{2, {0, 1, 2}}, {4, {0, 0, 1, 2, 2}}};
    for (const auto& finish : cases) {
        World::StartAfresh();
        Ground();
        OpponentIndicatorController::OpponentGameplaysCount = finish.opponents;
        auto* area = Placed<GameplayEndPositions>(SceneObject::Create("Finish"), [](GameplayEndPositions& positions) {
            for (float x : {0.0f, 1.0f, 2.0f}) {
                SceneObject* point = SceneObject::Create("Point");
                point->SetPosition({x, 3, 0});
                positions.positionPoints.emplace_back(point);
            }
        });
        EXPECT_TRUE(GameplayEndPositions::IsAvailable);
        for (float x : finish.places) {
            const Vector3 place = area->GetPositionForOpponent(false);
            EXPECT_NEAR(place.x, x, 0.001f);
            EXPECT_NEAR(place.y, 0, 0.01f);
        }
        Destroy(area->Host());
        RunFrames(1);
        EXPECT_FALSE(GameplayEndPositions::IsAvailable);
    }
}

TEST(RaceProps, StandInARowAlongTheRoad) {
    const TrackRace race([](auto& player) { player.startTime = 20; });
    auto* row = SceneObject::Create("Row")->Add<GameplayAnimPositionerGroup>();
    std::vector<GameplayAnimPositioner*> posts;
    for (int i = 0; i < 3; ++i)
        posts.push_back(SceneObject::Create("Post", row->Host())->Add<GameplayAnimPositioner>());
    row->startPosition = 40;
    row->positionGap = 10;
    row->usePosCurveAsGlobal = false;
    row->posX = Curve::Linear(0, 0, 1, 4);
    row->posCurveAdd = 1;
    posts[2]->useGameplayStartTime = true;
    row->UpdateGroup();
    EXPECT_NEAR(row->Position().z, 290, 0.1f);
    EXPECT_NEAR(Distance(posts[0]->Position(), {1, 0, 290}), 0, 0.1f);
    EXPECT_NEAR(Distance(posts[1]->Position(), {3, 0, 362.5f}), 0, 0.1f);
    EXPECT_NEAR(Distance(posts[2]->Position(), {5, 0, 7.25f * 68}), 0, 0.1f);  // 60 % of what follows the start
}

TEST(RaceProps, DecorationsMoveWithThePlayersSpeed) {
    auto* flag = SceneObject::Create("Flag")->Add<AnimatedObject>();
    Placed<GameplaySpeedAnimatedObject>(SceneObject::Create("Flags"), [&](auto& flags) { flags.anims = {flag}; });
    EXPECT_FLOAT_EQ(flag->Speed(), 0.5f);
    BaseAnimController::OnAnimStartStaticEvent.Raise(6, 0.4f);
    EXPECT_FLOAT_EQ(flag->Speed(), 1.5f);
}

TEST(BoostCheer, PraisesARowOfBoostsWithoutALoss) {
    SteeredRace steered;
    GameplayAnimController& player = *steered.race.player;
    const auto word = [](const char* name) {
        auto* anim = SceneObject::Create(name)->Add<AnimatedObject>();
        anim->animDuration = 0.5f;
        return anim;
    };
    AnimatedObject *boost = word("Boost"), *great = word("Great"), *ouch = word("Ouch");
    auto* cheer = SceneObject::Create("Cheer")->Add<BoostCheer>();
    cheer->words = {boost};
    cheer->greatWords = {great};
    cheer->lossWords = {ouch};
    cheer->greatRow = 3;
    steered.Start();
    const auto change = [&](float share) {
        player.SlowDown(share);
        RunFor(0.2f);
        const std::array<bool, 3> shown{boost->isAnimating, great->isAnimating, ouch->isAnimating};
        RunFor(1);
        return shown;
    };
    EXPECT_EQ(change(-0.4f), (std::array{true, false, false}));
    EXPECT_EQ(change(-0.4f), (std::array{false, false, false}));
    EXPECT_EQ(change(-0.4f), (std::array{false, true, false}));
    EXPECT_EQ(change(0.4f), (std::array{false, false, true}));
    EXPECT_EQ(change(-0.4f), (std::array{true, false, false})) << "a new row";
}

TEST(ArrowPull, DrawsANearMissOntoTheArrowsOnThatSideOnly) {
    for (const auto& [pixel, place] : {std::pair(540 + 76, 3.4f), {540 - 76, -1.0f}}) {
        World::StartAfresh();
        SteeredRace race;
        SceneObject* player = race.race.player->Host();
        auto* arrows = SceneObject::Create("Arrows")->Add<SlowDownTrigger>();
        arrows->slowDownPercent = -0.4f;
        player->Add<ArrowPull>();
        race.Start();
        arrows->Host()->SetPosition(player->PointToWorld({3.4f, 0, 80}));
        Finger finger;
        finger.At(float(pixel), 500).Down();
        while (player->PointToLocal(arrows->Position()).z > 2) RunFrames(1);
        EXPECT_NEAR(race.Place(), place, 1);
        finger.Up();
    }
}

TEST(EdgeScrape, SlowsDownWhoDrivesAlongTheEdge) {
    SteeredRace steered;
    GameplayAnimController& player = *steered.race.player;
    player.Host()->Add<EdgeScrape>();
    steered.Start();
    const float fast = player.gameplayAnimSpeed;
    Finger finger;
    finger.At(800, 500).Down();
    RunFor(2);
    EXPECT_NEAR(player.gameplayAnimSpeed, fast, 0.1f) << "near it";
    finger.MoveTo(1000, 500);
    RunFor(2);
    EXPECT_LT(player.gameplayAnimSpeed, 0.97f * fast);
    finger.MoveTo(540, 500);
    RunFor(3);
    EXPECT_NEAR(player.gameplayAnimSpeed, fast, 0.1f);
}

TEST(EdgeScrape, ComesBackAndTouchesAgainUntilTheFingerLeavesTheEdge) {
    SteeredRace steered;
    steered.race.player->Host()->Add<EdgeScrape>();
    steered.Start();
    Finger finger;
    finger.At(1000, 500).Down();
    float farthest = 0, nearest = 9;
    RunFor(2);
    for (int i = 0; i < 30; ++i, RunFor(0.1f)) {
        farthest = std::max(farthest, steered.Place());
        nearest = std::min(nearest, steered.Place());
    }
    EXPECT_GT(farthest, 4.6f) << "a second touch while the finger rests";
    EXPECT_LT(nearest, 4);
    finger.MoveTo(540, 500);
    RunFor(2);
    EXPECT_NEAR(steered.Place(), 0, 0.1f);
}

TEST(Slipstream, ShootsForwardWhoStaysCloseBehindAnother) {
    for (const float aside : {0.5f, 3.0f}) {
        World::StartAfresh();
        SteeredRace steered;
        GameplayAnimController& player = *steered.race.player;
        auto* rival = steered.race.Add<OpponentGameplayAnimController>(
            "Rival", [&](auto& racer) { racer.localPosX = Curve::Constant(aside); });
        steered.race.Rank();
        player.Host()->Add<Slipstream>();
        Finger finger;
        finger.At(540, 500).Down();
        steered.race.Start();
        float fastest = 0;
        for (int frame = 0; frame < 150; ++frame) {
            rival->gameAnim->State("Scene")->SetTime(player.gameAnim->State("Scene")->Time() + 1.5f);  // 11 m
            RunFrames(1);
            fastest = std::max(fastest, player.gameplayAnimSpeed);
        }
        EXPECT_EQ(fastest > 1.1f * player.gameplayTargetSpeed, aside < 1) << aside;
        finger.Up();
    }
}

TEST(BendPull, CarriesOutwardsWhoDoesNotSteerIn) {
    SteeredRace steered({}, TrackRace::RightBend(60));
    steered.race.player->Host()->Add<BendPull>();
    Finger finger;
    finger.At(540, 500).Down();
    steered.Start();
    EXPECT_LT(steered.Place(), -2);
    finger.MoveTo(1000, 500);
    RunFor(2);
    EXPECT_NEAR(steered.Place(), 5, 0.1f);
}

TEST(DriftBoost, ThrowsForwardWhoTookTheBendOnTheInside) {
    const Screen screen;
    for (const float x : {2.0f, -2.0f}) {
        TrackRace race({}, TrackRace::RightBend(60));
        race.player->Host()->Add<DriftBoost>();
        race.Start();
        race.player->playerObject->SetLocalPosition({x, 0, 0});
        Finger finger;
        finger.At(540, 500).Down();
        RunFor(3);
        const float usual = race.player->gameplayAnimSpeed;
        finger.Up();  // lets the kart go
        RunFor(0.35f);
        EXPECT_EQ(race.player->gameplayAnimSpeed > 1.1f * usual, x > 0);
        race.End();
    }
}
