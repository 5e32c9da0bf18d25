#include "app/scripted/LevelPlayer.h"

#include <cstdio>

#include "app/scripted/Steering.h"
#include "app/scripted/Steps.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/hud/DistanceManager.h"

namespace scripted {

static const engine::Button* PayButton() {
    const engine::Button* next = Ready("Next level");
    return next ? next : Ready("Get");
}

static const char* HowItEnded() {
    if (GameManager::IsRunWon()) return "goal reached";
    return GameManager::skipWasUsed ? "given up" : "landed";
}

/// The number that the player saw last is the one that the page tells.
static bool IsDistanceTold(const ResultScreenManager& result) {
    const auto* counter = DistanceManager::Instance();
    const bool countsNoMetres = ProjectTypeHelper::Is({Edition25, Edition38, Edition42});
    if (!counter || !counter->counterTxt || !result.sums.distanceTxt || countsNoMetres) return true;
    if (counter->currentDistance == result.totalDistance) return true;
    std::fprintf(stderr, "game: the counter stopped at %d m, but the result page says %d m\n", counter->currentDistance,
                 result.totalDistance);
    return false;
}

/// Presses the button again when an offer came in between, but not in a quick row: that would be meant for the offer.
static bool HasStarted() {
    const auto hasStarted = [] { return !IsRunOver(); };
    const engine::Button* play = !hasStarted() && IsMenuReady() ? Ready("Play") : nullptr;
    if (play) {
        Tap(*play);
        Wait(hasStarted, 0.7);
    }
    return hasStarted();
}

void LevelPlayer::Prepare() {
    BuyUpgrades();
    if (PreGameplayBoard::Instance()) TapAll(levels.size() % 2 ? "Bat" : "Mallet");  // each weapon gets its turn
}

void LevelPlayer::ReportRun(const std::string& level, int distance, const char* end) {
    Report("%s  %d m  %s", level.c_str(), distance, end);
}

void LevelPlayer::Hold() const {
    isGood ? SteerForGain() : Touch({5, 5});
}

/// With a finger on the screen most vehicles drive and fly.
void LevelPlayer::Drive() {
    Hold();
    Frame();
}

bool LevelPlayer::StartRun() {
    if (!Wait(IsMenuReady)) return false;
    Prepare();
    return Wait(HasStarted);
}

bool LevelPlayer::PlayRun() {
    constexpr double longestRun = 120;
    if (!StartRun()) return false;
    const std::string level = LevelName();
    levels.insert(level);
    for (const double end = Played() + longestRun; !IsRunOver() && Played() < end;) Drive();
    Release();
    if (!IsRunOver() && !(TapWhenReady("Skip") && Wait(IsRunOver))) return false;

    const auto* result = ResultScreenManager::Instance();
    const int distance = result->totalDistance;
    const char* const end = HowItEnded();
    const auto isOver = [] {
        PutOffOffers();  // the wheel can come before the result
        return PayButton() || Ready("Play");
    };
    if (!Wait(isOver)) return false;
    if (!PayButton()) {  // who leaves the ramp before the jump starts anew
        ReportRun(level, distance, "off the ramp");
        return true;
    }
    if (!IsDistanceTold(*result)) return false;
    const int pay = result->needToAddResultCoins ? result->BaseTotal() : 0;  // some levels pay without the button
    if (!Collect(*PayButton(), pay, IsMenuReady)) return false;
    ReportRun(level, distance, end);
    return true;
}

bool LevelPlayer::IsDone() const {
    auto* controller = LevelSelectController::Instance();
    return controller && levels.size() >= std::min<size_t>(3, controller->LevelParameters().size());
}

}  // namespace scripted
