/*
 * Runs whole races through pit areas and checks who gets which spot, when racers may leave and
 * what the areas change on the way. Racers are added and ranked first, then areas and spots are
 * placed, then the lane that joins the spots, and the race starts last. A start area takes a racer
 * in, the lane hands out a spot, the spot reports back through ReleasePitStopSpot, and an end area
 * restores the normal drive.
 */
#include <gtest/gtest.h>

#include "game/racing/pit_stop/PitStopBoard.h"
#include "tests/game/racing/pit_stop/PitLane.h"
#include "tests/support/SteeredRace.h"

using namespace engine;

namespace {
PitStopArea* PlaceArea(float position, const std::function<void(PitStopArea&)>& settings = {}) {
    return Placed<PitStopArea>(SceneObject::Create("Area"), [&](PitStopArea& area) {
        area.position = position;
        if (settings) settings(area);
    });
}
// Steps frame by frame for at most 1500 frames, so a condition that never comes true fails the
// test instead of hanging it. The condition is evaluated again after the loop and must bear
// repeated calls.
void RunUntil(const std::function<bool()>& condition) {
    for (int i = 0; i < 1500 && !condition(); ++i) RunFrames(1);
    EXPECT_TRUE(condition());
}
}  // namespace

TEST(PitLane, FillsFromTheFarEndAndHoldsThoseBehindThePlayer) {
    SteeredRace steered;
    TrackRace& race = steered.race;
    // A later start time puts a racer further ahead: 4 for the rival in front, 3 for the player
    // and 0 for the rival behind.
    const auto startAt = [](float seconds) {
        return [=](OpponentGameplayAnimController& rival) { rival.startTime = seconds; };
    };
    auto* ahead = race.Add<OpponentGameplayAnimController>("Ahead", startAt(4));
    race.Add<OpponentGameplayAnimController>("Behind", startAt(0));
    race.player->startTime = 3;
    race.Rank();
    PlaceArea(10);
    PlaceArea(50, [](PitStopArea& area) { area.itsEndArea = true; });
    PitStopSpot* far = PlaceSpot(40, 1);
    PitStopSpot* middle = PlaceSpot(38, 1);
    PitStopSpot* near = PlaceSpot(36, 1);
    // The spots are handed over out of order, yet the one at 36 gets index 0: the lane numbers
    // them by position and not by their order in the list.
    PlaceLane({far, near, middle});
    EXPECT_EQ(near->SlotIndex(), 0);
    race.Start();
    RunUntil([&] { return far->IsUsed(); });
    // The first to arrive takes the farthest spot, so those who follow needn't pass it.
    EXPECT_EQ(far->SlotPlayer(), ahead);
    RunUntil([&] { return middle->IsUsed() && near->IsUsed(); });
    EXPECT_EQ(middle->SlotPlayer(), race.player);
    RunFor(2);  // the rival's crew is done long since
    // The rival behind has to stay while the player in front of it is still being served.
    EXPECT_TRUE(near->IsUsed());
    RunUntil([&] { return !middle->IsUsed(); });
    RunFrames(5);
    // The player's leaving frees the one behind within a few frames.
    EXPECT_FALSE(far->IsUsed() || near->IsUsed());
    RunUntil([&] { return !race.player->isInPitStopArea; });
}

TEST(PitLane, GivesEachASpotOfItsOwnHoweverCloseTheyCome) {
    SteeredRace steered;
    TrackRace& race = steered.race;
    // The rivals start 0.1 to either side of the player, so the three come in almost together.
    for (float start : {3.1f, 2.9f})
        race.Add<OpponentGameplayAnimController>("Rival", [=](auto& rival) { rival.startTime = start; });
    race.player->startTime = 3;
    race.Rank();
    PlaceArea(10, [](PitStopArea& area) { area.preparePitSpotWheels = true; });
    const std::vector spots{PlaceSpot(30, 1), PlaceSpot(35, 1), PlaceSpot(40, 1)};
    PlaceLane(spots);
    race.Start();
    int stops = 0;
    RunUntil([&] {
        for (const PitStopSpot* spot : spots) {
            if (!spot->IsUsed()) continue;
            // Sets one bit for each slot used: slots 0, 1 and 2 give 1 + 2 + 4 = 7, which ends the
            // run. A slot may be seen on many frames without changing the sum.
            stops |= 1 << spot->SlotIndex();
            // Positions are percents of the road, so a racer at spot 35 must stand at a share of
            // 0.35.
            EXPECT_NEAR(spot->SlotPlayer()->CurrentNormalizedTimeIgnoredStartTime, spot->position * 0.01f, 0.01f);
        }
        return stops == 7;
    });
}

TEST(PitLane, LetsThoseGoWhoGetReadyWhileThePlayersCrewTidiesUp) {
    TrackRace race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    ClipPlayer* member = SceneObject::Create("Member")->Add<ClipPlayer>();
    member->clips = {Make<AnimationClip>("Scene", 9.0f)};
    PitStopSpot* behind = PlaceSpot(10, 1);
    PitStopSpot* ahead = PlaceSpot(20, 0, [&](PitStopSpot& spot) {
        spot.DefaultStartAnimations.resize(1);
        spot.DefaultStartAnimations[0].animations = {member};
        spot.DefaultStartAnimations[0].useRevertAtEnd = true;  // three seconds
    });
    PitStopPositions* lane = PlaceLane({behind, ahead});
    race.Start();
    RunFor(1);
    // The lane no longer hands out spots by itself, so the test decides who stands where. Its
    // release method still serves as the callback.
    lane->SetEnabled(false);
    ahead->EnableSlot(*race.player, {lane, &PitStopPositions::ReleasePitStopSpot});
    RunFor(0.5);
    behind->EnableSlot(*rival, {lane, &PitStopPositions::ReleasePitStopSpot});
    RunFor(2);
    // The player has been at the spot for 0.5 + 2 = 2.5 s, less than the three seconds the crew
    // needs. The rival waits behind, and at 4.5 s both are gone.
    EXPECT_TRUE(ahead->IsUsed() && behind->IsUsed());
    RunFor(2);
    EXPECT_FALSE(ahead->IsUsed() || behind->IsUsed());
}

TEST(PitArea, ChangesSpeedAndSteeringOnTheWay) {
    SteeredRace steered;
    TrackRace& race = steered.race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    PlaceArea(20, [](PitStopArea& area) { area.pitStopSpeedMultiplier = 0.5f; });
    PlaceArea(40, [](PitStopArea& area) { area.itsEndArea = true; });
    PlaceArea(60, [](PitStopArea& area) { area.distanceToSetTargetValues = 0; });
    PlaceArea(70, [](PitStopArea& area) {
        area.itsEndArea = true;
        area.distanceToSetTargetValues = 0;
    });
    // A lane without spots lets the racers drive through without a stop.
    PlaceLane({});
    race.Start();
    const auto driveTo = [&](float share) {
        RunUntil([&] { return race.player->CurrentNormalizedTimeIgnoredStartTime >= share; });
    };
    driveTo(0.19f);
    EXPECT_FALSE(race.player->isInPitStopArea);
    driveTo(0.25f);
    EXPECT_TRUE(race.player->isInPitStopArea && rival->isInPitStopArea);
    EXPECT_EQ(race.player->pitStopSpeedFactor, 0.5f);
    EXPECT_EQ(rival->pitStopSpeedFactor, 0.5f);
    EXPECT_EQ(steered.steering->moveRangeMinMax, 2);
    EXPECT_TRUE(steered.steering->isInCustomArea());
    driveTo(0.45f);
    EXPECT_FALSE(race.player->isInPitStopArea);
    EXPECT_EQ(race.player->pitStopSpeedFactor, 1);
    EXPECT_EQ(steered.steering->moveRangeMinMax, 5);
    EXPECT_FALSE(steered.steering->isInCustomArea());
    driveTo(0.65f);
    EXPECT_EQ(steered.steering->moveRangeMinMax, 2);
    // An area whose distance is 0 still narrows the steering range from 5 to 2, but does not count
    // as a custom area.
    EXPECT_FALSE(steered.steering->isInCustomArea());
    driveTo(0.75f);
    EXPECT_EQ(steered.steering->moveRangeMinMax, 5);
}

TEST(PitArea, TakesOneRacerInAStep) {
    SteeredRace steered;
    TrackRace& race = steered.race;
    auto* rival = race.Add<OpponentGameplayAnimController>("Rival");
    race.Rank();
    PlaceArea(0);
    PlaceLane({});
    race.Start();
    // Counts the racers inside, 0 to 2. Both reach the area at position 0 at once, but it takes in
    // one on a frame and the other on the next.
    const auto inside = [&] { return int(race.player->isInPitStopArea) + int(rival->isInPitStopArea); };
    RunUntil([&] { return inside() > 0; });
    EXPECT_EQ(inside(), 1);
    RunFrames(1);
    EXPECT_EQ(inside(), 2);
    EXPECT_TRUE(rival->isPlayerAheadInPitStopArea);
}
