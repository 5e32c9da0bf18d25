/*
 * Chooses the scripted player for the running edition and has it play run after run, until the
 * count is reached, the player is done or a run fails. ScriptedPlay sets the clock first, then
 * turns the answer of PlayRuns into the exit code.
 */
#include "app/scripted/ScriptedPlay.h"

#include <cstdio>

#include "app/scripted/DeliveryPlayer.h"
#include "app/scripted/DoctorPlayer.h"
#include "app/scripted/FightPlayer.h"
#include "app/scripted/MatchPlayer.h"
#include "app/scripted/RacePlayer.h"
#include "app/scripted/RidingPlayer.h"
#include "app/scripted/RunnerPlayer.h"
#include "app/scripted/SideCarPlayer.h"
#include "app/scripted/SlingPlayer.h"
#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "game/core/edition/ProjectTypeHelper.h"

using namespace scripted;

std::unique_ptr<Player> PlayerOfEdition() {
    // Asked before the switch, so it wins over the type. The ragdoll group is asked last, so an
    // edition listed by name never gets RidingPlayer.
    if (ProjectTypeHelper::Is(ProjectTypeHelper::DeliveryGroup)) return std::make_unique<DeliveryPlayer>();
    switch (ProjectTypeHelper::Type()) {
        case Edition05:
            return std::make_unique<SideCarPlayer>();
        case Edition08:
            return std::make_unique<SlingPlayer>();
        case Edition10:
            return std::make_unique<MatchPlayer>();
        case Edition25:
            return std::make_unique<DoctorPlayer>();
        case Edition38:
            return std::make_unique<FightPlayer>();
        case Edition42:
            return std::make_unique<RunnerPlayer>();
        case Edition33:
        case Edition35:
        case Edition40:
        case Edition41:
        case Edition43:
        case Edition45:
        case Edition47:
        case Edition49:
            return std::make_unique<RacePlayer>();
        default:
            if (ProjectTypeHelper::IsRagdollGroup()) return std::make_unique<RidingPlayer>();
            return std::make_unique<LevelPlayer>();
    }
}

bool PlayRuns(Player& player, int runs) {
    constexpr int mostRuns = 60;  // until a player is done
    // With 3, runs 0 to 2 are played and IsDone isn't asked. With 0 it is asked before each run,
    // and a player not done after 60 counts as stuck.
    for (int run = 0; runs > 0 ? run < runs : !player.IsDone(); ++run) {
        if ((runs > 0 || run < mostRuns) && player.PlayRun()) continue;
        std::fprintf(stderr, "game: stuck after %d runs and %.0f seconds; buttons: %s\n", run, Played(),
                     Buttons().c_str());
        return false;
    }
    return true;
}

int ScriptedPlay(int runs) {
    engine::Clock::ByHand();
    return PlayRuns(*PlayerOfEdition(), runs) ? 0 : 1;
}
