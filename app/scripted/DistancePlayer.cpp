#include "app/scripted/DistancePlayer.h"

#include <cstdio>
#include <cstdlib>

#include "app/scripted/LevelPlayer.h"
#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

namespace {

class DistancePlayer : public scripted::LevelPlayer {
public:
    int engine = 1, boost = 1;                         ///< levels as the buttons show them
    double jump = 0, distance = 0, secondsToJump = 0;  ///< sums

protected:
    void Prepare() override {
        if (const char* name = std::getenv("TUNE_LEVEL"); name && scripted::LevelName() != name) {
            auto* levels = LevelSelectController::Instance();
            for (size_t i = 0; i < levels->levelParameters.size(); ++i)
                if (levels->levelParameters[i].sceneName == name) levels->SetCurrentLevel(int(i));
            levels->LoadCurrentLevel();
            scripted::Wait([] { return LevelSelectController::Instance()->IsLevelLoaded && scripted::IsMenuReady(); });
        }
        auto* upgrades = CarParameterManager::Instance();
        upgrades->SetEngineUpgradeIndex(engine - 1);
        upgrades->SetEngineUpgradeIndexPerLevel(engine - 1);
        upgrades->SetTiresUpgradeIndex(boost - 1);
        upgrades->SetTiresUpgradeIndexPerLevel(boost - 1);
        upgrades->UpdateCurrentCarParameters();
        GameManager::Instance()->SetAttemptsCounter(1);  // no offers between the runs
        GameManager::Instance()->SetAttemptsEndCounter(9);  // and no lessons
        if (auto* goal = engine::FindObject("Goal")) goal->SetActive(false);
    }

    void Drive() override {
        const double start = scripted::Played();
        scripted::Touch({5, 5});
        scripted::Wait([] {
            const RearWheelDrive* vehicle = CurrentVehicle();
            return scripted::IsRunOver() || !vehicle || vehicle->IsAfterJump();
        });
        secondsToJump += scripted::Played() - start;
        int last = 0;
        scripted::Wait([&] {
            const RearWheelDrive* vehicle = CurrentVehicle();
            if (scripted::IsRunOver() || !vehicle) return true;
            last = vehicle->currentDistance;
            return vehicle->AfterFirstHit();
        });
        jump += last;
        if (std::getenv("TUNE_SHOW")) std::fprintf(stderr, "e%d b%d jump %d\n", engine, boost, last);
        scripted::Wait(scripted::IsRunOver, 120);
    }

    void ReportRun(const std::string&, int metres, const char*) override { distance += metres; }
};

}  // namespace

int MeasureDistances(int runs) {
    engine::Clock::ByHand();
    std::printf("level  engine              boost\n");
    for (const int level : {1, 5, 10, 15}) {
        DistancePlayer byEngine, byBoost;
        byEngine.engine = byBoost.boost = level;
        for (int run = 0; run < runs; ++run) {
            if (byEngine.PlayRun() && byBoost.PlayRun()) continue;
            std::fprintf(stderr, "game: stuck at level %d after %d runs\n", level, run);
            return 1;
        }
        std::printf("%5d  %3.0f/%3.0f [%.1f]  %3.0f/%3.0f\n", level, byEngine.jump / runs, byEngine.distance / runs,
                    byEngine.secondsToJump / runs, byBoost.jump / runs, byBoost.distance / runs);
        std::fflush(stdout);
    }
    return 0;
}
