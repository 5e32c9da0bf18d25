/*
 * Fights by choosing one kind of button per call of Drive and holding it for a moment. Prepare
 * flips fights before each run, so the first is fought and the second only waited out, unless
 * fightsAlways is set. isBlocking carries the last choice into the next call, which lets a special
 * hit follow a block.
 */
#include "app/scripted/FightPlayer.h"

#include "app/scripted/Steps.h"
#include "engine/core/Clock.h"
#include "game/characters/fight/FighterButton.h"
#include "game/characters/fight/FighterController.h"

using namespace engine;

namespace scripted {

static bool IsBlowComing() {
    constexpr double reactionTime = 0.3;
    const auto* fighter = FighterController::FindPlayer();
    const FighterController* rival = fighter ? fighter->targetOpponent.Get() : nullptr;
    if (!rival || rival->state != FighterController::State::attacking || !rival->currentAnimInfo->isAHit) return false;
    const double sinceStart = Clock::Time() - rival->startCurrentAnimInfo;
    // With an actionDelay of 0.8 s the block lasts from 0.3 to 0.9 s after the start.
    return sinceStart > reactionTime && sinceStart < rival->currentAnimInfo->actionDelay + 0.1;
}

void FightPlayer::Prepare() {
    BuyUpgrades();
    fights = !fights;
}

void FightPlayer::Drive() {
    if (!fights && !fightsAlways) return void(Wait(IsRunOver));
    const auto seesBlow = [&] { return !onlyHits && IsBlowComing(); };
    const bool blocks = seesBlow(), hasBlocked = std::exchange(isBlocking, blocks);
    kicks = !kicks;
    const auto action = blocks       ? FighterButton::Action::block
                        : hasBlocked ? FighterButton::Action::specialHit
                        : kicks      ? FighterButton::Action::hit2
                                     : FighterButton::Action::hit;
    for (const FighterButton* button : FindAll<FighterButton>())
        if (button->action == action) Touch(*button->Host());
    Frame();
    // Lets go early once the need to block changes.
    Wait([&] { return IsRunOver() || seesBlow() != blocks; }, blocks || hasBlocked ? 1 : 0.2);
    Release();
}

}  // namespace scripted
