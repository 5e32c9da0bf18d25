/*
 * Starts or stops a set of tweens as the shown board changes. OnCreate fills empty lists and
 * subscribes to the board manager, and each board shown then leads to DoEnable or DoDisable. Both
 * go by isEnabledState, so the set is not started or stopped twice in a row. A stop can be put off
 * by a delay; StopAll then applies the chosen actions to the whole set.
 */
#include "game/core/ui/AnimatedObjectStateEnabler.h"

#include "game/core/ui/AnimatedObject.h"
#include "game/level/culling/DisableObjectBehindPlayer.h"

using namespace engine;

namespace {
constexpr float Given = 0.0001f;  // smaller speeds and delays mean none
}

void AnimatedObjectStateEnabler::OnCreate() {
    if (anims.empty()) {
        const auto found = AllBelow<AnimatedObject>(Inactive::Include);
        anims.assign(found.begin(), found.end());
    }
    if (disableObjectsBehindPlayer && objectsBehindPlayer.empty()) {
        const auto found = AllBelow<DisableObjectBehindPlayer>(Inactive::Include);
        objectsBehindPlayer.assign(found.begin(), found.end());
    }
    auto* boards = BoardManager::Instance();
    // Without a board manager the tweens react only to direct calls of DoEnable and DoDisable.
    if (!boards) return;
    boards->OnBoardShow.Subscribe(this, &AnimatedObjectStateEnabler::OnBoardShow);
    if (runAtCreation) OnBoardShow(boards->CurrentBoard());
}

void AnimatedObjectStateEnabler::OnBoardShow(BoardManager::Board board) {
    const bool isListed = std::ranges::find(enableOnBoards, board) != enableOnBoards.end();
    // The reverse flag swaps the two outcomes: a listed board then stops the tweens and an
    // unlisted one plays them.
    isListed != reverseEnableListBoardAction ? DoEnable() : DoDisable(disableDelay);
}

void AnimatedObjectStateEnabler::DoEnable() {
    if (std::exchange(isEnabledState, 1) == 1) return;
    for (const auto& anim : anims)
        if (anim) {
            anim->Enable();
            anim->Host()->SetActive(true);
        }
}

void AnimatedObjectStateEnabler::DoDisable(float delay) {
    // Later boards no longer reach this object, but a delayed stop scheduled below still runs.
    if (playOnlyOnce)
        if (auto* boards = BoardManager::Instance())
            boards->OnBoardShow.Unsubscribe(this, &AnimatedObjectStateEnabler::OnBoardShow);
    // A new request restarts the countdown instead of adding a second one: with a delay of 2,
    // requests at 0 and 1 seconds stop the tweens at 3. The scheduled call takes no delay, so it
    // goes straight to the stop.
    CancelCalls(&AnimatedObjectStateEnabler::DoDisable);
    if (delay >= Given) return CallAfter(delay, &AnimatedObjectStateEnabler::DoDisable);
    // The undecided state -1 also counts as something to stop.
    if (std::exchange(isEnabledState, 0) != 0) StopAll();
}

void AnimatedObjectStateEnabler::StopAll() {
    const auto forEach = [this](bool wanted, auto action) {
        if (!wanted) return;
        for (const auto& anim : anims)
            if (anim) action(*anim);
    };
    forEach(disableLoop, [](AnimatedObject& anim) { anim.DisableLoop(); });
    forEach(endAnimSpeedValue >= Given, [this](AnimatedObject& anim) { anim.SetSpeed(endAnimSpeedValue); });
    // Works on the speed set just above: a value of 2 and a multiplier of 0.5 give 1.
    forEach(endAnimSpeedMultiplier >= Given,
            [this](AnimatedObject& anim) { anim.SetSpeed(anim.Speed() * endAnimSpeedMultiplier); });
    // From here on later actions win over earlier ones: disableAnim halts a reversal just begun,
    // and with both positions chosen the tweens stand at the end.
    forEach(useReverseAnimations, [](AnimatedObject& anim) { anim.EnableRewers(); });
    forEach(disableAnim, [](AnimatedObject& anim) { anim.Disable(); });
    forEach(setToStartPos, [](AnimatedObject& anim) { anim.SetStartPosition(); });
    forEach(setToEndPos, [](AnimatedObject& anim) { anim.SetEndPosition(); });
    if (!disableObjectsBehindPlayer) return;
    for (const auto& object : objectsBehindPlayer)
        if (object) object->CheckObject();
}

DESCRIBE(AnimatedObjectStateEnabler, Component) {
    FIELDS(runAtCreation, playOnlyOnce, reverseEnableListBoardAction, enableOnBoards, anims, disableDelay, disableLoop,
           endAnimSpeedValue, endAnimSpeedMultiplier, useReverseAnimations, disableAnim, setToStartPos, setToEndPos,
           disableObjectsBehindPlayer, objectsBehindPlayer);
    OPERATIONS(DoEnable);
    // The cast picks the overload that stops without delay.
    OPERATION_AS(DoDisable,
                 static_cast<void (AnimatedObjectStateEnabler::*)()>(&AnimatedObjectStateEnabler::DoDisable));
}
