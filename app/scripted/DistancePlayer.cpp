#include "app/scripted/DistancePlayer.h"

#include <cstdio>

#include "app/scripted/LevelPlayer.h"
#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/CurrentVehicle.h"
#include "game/vehicles/car/RearWheelDrive.h"

namespace {

class DistancePlayer : public scripted::LevelPlayer {
public:
    int engine = 1, boost = 1;  ///< levels as the buttons show them
    double distance = 0, secondsToJump = 0;  ///< sums

protected:
    void Prepare() override {
        auto* upgrades = CarParameterManager::Instance();
        upgrades->SetEngineUpgradeIndex(engine - 1);
        upgrades->SetEngineUpgradeIndexPerLevel(engine - 1);
        upgrades->SetTiresUpgradeIndex(boost - 1);
        upgrades->SetTiresUpgradeIndexPerLevel(boost - 1);
        upgrades->UpdateCurrentCarParameters();
        if (auto* goal = engine::FindObject("Goal")) goal->SetActive(false);
    }

    void Drive() override {
        const double start = scripted::Played();
        scripted::Touch({5, 5});
        if (getenv("TRACE")) Trace(start); //TRACE
        scripted::Wait([] { return scripted::IsRunOver() || CurrentVehicle()->IsAfterJump(); });
        secondsToJump += scripted::Played() - start;
        if (getenv("TRACE") && !getenv("POLICY")) Trace(start); //TRACE
        if (getenv("POLICY")) for (int i = 0; !scripted::IsRunOver() && i < 6000; ++i) { //TRACE
            if (getenv("TRACE") && i % 30 == 0) Line(start); //TRACE
            float a = CurrentVehicle()->Rotation().Angles().x; a = a > 180 ? a - 360 : a; //TRACE
            if (a > -atof(getenv("POLICY"))) scripted::Touch({5, 5}); else scripted::Release(); //TRACE
            scripted::Frame(); //TRACE
        } //TRACE
        scripted::Wait(scripted::IsRunOver, 120);
    }

    void Trace(double start) { //TRACE
        const bool air = CurrentVehicle()->IsAfterJump(); //TRACE
        for (int i = 0; !scripted::IsRunOver() && (air || !CurrentVehicle()->IsAfterJump()); ++i) { //TRACE
            if (i % 15 == 0) Line(start); //TRACE
            scripted::Frame(); //TRACE
        } //TRACE
    } //TRACE
    void Line(double start) { { auto* v = CurrentVehicle(); auto p = v->Position(); float a = v->Rotation().Angles().x; //TRACE
                printf("%5.2f z %6.1f y %5.1f v %5.1f vy %5.1f pitch %5.1f spin %5.2f wheels %d boost %.2f hit %d brake %d x %.1f yaw %.0f roll %.0f\n", scripted::Played() - start, p.z, p.y, v->rigid->Velocity().Length(), v->rigid->Velocity().y, a > 180 ? a - 360 : a, v->rigid->Spin().x, v->IsGrounded(), v->currentFlyingBoostTime, v->AfterFirstHit(), v->IsBreakingEnabled(), p.x, v->Rotation().Angles().y, v->Rotation().Angles().z); } //TRACE
    } //TRACE

    void ReportRun(const std::string&, int metres, const char*) override { distance += metres; }
};

}  // namespace

int MeasureDistances(int runs) {
    engine::Clock::ByHand();
    std::printf("level  engine              boost\n");
    for (const int level : {1, 5, 10, 15}) {
        DistancePlayer byEngine, byBoost;
        byEngine.engine = byBoost.boost = level;
        for (int run = 0; run < runs; ++run)
            if (!byEngine.PlayRun() || !byBoost.PlayRun()) return 1;
        std::printf("%5d  %3.0f m (off in %.1f s)  %3.0f m\n", level, byEngine.distance / runs,
                    byEngine.secondsToJump / runs, byBoost.distance / runs);
        std::fflush(stdout);
    }
    return 0;
}
