/*
 * Measures how far, how fast or how successfully scripted players get with given upgrades, and
 * prints tables. MeasureDistances chooses the measures by edition and by the managers that exist;
 * in most editions it first counts the runs to win with upgrades bought in play. LevelMeasure
 * wraps the player of a mode: Prepare sets level and upgrades, Drive and ReportRun fill its last
 * outcome, and the measuring functions read that after each run. A run that fails makes them
 * return false, which ends the measuring with exit code 1.
 */
#include "app/scripted/DistancePlayer.h"

#include <algorithm>
#include <cstdio>
#include <numeric>
#include <string_view>

#include "app/scripted/FightPlayer.h"
#include "app/scripted/FlyingPlayer.h"
#include "app/scripted/PaceMeasures.h"
#include "app/scripted/RacePlayer.h"
#include "app/scripted/RidingPlayer.h"
#include "app/scripted/RunnerPlayer.h"
#include "app/scripted/ScriptedPlay.h"
#include "app/scripted/SideCarPlayer.h"
#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/delivery/garage/TrainUpgradesManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

using scripted::Wait;

namespace {

/// What a run brought.
struct Outcome {
    // The place stays 0 outside a race, and Tell goes by that when it chooses between place and
    // metres.
    int metres = 0, place = 0;
    double seconds = 0;  ///< of a race
    bool isWon = false;
};

/// Plays one level again and again with the same upgrades, as the player of its mode does or without a finger.
template <class Mode>
class LevelMeasure : public Mode {
public:
    // Counts from 0, unlike the upgrade levels below. The measuring functions use it as their loop
    // variable, and Prepare reads it.
    int levelIndex = 0;
    int engine = 1, boost = 1;  ///< levels as the buttons show them
    bool isIdle = false;
    Outcome last;

protected:
    void Prepare() override {
        // Selecting may load another level, so the upgrades come afterwards and go to the managers
        // found then.
        SelectLevel();
        SetUpgrades();
        GameManager::Instance()->SetAttemptsCounter(1);     // no offers between the runs
        GameManager::Instance()->SetAttemptsEndCounter(9);  // and no lessons
        // Otherwise the place of an earlier run could pass for that of this one.
        last = {};
    }

    void Drive() override {
        if (!isIdle)
            Mode::Drive();
        else if (scripted::Ready("No"))
            scripted::TapWhenReady("No");  // out of the race
        else
            scripted::Frame();
        const auto* race = GameplayAnimController::Instance();
        // The figures are overwritten after each call while the run goes on, so those of the last
        // call before its end remain.
        if (!race || scripted::IsRunOver()) return;
        last.place = race->CurrentPlaceIndex();
        // Whoever hasn't finished gets the time on the running clock.
        last.seconds = race->IsLevelEnd ? race->FinishTime : race->RaceTimer();
    }

    void ReportRun(const std::string&, int metres, const char* end) override {
        last.metres = metres;
        // As a string_view the text is compared; two plain pointers would only compare their
        // addresses.
        last.isWon = end == std::string_view("goal reached");
    }

private:
    // Buttons count from 1 and the managers from 0, so level 5 is set as index 4. One of the two
    // managers must exist: MeasureDistances sees to that before it starts a measure that comes
    // here.
    void SetUpgrades() const {
        if (auto* sideCar = Car2DParameters::Instance()) {
            sideCar->SetEngineUpgradeIndexPerLevel(engine - 1);
            sideCar->SetBoostUpgradeIndexPerLevel(boost - 1);
            return;
        }
        auto* upgrades = CarParameterManager::Instance();
        upgrades->SetEngineUpgradeIndex(engine - 1);
        upgrades->SetEngineUpgradeIndexPerLevel(engine - 1);
        upgrades->SetTiresUpgradeIndex(boost - 1);
        upgrades->SetTiresUpgradeIndexPerLevel(boost - 1);
        // Comes last, when the new indexes are all in place.
        upgrades->UpdateCurrentCarParameters();
    }

    void SelectLevel() const {
        auto* levels = LevelSelectController::Instance();
        // A level that is selected already is not loaded again, which spares the wait between runs
        // with other upgrades.
        if (levels->CurrentSelectedLevelIndex() == levelIndex) return;
        levels->SetCurrentLevel(levelIndex);
        levels->LoadCurrentLevel();
        Wait([levels] { return levels->IsLevelLoaded && scripted::IsMenuReady(); });
    }
};

/// On the ground, not on something of its own load. What it pulls may touch down earlier.
bool RollsAgain(const RearWheelDrive& vehicle) {
    const auto rolls = [&](const engine::Wheel* wheel) {
        // The nearest body above the wheel must be the vehicle's own; the wheels of something
        // pulled belong to another body and don't count.
        if (!wheel || !wheel->IsGrounded() || wheel->Above<engine::Body>() != vehicle.Rigid()) return false;
        const engine::Collider* ground = wheel->GroundHit().collider;
        // What hangs under the vehicle's parent is its load and no ground.
        return ground && !ground->Host()->IsBelow(vehicle.Host()->Parent());
    };
    return std::ranges::any_of(vehicle.Wheels(), rolls);
}

/// Measures the first jump alone: what a vehicle hits or rolls on afterwards is luck.
class JumpPlayer : public LevelMeasure<scripted::LevelPlayer> {
public:
    double jump = 0;  ///< sum, metres

private:
    void Prepare() override {
        // Comes first because it may load another level, whose bodies are the ones to be switched
        // off.
        LevelMeasure::Prepare();
        const engine::SceneObject* start = engine::FindFirst<StartingPlayerLocation>()->Host();  // holds the vehicle
        // Bodies beside the start are taken away so that nothing stands in the way of the jump;
        // those below the start, the vehicle among them, stay.
        for (engine::Body* body : start->Parent()->AllBelow<engine::Body>())
            if (!body->Host()->IsBelow(start)) body->Host()->SetActive(false);
    }

    // Replaces the whole run of the base: it ends at the landing and restarts the level without
    // taking any pay.
    bool PlayRun() override {
        if (!StartRun()) return false;
        scripted::Touch({5, 5});
        int metres = 0;
        const bool hasLanded = scripted::Wait([&] {
            const RearWheelDrive* vehicle = CurrentVehicle();
            metres = vehicle->currentDistance;
            // Without the 20 metres a vehicle that still rolls at the start would count as landed.
            return scripted::IsRunOver() || vehicle->AfterFirstHit() || (metres > 20 && RollsAgain(*vehicle));
        });
        // Added up over the runs of this player; MeasureJumps divides by their number.
        jump += metres;
        scripted::Release();
        GameManager::Instance()->RestartLevel();
        return hasLanded;
    }
};

// Index in the list of levels, or 0 when none has that name.
int PlainestLevel() {
    const auto& levels = LevelSelectController::Instance()->LevelParameters();
    const auto plain = std::ranges::find(levels, "Level01", &LevelSelectController::LevelSettings::sceneName);
    return plain == levels.end() ? 0 : int(plain - levels.begin());
}

/// Counted on from the first; the levels of the match race and the slingshot are no scenes.
int CurrentLevel() {
    if (ProjectTypeHelper::Is({Edition10})) return CarTypeController::Instance()->CurrentLevel();
    if (ProjectTypeHelper::Is({Edition08})) {
        auto* missions = LiveOpsManager::Instance();
        // With 5 missions to a variant, mission 3 of variant 2 is 2 * 5 + 3 = 13.
        return missions->variantIndex() * missions->missionsCount() + missions->missionIndex();
    }
    auto* levels = LevelSelectController::Instance();
    // Finished loops are added so that the number still rises after the last level: with 10
    // levels, index 2 in the second loop is 12.
    return levels->CurrentSelectedLevelIndex() + levels->TotalLoopCount() * int(levels->LevelParameters().size());
}

// A sum of upgrade indexes from the first manager that exists. CountRunsToWin only uses the
// difference between two such sums.
int UpgradesBought() {
    if (const auto* upgrades = CarParameterManager::Instance())
        return int(upgrades->engineUpgradeIndex() + upgrades->tiresUpgradeIndex() +
                   upgrades->offlineEarningUpgradeIndex());
    if (const auto* upgrades = Car2DParameters::Instance())
        return upgrades->engineUpgradeIndex() + upgrades->boostUpgradeIndex() + upgrades->offlineEarningUpgradeIndex();
    if (const auto* upgrades = TrainUpgradesManager::Instance())
        return std::accumulate(upgrades->upgrades.begin(), upgrades->upgrades.end(), 0);
    return 0;
}

std::unique_ptr<scripted::Player> PlayerWhoFights() {
    auto player = std::make_unique<scripted::FightPlayer>();
    player->fightsAlways = true;
    return player;
}

/// By a player who holds the screen, or fights, and spends all coins.
bool CountRunsToWin() {
    constexpr int mostRuns = 25;
    if (!Wait([] { return LevelSelectController::Instance() != nullptr; })) return false;  // the first scene loads
    const auto player = ProjectTypeHelper::Is({Edition38}) ? PlayerWhoFights() : PlayerOfEdition();
    const int first = CurrentLevel();
    for (int level = first; level < first + measuredLevels; ++level) {
        const int upgrades = UpgradesBought();
        int runs = 0;
        // Runs go on until the level number has risen. The wait lets the next level load before
        // that number is read again.
        for (; runs < mostRuns && CurrentLevel() <= level; ++runs)
            if (!PlayRuns(*player, 1) || !Wait([] { return LevelSelectController::Instance()->IsLevelLoaded; }))
                return false;
        const bool isWon = CurrentLevel() > level;
        std::printf("level %d: %s %d runs, with %d upgrades more\n", level - first + 1,
                    isWon ? "won after" : "not won in", runs, UpgradesBought() - upgrades);
        std::fflush(stdout);
        // Later levels can't be reached without this one. That is a result and no failure, so the
        // function still returns true.
        if (!isWon) break;
    }
    return true;
}

void Tell(const Outcome& outcome) {
    if (outcome.place > 0)
        std::printf("  place %d in %.1f s", outcome.place, outcome.seconds);
    else
        std::printf("  %d m%s", outcome.metres, outcome.isWon ? " (won)" : "");
}

/// One run on each level without upgrades.
template <class Mode>
bool MeasureLevels(const char* title, LevelMeasure<Mode>& player) {
    std::printf("%s player:", title);
    for (player.levelIndex = 0; player.levelIndex < measuredLevels; ++player.levelIndex) {
        // Runs are played one at a time, because the outcome holds only the latest.
        if (!PlayRuns(player, 1)) return false;
        Tell(player.last);
    }
    std::printf("\n");
    return true;
}

template <class Mode>
bool MeasureIdle() {
    LevelMeasure<Mode> idle;
    idle.isIdle = true;
    return MeasureLevels("idle", idle);
}

/// Who steers, to be compared with the others who only hold.
template <class Mode>
bool MeasureGood() {
    LevelMeasure<Mode> player;
    player.isGood = true;
    return MeasureLevels("good", player);
}

/// Whole runs on each level with both upgrades at the same level.
template <class Mode>
bool MeasureUpgrades(int runs) {
    LevelMeasure<Mode> player;
    // Only some modes have this switch; for the others the line is left out when the template is
    // compiled.
    if constexpr (requires { player.isStill; }) player.isStill = true;
    for (player.levelIndex = 0; player.levelIndex < measuredLevels; ++player.levelIndex) {
        std::printf("level %d with upgrades at", player.levelIndex + 1);
        for (const int upgrades : {1, 5, 10, 15}) {
            player.engine = player.boost = upgrades;
            Outcome sum;
            for (int run = 0; run < runs; ++run) {
                if (!PlayRuns(player, 1)) return false;
                sum.metres += player.last.metres;
                sum.place += player.last.place;
                sum.seconds += player.last.seconds;
                // One win among the runs is enough for "(won)" behind the average.
                sum.isWon |= player.last.isWon;
            }
            std::printf("  %d:", upgrades);
            // Metres are cut to whole ones, but the place is rounded: places 1, 2 and 2 give (5 +
            // 1) / 3 = 2, where plain division would give 1. Without a race it stays 0. Needs at
            // least one run, which Play ensures.
            Tell({sum.metres / runs, (sum.place + runs / 2) / runs, sum.seconds / runs, sum.isWon});
            std::fflush(stdout);
        }
        std::printf("\n");
    }
    return true;
}

bool MeasureJumps(int runs) {
    std::printf("jump by  engine   boost\n");
    for (const int level : {1, 5, 10, 15}) {
        // New players for each row, so that their sums start at 0. Each raises one upgrade while
        // the other stays at 1.
        JumpPlayer byEngine, byBoost;
        byEngine.engine = byBoost.boost = level;
        byEngine.levelIndex = byBoost.levelIndex = PlainestLevel();
        if (!PlayRuns(byEngine, runs) || !PlayRuns(byBoost, runs)) return false;
        std::printf("%7d  %4.0f m  %4.0f m\n", level, byEngine.jump / runs, byBoost.jump / runs);
        std::fflush(stdout);
    }
    return true;
}

/// How many of so many fights are won by somebody who only hits, and by somebody who blocks too.
bool MeasureFights(int runs) {
    LevelMeasure<scripted::FightPlayer> fighter;
    fighter.fightsAlways = true;
    for (fighter.levelIndex = 0; fighter.levelIndex < measuredLevels; ++fighter.levelIndex)
        for (const bool onlyHits : {false, true}) {
            fighter.onlyHits = onlyHits;
            std::printf("level %d, %s, wins with upgrades at", fighter.levelIndex + 1,
                        onlyHits ? "only hits" : "blocks");
            for (const int upgrades : {1, 3, 5, 7}) {
                fighter.engine = fighter.boost = upgrades;
                int wins = 0;
                for (int run = 0; run < runs; ++run) {
                    if (!PlayRuns(fighter, 1)) return false;
                    // A win adds 1, anything else 0.
                    wins += fighter.last.isWon;
                }
                std::printf("  %d: %d of %d", upgrades, wins, runs);
                std::fflush(stdout);
            }
            std::printf("\n");
        }
    return true;
}

template <class Mode, class GoodMode = Mode>
bool Measure(int runs) {
    // Stops at the first measure that fails. GoodMode can differ from Mode when steering takes
    // another player, as with flying.
    return MeasureGood<GoodMode>() && MeasureIdle<Mode>() && MeasureUpgrades<Mode>(runs);
}

}  // namespace

// The measures return true on success, and the negation makes that exit code 0. The order of the
// questions matters: the side car is asked for before the lack of a CarParameterManager ends the
// measuring, and what follows relies on that manager.
int MeasureDistances(int runs) {
    engine::Clock::ByHand();
    if (ProjectTypeHelper::Is({Edition10}))
        return !(Wait([] { return CarTypeController::Instance() && scripted::IsMenuReady(); }) &&
                 MeasureReactions(runs));
    if (!CountRunsToWin()) return 1;
    if (ProjectTypeHelper::Is({Edition08})) return 0;  // the sling throws as far as its player aims
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) return !MeasureDeliveries(runs);
    if (Car2DParameters::Instance())
        return !(MeasureIdle<scripted::SideCarPlayer>() && MeasureUpgrades<scripted::SideCarPlayer>(runs));
    if (!CarParameterManager::Instance()) return 0;  // nothing goes far there
    if (ProjectTypeHelper::Is({Edition38})) return !MeasureFights(runs);
    if (ProjectTypeHelper::Is({Edition42})) return !Measure<scripted::RunnerPlayer>(runs);
    if (GameplayAnimController::Instance()) return !Measure<scripted::RacePlayer>(runs);
    if (ProjectTypeHelper::IsFlyingGroup()) return !Measure<scripted::LevelPlayer, scripted::FlyingPlayer>(runs);
    if (ProjectTypeHelper::IsRagdollGroup()) return !Measure<scripted::RidingPlayer>(runs);
    if (!Measure<scripted::LevelPlayer>(runs)) return 1;
    // Without a start there are no jumps to measure and the result is 0. JumpPlayer uses the start
    // without asking, so this question has to come first.
    return engine::FindFirst<StartingPlayerLocation>() && !MeasureJumps(runs);
}
