/*
 * Checks the roads that the controller lays out and how swaps of vehicle on them are judged.
 * `RaceOnChunks` takes a level and a callback that changes templates, prices and rules before the
 * road is laid; `CreateLevel` then lays another one on demand. The layout is drawn at random, so
 * its rules are tested over many draws. The last test follows the dust at a vehicle's wheel.
 */
#include <gtest/gtest.h>

#include <set>

#include "game/racing/match/ChunkParticles.h"
#include "tests/game/racing/match/RaceOnChunks.h"

using namespace engine;
using enum CarTypeEnum;

static std::vector<CarTypeEnum> TypesAlong(const ChunkTypeController& road) {
    std::vector<CarTypeEnum> types;
    for (const auto& chunk : road.chunks) types.push_back(chunk->BestCarType());
    return types;
}

TEST(ChunkTypeController, LaysOutLevelsByTheirRules) {
    const struct {
        int level;
        // `templates` is how many different types the road has; `least` and `most` bound its
        // number of chunks.
        size_t templates, least, most;
    } cases[]{{0, 2, 3, 3}, {1, 2, 4, 5}, {4, 3, 4, 5}, {9, 3, 4, 6}, {10, 3, 5, 7}};
    for (const auto& [level, templates, least, most] : cases) {
        SCOPED_TRACE(level);
        const RaceOnChunks race(level, [](RaceOnChunks& it) {
            it.control->defaultUnlockedCars = {MoonRover};
            it.templates[int(Jeep)]->dontUseAsFirst = true;
            // Jeep and Snowmobile exclude each other and the Tank isn't owned, so of the five
            // vehicles at most three types can meet on a road, as the table expects from level 4
            // on.
            it.road->ignoreChunkPairs = {{it.templates[int(Jeep)], it.templates[int(Snowmobile)]}};
        });
        for (int draw = 0; draw < 40; ++draw) {
            race.control->CreateLevel(false);
            const std::vector<CarTypeEnum> types = TypesAlong(*race.road);
            const std::set<CarTypeEnum> different(types.begin(), types.end());
            EXPECT_EQ(different.size(), templates);
            EXPECT_TRUE(types.size() >= least && types.size() <= most) << types.size();
            EXPECT_EQ(std::ranges::adjacent_find(types), types.end()) << "no chunk follows its like";
            EXPECT_FALSE(different.contains(Tank)) << "not owned";
            EXPECT_FALSE(different.contains(Jeep) && different.contains(Snowmobile)) << "never together";
            EXPECT_NE(types.front(), Jeep) << "never first";
            EXPECT_TRUE(level > 0 || types.front() == Mustang);
            // The finish moves with the road: three chunks put it at -15 + 3 * `Length`, four put
            // it one `Length` further.
            EXPECT_FLOAT_EQ(race.finish->Position().x, -15 + RaceOnChunks::Length * float(types.size()));
            EXPECT_EQ(race.control->CurrentCarType, types.front());
        }
        for (SceneObject* root : Scenes::Active().Roots()) Destroy(root);
        RunFrames(1);
    }
}

TEST(ChunkTypeController, BeginsWithTheNewVehicle) {
    const RaceOnChunks race(5, [](RaceOnChunks& it) {
        // The tank shares its road with an older vehicle.
        it.templates[int(Tank)]->vehicleParams[0] = {Mustang, {Tank, Boat}, {}, 1};
    });
    for (int draw = 0; draw < 20; ++draw) {
        // Unlocked anew for each draw, since laying out the level uses up the mark of the new
        // vehicle and sets it back to -1. Without the mark nothing would oblige the Tank to come
        // first.
        race.control->UnlockCar(Tank);
        race.control->CreateLevel(false);
        EXPECT_EQ(race.control->CurrentCarType, Tank);
        EXPECT_EQ(race.control->AvailableCarTypes.front(), Tank);
    }
    EXPECT_EQ(ChunkTypeController::LastUnlockedCarValue, -1) << "only once";
    race.templates[int(Tank)]->ClearCachedValues(true);
    EXPECT_EQ(race.templates[int(Tank)]->BestCarType(), Boat) << "a legendary level lends the vehicle";
}

TEST(ChunkTypeController, FewOwnedVehiclesStillGiveALevel) {
    const RaceOnChunks race(5, [](RaceOnChunks& it) {
        // A price of 0 means owned from the start, which leaves Jeep as the one vehicle to build a
        // level from.
        for (CarTypeParams& params : it.control->carParams) params.coinsPrice = params.carType == Jeep ? 0 : 100;
    });
    EXPECT_GE(race.road->chunks.size(), 4u);
    EXPECT_EQ(race.control->AvailableCarTypes, std::vector{Jeep});
}

TEST(ChunkTypeController, RulesThatLeaveNothingStillGiveALevel) {
    // The first rule bars every template from the first place, the second bars every pair of
    // different templates. Kept strictly, neither allows a road of four chunks, so the controller
    // has to give way on them.
    const std::function<void(RaceOnChunks&)> rules[]{[](RaceOnChunks& it) {
                                                         for (const auto& chunk : it.templates)
                                                             chunk->dontUseAsFirst = true;
                                                     },
                                                     [](RaceOnChunks& it) {
                                                         for (const auto& one : it.templates)
                                                             for (const auto& other : it.templates)
                                                                 if (one != other)
                                                                     it.road->ignoreChunkPairs.push_back({one, other});
                                                     }};
    for (const auto& rule : rules) {
        EXPECT_GE(RaceOnChunks(5, rule).road->chunks.size(), 4u);
        for (SceneObject* root : Scenes::Active().Roots()) Destroy(root);
        RunFrames(1);
    }
}

TEST(ChunkTypeController, KnowsWhichSwapIsPerfect) {
    const RaceOnChunks race(10);
    race.Start();
    const struct {
        float beforeEnd;  ///< of the chunk; the reach is 5 m
        bool isFitting;
        int perfects;  ///< after the swap
    } cases[]{{4, false, 1}, {6, true, 1}, {-1, false, 1}, {4, true, 2}, {-3, false, 1}, {-3, true, 2}};
    // Positive distances lie before the end, negative ones past it. The misfit at 4 leaves the
    // count at 1, and so does the fit at 6, which is out of reach. The fit at 4 makes it 2, the
    // misfit at -3 takes it back to 1, and the fit at -3 makes it 2 again.
    for (const auto& [beforeEnd, isFitting, perfects] : cases) {
        race.GoBeforeEnd(beforeEnd);
        // Before the end a swap is measured by the next chunk; past it, `CurrentChunk` has already
        // moved on.
        const CarTypeEnum best = (beforeEnd > 0 ? race.road->NextChunk : race.road->CurrentChunk)->BestCarType();
        EXPECT_TRUE(race.control->ChangeCar(isFitting ? best : race.Misfit(), false));
        EXPECT_EQ(race.control->CurrentPerfects, perfects) << beforeEnd << " " << isFitting;
    }
    while (race.road->NextChunk) race.GoBeforeEnd(-1);
    // 8.5 m is beyond the usual reach of 5 and the vehicle is a misfit, yet with no chunk to
    // follow the count goes from 2 to 3.
    race.GoBeforeEnd(8.5f);
    EXPECT_TRUE(race.control->ChangeCar(race.Misfit(), false));
    EXPECT_EQ(race.control->CurrentPerfects, 3) << "before the finish every one is";
}

TEST(ChunkParticles, ComeFromTheWheelOfAMisfit) {
    SceneObject* vehicle = SceneObject::Create("Car");
    auto* car = Placed<CarType>(vehicle, [&](CarType& it) { it.wheelTrans = {SceneObject::Create("Wheel", vehicle)}; });
    car->wheelTrans[0]->SetPosition({3, 0, 0});
    auto* dust = Placed<ChunkParticles>(SceneObject::Create("Dust"), [](ChunkParticles& effect) {
        effect.particles = effect.Host()->Add<ParticleSystem>();
        effect.particles->rate = 20;
        effect.useSpeedMultiplier = true;
        effect.wheelIndex = 0;
    });
    dust->Enable(car, 0.5f, true);
    // The rate of 20 times the speed factor of 0.5.
    EXPECT_FLOAT_EQ(dust->particles->rate, 10);
    // The first two updates keep emission off while the dust is brought to the wheel; the third
    // turns it on.
    for (int frame = 0; frame < 2; ++frame) dust->UpdateParticles(car);
    EXPECT_FALSE(dust->particles->emitting) << "no streak between the old wheel and the new one";
    dust->UpdateParticles(car);
    EXPECT_TRUE(dust->particles->emitting);
    EXPECT_EQ(dust->Position().x, 3);
    dust->Enable(car, 1, false);
    EXPECT_EQ(dust->particles->rate, 0) << "a vehicle that fits raises none";
}
