#include "app/scripted/MatchPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/ui/Button.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkTypeController.h"
#include "game/racing/match/MatchRaceResultScreen.h"

using namespace engine;

namespace scripted {

/// Swaps as soon as another vehicle fits better.
static void Drive() {
    const auto* race = CarTypeController::Instance();
    const CarTypeEnum best = ChunkTypeController::Instance()->GetCurrentBestCar(false);
    if (best == race->CurrentCarType) return;
    const auto choices = FindAll<CarTypeButton>();
    const auto choice = std::ranges::find(choices, race->GetSprite(best), &CarTypeButton::ButtonSprite);
    if (choice != choices.end()) Tap(*(*choice)->button);
}

bool MatchPlayer::PlayRun() {
    constexpr double longestRun = 120;
    if (!TapWhenReady("Play")) return false;
    const bool swaps = ++races % 4 != 0;
    for (const double end = Played() + longestRun; !IsRunOver() && Played() < end; Frame())
        if (swaps) Drive();

    const auto* race = CarTypeController::Instance();
    const bool isWon = race->ItsVictory;
    const int level = race->CurrentLevel() + 1, perfects = race->CurrentPerfects;
    const Button* get = WaitFor("Get");
    if (!get || !Collect(*get, MatchRaceResultScreen::Instance()->coinsTotal, IsMenuReady)) return false;
    Report("level %d  %s  X%d", level, isWon ? "won" : "lost", perfects);
    return isWon || !swaps;
}

bool MatchPlayer::IsDone() const {
    const auto* race = CarTypeController::Instance();
    return race && !race->CanUnlockAnyCar();
}

}  // namespace scripted
