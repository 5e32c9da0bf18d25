#include "app/scripted/DistancePlayer.h"

#include <algorithm>
#include <cstdio>
#include <string_view>

#include "app/scripted/LevelPlayer.h"
#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

namespace {

/// Plays the same level again and again with the same upgrades.
class DistancePlayer : public scripted::LevelPlayer {
public:
    int levelIndex = 0;
    int engine = 1, boost = 1;  ///< levels as the buttons show them
    // Sums
    double secondsToJump = 0, distance = 0;
    int wins = 0;

protected:
    void Prepare() override {
        SelectLevel();
        auto* upgrades = CarParameterManager::Instance();
        upgrades->SetEngineUpgradeIndex(engine - 1);
        upgrades->SetEngineUpgradeIndexPerLevel(engine - 1);
        upgrades->SetTiresUpgradeIndex(boost - 1);
        upgrades->SetTiresUpgradeIndexPerLevel(boost - 1);
        upgrades->UpdateCurrentCarParameters();
        GameManager::Instance()->SetAttemptsCounter(1);     // no offers between the runs
        GameManager::Instance()->SetAttemptsEndCounter(9);  // and no lessons
    }

    void Drive() override {
        const double start = scripted::Played();
        scripted::Touch({5, 5});
        scripted::Wait([] { return scripted::IsRunOver() || CurrentVehicle()->IsAfterJump(); });
        secondsToJump += scripted::Played() - start;
        scripted::Wait(scripted::IsRunOver, 120);
    }

    void ReportRun(const std::string&, int metres, const char* end) override {
        distance += metres;
        wins += end == std::string_view("goal reached");
    }

private:
    void SelectLevel() const {
        auto* levels = LevelSelectController::Instance();
        if (levels->CurrentSelectedLevelIndex() == levelIndex) return;
        levels->SetCurrentLevel(levelIndex);
        levels->LoadCurrentLevel();
        scripted::Wait([levels] { return levels->IsLevelLoaded && scripted::IsMenuReady(); });
    }
};

/// On the ground, not on something of its own load. What it pulls may touch down earlier.
bool RollsAgain(const RearWheelDrive& vehicle) {
    const auto rolls = [&](const engine::Wheel* wheel) {
        if (!wheel || !wheel->IsGrounded() || wheel->Above<engine::Body>() != vehicle.Rigid()) return false;
        const engine::Collider* ground = wheel->GroundHit().collider;
        return ground && !ground->Host()->IsBelow(vehicle.Host()->Parent());
    };
    return std::ranges::any_of(vehicle.Wheels(), rolls);
}

/// Measures the first jump alone: what a vehicle hits or rolls on afterwards is luck.
class JumpPlayer : public DistancePlayer {
public:
    double jump = 0;  ///< sum, metres

private:
    void Prepare() override {
        DistancePlayer::Prepare();
        const engine::SceneObject* start = engine::FindFirst<StartingPlayerLocation>()->Host();  // holds the vehicle
        for (engine::Body* body : start->Parent()->AllBelow<engine::Body>())
            if (!body->Host()->IsBelow(start)) body->Host()->SetActive(false);
    }

    bool PlayRun() override {
        if (!StartRun()) return false;
        scripted::Touch({5, 5});
        int metres = 0;
        const bool hasLanded = scripted::Wait([&] {
            const RearWheelDrive* vehicle = CurrentVehicle();
            metres = vehicle->currentDistance;
            return scripted::IsRunOver() || vehicle->AfterFirstHit() || (metres > 20 && RollsAgain(*vehicle));
        });
        jump += metres;
        scripted::Release();
        GameManager::Instance()->RestartLevel();
        return hasLanded;
    }
};

int PlainestLevel() {
    const auto& levels = LevelSelectController::Instance()->LevelParameters();
    const auto plain = std::ranges::find(levels, "Level01", &LevelSelectController::LevelSettings::sceneName);
    return plain == levels.end() ? 0 : int(plain - levels.begin());
}

bool Play(DistancePlayer& player, int runs) {
    for (int run = 0; run < runs; ++run) {
        if (player.PlayRun()) continue;
        std::fprintf(stderr, "game: stuck after %d runs with engine %d and boost %d; buttons: %s\n", run, player.engine,
                     player.boost, scripted::Buttons().c_str());
        return false;
    }
    return true;
}

}  // namespace

int MeasureDistances(int runs) {
    engine::Clock::ByHand();
    if (!scripted::Wait(scripted::IsMenuReady) || !CarParameterManager::Instance() || !CurrentVehicle() ||
        !engine::FindFirst<StartingPlayerLocation>()) {
        std::fprintf(stderr, "game: only vehicles that jump can be measured\n");
        return 1;
    }
    DistancePlayer beginner;
    if (!Play(beginner, runs)) return 1;
    const double goal = 500 * LevelSelectController::Instance()->LevelParameters()[0].progressBarScale;
    std::printf("first level: off in %.1f s, %.0f of %.0f m, %d of %d runs won\n", beginner.secondsToJump / runs,
                beginner.distance / runs, goal, beginner.wins, runs);
    std::printf("level  jump by engine  by boost\n");
    for (const int level : {1, 5, 10, 15}) {
        JumpPlayer byEngine, byBoost;
        byEngine.engine = byBoost.boost = level;
        byEngine.levelIndex = byBoost.levelIndex = PlainestLevel();
        if (!Play(byEngine, runs) || !Play(byBoost, runs)) return 1;
        std::printf("%5d  %12.0f m  %6.0f m\n", level, byEngine.jump / runs, byBoost.jump / runs);
        std::fflush(stdout);
    }
    return 0;
}
