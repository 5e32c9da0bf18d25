/*
 * Checks the things along the road that react to a race: barriers, parking places, rows of posts
 * and flags. Each test sets up what its prop reads, then compares opacity, position or speed with
 * known numbers. Part of what the props read is static, such as the opponent count and the speed
 * event, so the loop over finishes begins with a fresh world.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/steering/TransformMoveOnInput.h"
#include "game/racing/track_race/GameplayAnimPositioner.h"
#include "game/racing/track_race/GameplayAnimPositionerGroup.h"
#include "game/racing/track_race/GameplayBarriers.h"
#include "game/racing/track_race/GameplayEndPositions.h"
#include "game/racing/track_race/GameplaySpeedAnimatedObject.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/Bodies.h"
#include "tests/support/SmallEconomy.h"
#include "tests/support/TrackRace.h"

using namespace engine;

TEST(RaceProps, BarriersShowWhereThePlayerSteers) {
    SmallEconomy().Open();
    SceneObject* car = SmallEconomy::Roster().CarScript()->Host();
    // The component is there but disabled, so it doesn't steer the car away from the places set
    // below.
    car->Add<TransformMoveOnInput>()->SetEnabled(false);
    const TrackRace race;
    // The shader text must be provided before Shader::Find asks for it by name.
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
    // The alpha is the car's share of a range of 5, on the side it steers to: -2.5 gives the left
    // barrier 2.5 / 5 = 0.5, and 5 gives the right one 1.
    const std::array<float, 3> cases[] = {{0, 0, 0}, {-2.5f, 0.5f, 0}, {5, 0, 1}};
    for (const auto& [x, leftAlpha, rightAlpha] : cases) {
        car->SetLocalPosition({x, 0, 0});
        RunFrames(1);
        EXPECT_FLOAT_EQ(left->FirstMaterial()->GetFloat("_Alpha"), leftAlpha);
        EXPECT_FLOAT_EQ(right->FirstMaterial()->GetFloat("_Alpha"), rightAlpha);
    }
    race.player->OnAnimStop(true);
    EXPECT_FALSE(barriers->isShowed);
    // The car still stands at 5, where the alpha was 1, so the 0 comes from the end of the race.
    EXPECT_EQ(right->FirstMaterial()->GetFloat("_Alpha"), 0);
}

TEST(RaceProps, EveryRacerGetsAPlaceToStop) {
    // The opponents and the player ask for one place each. Three racers get a point apiece; five
    // have to share three points, so the first and the last are given twice.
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
            // The points hang at height 3, but the place is brought down to the ground.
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
    // Spread over three posts, the curve is read at 0, 0.5 and 1, which gives x = 0, 2 and 4;
    // posCurveAdd makes that 1, 3 and 5.
    row->posX = Curve::Linear(0, 0, 1, 4);
    row->posCurveAdd = 1;
    posts[2]->useGameplayStartTime = true;
    row->UpdateGroup();
    EXPECT_NEAR(row->Position().z, 290, 0.1f);
    EXPECT_NEAR(Distance(posts[0]->Position(), {1, 0, 290}), 0, 0.1f);
    EXPECT_NEAR(Distance(posts[1]->Position(), {3, 0, 362.5f}), 0, 0.1f);
    // The post's own position is 40 + 2 * 10 = 60. Taken from the start at 20, it is 20 + 0.6 * 80
    // = 68, so z = 493.
    EXPECT_NEAR(Distance(posts[2]->Position(), {5, 0, 7.25f * 68}), 0, 0.1f);  // 60 % of what follows the start
}

TEST(RaceProps, DecorationsMoveWithThePlayersSpeed) {
    auto* flag = SceneObject::Create("Flag")->Add<AnimatedObject>();
    Placed<GameplaySpeedAnimatedObject>(SceneObject::Create("Flags"), [&](auto& flags) { flags.anims = {flag}; });
    EXPECT_FLOAT_EQ(flag->Speed(), 0.5f);
    // No racer exists here; the static event alone takes the speed from 0.5 to 1.5.
    BaseAnimController::OnAnimStartStaticEvent.Raise(6, 0.4f);
    EXPECT_FLOAT_EQ(flag->Speed(), 1.5f);
}
