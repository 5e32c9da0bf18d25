/*
 * Checks how the vehicle moves along the track: its pace in bends, the way it faces and what it
 * does past the end. Each test builds a TrackRace, starts it and reads the result after some
 * seconds. Tests that loop end one race before they build the next.
 */
#include <gtest/gtest.h>

#include "game/racing/track_race/GameplayEndPositions.h"
#include "tests/support/TrackRace.h"

using namespace engine;

TEST(RacerMotion, PlaysFasterOnTheInnerSideOfABend) {
    struct {
        float x, multiplier;
    } const cases[]{{0, 1}, {4, 1.163f}, {20, 1.2f}, {-4, 0.877f}};
    // Positive x is the inner side of this right bend. The gain is bounded: 4 units in give 1.163,
    // but 20 units give just 1.2.
    for (const auto& side : cases) {
        TrackRace race([](auto& player) { player.useLateralSpeedCompensation = true; }, TrackRace::RightBend(100));
        race.Start();
        race.player->playerObject->SetLocalPosition({side.x, 0, 0});
        RunFor(5);
        EXPECT_NEAR(race.player->LateralSpeedMultiplier, side.multiplier, 0.01f) << side.x;
        race.End();
    }
}

TEST(RacerMotion, TurnsTheVehicleWhereItGoes) {
    for (const bool isLocked : {false, true}) {
        TrackRace race(
            [&](auto& player) {
                player.canRotateToDirection = true;
                player.lockRotationX = isLocked;
            },
            {{"", "position", {{0, 0, 0, 0}, {100, 0, 300, 300}}, true, {}}});
        race.Start();
        RunFor(3);
        // The path climbs 300 over a length of 300, which is 45 degrees, so the forward vector has
        // y = sqrt(0.5), about 0.707. A locked x rotation keeps the vehicle level, and so does a
        // jump.
        EXPECT_NEAR(race.player->playerObject->Forward().y, isLocked ? 0 : std::sqrt(0.5f), 0.01f);
        race.player->SetInGameJumpStatus(true);
        RunFor(2);
        EXPECT_NEAR(race.player->playerObject->Forward().y, 0, 0.01f);
        race.End();
    }
}

TEST(RacerMotion, ParksAtItsEndPosition) {
    SceneObject* finish = SceneObject::Create("Finish");
    SceneObject* point = SceneObject::Create("Point");
    point->SetPosition({3, 0, 745});
    Placed<GameplayEndPositions>(finish, [&](auto& positions) { positions.positionPoints = {point}; });
    TrackRace race([](auto& player) { player.canRotateToDirection = true; });
    std::vector<bool> arrivals;
    race.player->OnMetaAnimStartEvent.Subscribe([&](bool isWon, int) { arrivals.push_back(isWon); });
    race.Start();
    race.player->SetCurrentPlaceIndex(1);
    RunFor(25);
    // Comparing the whole list also proves that the event came just once.
    EXPECT_EQ(arrivals, std::vector{true});
    EXPECT_NEAR(Distance(race.player->GetCurrentPlayerPos(), point->Position()), 0, 0.11f);
    EXPECT_LT(race.player->playerObject->Forward().z, -0.9f);  // back to the finish
}

TEST(RacerMotion, CoastsOnWithoutEndPositions) {
    TrackRace race;
    race.Start();
    RunFor(18);
    ASSERT_TRUE(race.player->IsLevelEnd);
    const float way = race.player->playerParent->LocalPosition().z;
    EXPECT_GT(way, 5);
    RunFor(5);
    // The vehicle doesn't stop dead at the end of the level; five seconds later it has rolled on
    // to about 125.
    EXPECT_NEAR(race.player->playerParent->LocalPosition().z, 125, 1);
}
