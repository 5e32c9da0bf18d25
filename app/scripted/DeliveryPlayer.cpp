#include "app/scripted/DeliveryPlayer.h"

#include "app/scripted/Steps.h"
#include "app/scripted/TrashCollector.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/delivery/TrainGameManager.h"
#include "game/delivery/stops/TrainResultPage.h"

using namespace engine;

namespace scripted {

/// Holds the throttle. It goes away while cargo is handled, and must be pressed anew when it is back.
static void Drive() {
    const auto* game = TrainGameManager::Instance();
    const SceneObject* throttle = FindObject("Throttle");
    if (game && throttle && !game->ThrottleButtonDown()) {
        Release();
        Touch(*throttle);
    }
    Frame();
}

/// Lessons stop the game until they are followed.
static void PlayOn() {
    if (IsCollectingTrash()) return CollectTrash();
    if (TapAll("Lesson button") || TapAll("Add")) return;
    if (Clock::TimeScale() == 0) BuyUpgrades();
    Drive();
}

bool DeliveryPlayer::PlayRun() {
    constexpr double longestRun = 400;
    for (const double end = Played() + longestRun; !Ready("Get") && Played() < end;) PlayOn();
    const Button* get = Ready("Get");
    const auto isTaken = [] { return !TapAll("Get"); };  // it may still be sliding in
    if (!get || !Collect(*get, TrainResultPage::Instance()->currentAllEarnings, isTaken)) return false;
    Report("%s  %.0f s", LevelName().c_str(), Played());
    BuyUpgrades();
    return true;
}

bool DeliveryPlayer::IsDone() const {
    auto* levels = LevelSelectController::Instance();
    return levels && levels->TotalLoopCount() > 0;
}

}  // namespace scripted
