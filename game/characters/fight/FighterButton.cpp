/*
 * Turns presses and releases into calls on the player's fighter and shows the cool-down and the
 * highlight. A press acts at once, or during the cool-down is kept as a single flag that CoolDown
 * replays through ButtonAction when it ends. A block lasts until the release, so WatchBlock
 * releases the button itself if the fighter stops blocking first.
 */
#include "game/characters/fight/FighterButton.h"

#include "engine/core/Clock.h"
#include "engine/ui/UiImage.h"
#include "game/characters/fight/FighterController.h"
#include "game/characters/fight/FighterParameters.h"
#include "game/core/ui/AnimLists.h"

using namespace engine;

bool FighterButton::TryToInitPlayerFighter() {
    if (!playerFighter) playerFighter = FighterController::FindPlayer();
    return playerFighter != nullptr;
}

/// What ran when the button was hidden has ended.
void FighterButton::OnEnable() {
    // A coolingDown left over from before would turn each press into a queued one, with no routine
    // left to carry it out.
    queuedAction = coolingDown = false;
    if (highlighted) SetHighlight(false);
    if (!TryToInitPlayerFighter()) return;
    if (!HasMoves()) Host()->SetActive(false);
    if (fillImage) fillImage->color = coolDownColor1;
    coolDownTimer = playerFighter->fighterParameters->hitInterval();
}

// Needs playerFighter to be set. Blocks and special hits count as present without a look at any
// list.
bool FighterButton::HasMoves() const {
    if (action == Action::hit) return !playerFighter->hitAnimInfo.empty();
    return action != Action::hit2 || !playerFighter->hit2AnimInfo.empty();
}

void FighterButton::SetHighlight(bool on) {
    highlighted = on;
    SetAllActive(highlights, on);
}

// Pressed

void FighterButton::ButtonAction() {
    if (!TryToInitPlayerFighter()) return;
    if (useCoolDownTimer) {
        queuedAction = coolingDown;
        if (coolingDown) return;
        StartRoutine(CoolDown(), "CoolDown");
    } else if (fillImage) {
        fillImage->fill = 1;
    }
    // Must come before SetHighlight: for a block, Act takes an existing highlight as a block
    // already held and returns.
    Act();
    SetHighlight(true);
    // An older EndHighlight still waiting would cut the new highlight short.
    StopRoutine("EndHighlight");
    if (highlightTime > 0) StartRoutine(EndHighlight(), "EndHighlight");
}

void FighterButton::Act() {
    switch (action) {
        case Action::hit:
            return playerFighter->Button_DoAHit();
        case Action::hit2:
            return playerFighter->Button_DoAHit2();
        case Action::specialHit:
            return playerFighter->Button_DoASpecialHit();
        case Action::block:
            if (highlighted) return;
            playerFighter->Button_DoABlockStart();
            StopRoutine("WatchBlock");
            StartRoutine(WatchBlock(), "WatchBlock");
    }
}

Routine FighterButton::EndHighlight() {
    co_await RealSeconds(highlightTime);
    SetHighlight(false);
}

/// The button lets go when the fighter no longer blocks.
Routine FighterButton::WatchBlock() {
    // IsBlocking also counts a block that is merely queued, so the frame between the press and its
    // start does not end the watch.
    do co_await NextFrame();
    while (playerFighter && playerFighter->IsBlocking());
    ButtonUpAction();
}

/// The cool-down and the highlight of a block run on: cut short, they would keep the button from ever blocking again.
void FighterButton::ButtonUpAction() {
    if (!useCoolDownTimer && fillImage) fillImage->fill = 0;
    if (action == Action::block) {
        StopRoutine("WatchBlock");
        queuedAction = false;
        if (TryToInitPlayerFighter()) playerFighter->Button_DoABlockEnd();
    }
    if (highlightTime <= 0) SetHighlight(false);
}

// Cooling down

void FighterButton::ShowCoolDown(float share) {
    if (!fillImage) return;
    fillImage->fill = share;
    // The share runs through two blends: 0.25 lies midway between the first two colours, 0.75
    // midway between the last two.
    fillImage->color = share < 0.5f ? Lerp(coolDownColor0, coolDownColor05, 2 * share)
                                    : Lerp(coolDownColor05, coolDownColor1, 2 * (share - 0.5f));
}

Routine FighterButton::CoolDown() {
    coolingDown = true;
    // With a time of 0 the loop is skipped, so nothing is divided by zero.
    for (float elapsed = 0; elapsed < coolDownTimer; elapsed += Clock::FrameTime()) {
        ShowCoolDown(elapsed / coolDownTimer);
        co_await NextFrame();
    }
    ShowCoolDown(1);
    // Cleared before the replay, or ButtonAction would just queue the press again.
    coolingDown = false;
    if (queuedAction) ButtonAction();
}

ENUM(FighterButton::Action, hit, block, specialHit, hit2);
DESCRIBE(FighterButton, Component) {
    FIELDS(action, fillImage, highlightTime, useCoolDownTimer, highlights, coolDownTimer, coolDownColor0,
           coolDownColor05, coolDownColor1);
    OPERATIONS(ButtonAction, ButtonUpAction);
}
