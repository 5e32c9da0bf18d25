/*
 * Prints tables of how upgrades and reaction times change the outcome of deliveries and match
 * races. Both measurements go level by level, put the game into a known state before each run, let
 * a scripted player do a single run and add up the result. MeasureDeliveries relies on
 * LoadDelivery for that state and on Delivered for what happens without a finger. Either one stops
 * with false as soon as a run fails.
 */
#include "app/scripted/PaceMeasures.h"

#include <algorithm>
#include <cstdio>

#include "app/scripted/DeliveryPlayer.h"
#include "app/scripted/MatchPlayer.h"
#include "app/scripted/ScriptedPlay.h"
#include "app/scripted/Steps.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scenes.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/delivery/stops/TrainStopTrigger.h"
#include "game/racing/match/CarTypeController.h"

using namespace engine;
using scripted::Wait;

namespace {

bool LoadDelivery(int level) {
    Wait([] { return false; }, 2);  // a win still leads on to the next one
    auto* levels = LevelSelectController::Instance();
    // The division drops the remainder: with 5 levels and a total of 7, 7 / 5 * 5 + 5 gives 10,
    // the next multiple of 5.
    const int count = int(levels->LevelParameters().size());
    // In a new pass nothing has been delivered. After so many of them the levels are in their first order again.
    levels->SetTotalLoopCount(levels->TotalLoopCount() / count * count + count);
    // Makes each earlier level the current one in turn, because UnlockNextLevel takes no level of
    // its own.
    for (int i = 0; i < level; ++i) {
        levels->SetCurrentLevel(i);
        levels->UnlockNextLevel();
    }
    levels->SetCurrentLevel(level);
    Scenes::Load("Main");
    scripted::Frame();
    return Wait([] { return LevelSelectController::Instance() && LevelSelectController::Instance()->IsLevelLoaded; });
}

int Delivered() {
    int count = 0;
    // Stops with a loadAnimation are left out of the sum.
    for (TrainStopTrigger* stop : FindAll<TrainStopTrigger>())
        if (!stop->loadAnimation) count += stop->railcarsDelivered();
    return count;
}

}  // namespace

bool MeasureDeliveries(int runs) {
    const int levels = std::min(measuredLevels, int(LevelSelectController::Instance()->LevelParameters().size()));
    for (int level = 0; level < levels; ++level) {
        std::printf("level %d, seconds for a trip with speed at", level + 1);
        for (const int speed : {1, 5, 10, 15}) {
            auto* upgrades = TrainUpgradesManager::Instance();
            // Set and saved before LoadDelivery loads the scene for the runs.
            upgrades->upgrades[TrainUpgradesManager::Engine] = speed;
            upgrades->SaveUpgrades();
            scripted::DeliveryPlayer driver;
            driver.onlyDrives = true;
            double seconds = 0;
            for (int run = 0; run < runs; ++run) {
                if (!LoadDelivery(level)) return false;
                // Taken after loading, so that only the trip itself is timed.
                const double start = scripted::Played();
                if (!PlayRuns(driver, 1)) return false;
                seconds += scripted::Played() - start;
            }
            // The average divides by runs, which therefore has to be at least 1.
            std::printf("  %d: %.0f", speed, seconds / runs);
            std::fflush(stdout);
        }
        // The idle minute starts on a freshly loaded level, with the speed still at 15 from the
        // loop above. Only the difference between the two counts is printed.
        if (!LoadDelivery(level)) return false;
        const int before = Delivered();
        Wait([] { return false; }, 60);
        std::printf("  without a finger: %d delivered\n", Delivered() - before);
    }
    return true;
}

bool MeasureReactions(int runs) {
    for (int level = 0; level < measuredLevels; ++level) {
        std::printf("level %d, wins by seconds until the tap", level + 1);
        // Longer than the 120 seconds that MatchPlayer gives a race, so the first vehicle is kept
        // to the end.
        constexpr double never = 1000;
        // Each value must be above 0: with 0 MatchPlayer would report every race, sit out each
        // fourth one and return false for a loss.
        for (const double reaction : {0.3, 0.6, 0.9, 1.2, 1.6, never}) {
            scripted::MatchPlayer racer;
            racer.reaction = reaction;
            int wins = 0;
            for (int run = 0; run < runs; ++run) {
                CarTypeController::Instance()->SetCurrentLevel(level);
                CarTypeController::Instance()->SetCurrentProgress_0_1(0);  // no further vehicles
                GameManager::Instance()->RestartLevel();
                scripted::Frame();
                if (!PlayRuns(racer, 1)) return false;
                wins += racer.isWon;
            }
            reaction < never ? std::printf("  %.1f", reaction) : std::printf("  never");
            std::printf(": %d of %d", wins, runs);
            std::fflush(stdout);
        }
        std::printf("\n");
    }
    return true;
}
