/*
 * Turns the events of a run into speeches in the player's bubble. Each handler passes a speech on,
 * together with whether it may break off the one being spoken. A jump marks the next accepted hit
 * as one that may interrupt, and a win keeps the losing word from being said.
 */
#include "game/level/bubbles/BubblePlayer.h"

#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/core/flow/GameManager.h"
#include "game/level/bubbles/BubblesManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/car/VehicleEvents.h"

using namespace engine;

void BubblePlayer::OnStart() {
    auto* game = GameManager::Instance();
    if (game) {
        game->OnGameInited.Subscribe(this, &BubblePlayer::GameInited);
        game->OnGameplayStart.Subscribe(this, &BubblePlayer::GameplayStart);
    }
    RagdollController::OnStartJumpEvent.Subscribe(this, &BubblePlayer::StartJump);
    InjuryScript::OnBoneHit.Subscribe(this, &BubblePlayer::BoneHit);
    SceneTarget::sceneWinEventStaticEvent.Subscribe(this, &BubblePlayer::SceneWin);
    VehicleEvents::OnDoEndGameEvent.Subscribe(this, &BubblePlayer::EndGame);
    if (auto* bubbles = BubblesManager::Instance()) bubbles->ChangePlayerAnchors(this);
    // The event has already been raised by then, so its handler is called by hand, but no longer
    // once the run is on.
    if (game && game->IsInited && !GameManager::inGameplay) GameInited();  // the vehicle came later
}

void BubblePlayer::Say(bool change, const Bubble::Speech& speech) {
    if (auto* bubbles = BubblesManager::Instance()) bubbles->ShowBubble(change, true, this, speech);
}

void BubblePlayer::GameInited() {
    if (!idleEmoji.empty()) Say(false, {idleEmoji, idleMin, idleMax, 0.5f, 1.5f, false, true});
}

void BubblePlayer::GameplayStart() {
    if (!preJumpEmoji.empty()) Say(true, {preJumpEmoji, 2, 2, 1, 1.5f, true, true});
}

void BubblePlayer::StartJump() {
    // When there are emoji for the time before the jump, this request does not interrupt them
    // while they are still being spoken. Without them it breaks off whatever is being said, such
    // as the looping idle speech.
    Say(preJumpEmoji.empty(), {jumpEmoji, 2, 4, 1, 1.5f, true, true});
    isJumpEmoji = true;
}

void BubblePlayer::BoneHit() {
    // A hit at 5.0 seconds moves the limit to 6.0. Hits before that are dropped whole and leave
    // the jump mark as it is.
    if (Clock::LevelTime() < hitInterval) return;
    Say(isJumpEmoji, {hitEmoji, 1, 1, 0.5f, 1.5f, false, false});
    isJumpEmoji = false;
    hitInterval = Clock::LevelTime() + 1;
}

void BubblePlayer::SceneWin(SceneObject*) {
    win = true;
    SayAll(winEmoji);
}

void BubblePlayer::EndGame() {
    // The win has to be reported before the end of the game, or the losing word is said.
    if (!win) SayAll(loseEmoji);
}

/// The last word of a run; without one it falls silent.
void BubblePlayer::SayAll(const std::vector<std::string>& names) {
    const int count = int(names.size());
    // Equal limits ask for as many emoji as there are names.
    if (count > 0)
        Say(true, {names, count, count, 1, 1.5f, false, true});
    else if (auto* bubbles = BubblesManager::Instance())
        bubbles->HideBubble(true);
}

DESCRIBE(BubblePlayer, Component) {
    FIELDS(heads, idleMin, idleMax, idleEmoji, preJumpEmoji, jumpEmoji, hitEmoji, loseEmoji, winEmoji);
}
