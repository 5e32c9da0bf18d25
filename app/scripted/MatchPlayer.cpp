/*
 * Plays match races by tapping the button of the vehicle that suits the ground. PlayRun calls
 * Drive once a frame, and the local fits carries the time between those calls. Afterwards it reads
 * the outcome, takes the pay and, unless a reaction time is set, reports the race.
 */
#include "app/scripted/MatchPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/ui/Button.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkTypeController.h"
#include "game/racing/match/MatchRaceResultScreen.h"

using namespace engine;

namespace scripted {

/// Swaps so many seconds after another vehicle began to fit better.
static void Drive(double reaction, double& fits) {
    const auto* race = CarTypeController::Instance();
    const CarTypeEnum best = ChunkTypeController::Instance()->GetCurrentBestCar(false);
    // Keeps the last moment at which the vehicle was right: with fits at 10.0 and a reaction of
    // 0.6 the tap comes from 10.6 on.
    if (best == race->CurrentCarType) fits = Played();
    if (best == race->CurrentCarType || Played() < fits + reaction) return;
    const auto choices = FindAll<CarTypeButton>();
    const auto choice = std::ranges::find(choices, race->GetSprite(best), &CarTypeButton::ButtonSprite);
    if (choice != choices.end()) Tap(*(*choice)->button);
}

bool MatchPlayer::PlayRun() {
    constexpr double longestRun = 120;
    if (!TapWhenReady("Play")) return false;
    // Races are counted only without a reaction time; the 4th, 8th and so on are driven without
    // swapping.
    const bool swaps = reaction > 0 || ++races % 4 != 0;
    double fits = Played();
    for (const double end = Played() + longestRun; !IsRunOver() && Played() < end; Frame())
        if (swaps) Drive(reaction, fits);

    const auto* race = CarTypeController::Instance();
    isWon = race->ItsVictory;
    const int level = race->CurrentLevel() + 1, perfects = race->CurrentPerfects;
    const Button* get = WaitFor("Get");
    if (!get || !Collect(*get, MatchRaceResultScreen::Instance()->coinsTotal, IsMenuReady)) return false;
    if (reaction > 0) return true;
    Report("level %d  %s  X%d", level, isWon ? "won" : "lost", perfects);
    // A lost race is a failure only if vehicles were swapped in it.
    return isWon || !swaps;
}

bool MatchPlayer::IsDone() const {
    const auto* race = CarTypeController::Instance();
    return race && !race->CanUnlockAnyCar();
}

}  // namespace scripted
