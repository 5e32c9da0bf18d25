/*
 * Has a character speak at its start and again when the run begins, each time as a looping speech
 * handed to the bubble manager.
 */
#include "game/level/bubbles/BubbleEnemy.h"

#include "game/level/RunStart.h"
#include "game/level/bubbles/BubblesManager.h"

using namespace engine;

void BubbleEnemy::OnCreate() {
    AtRunStart(this, &BubbleEnemy::GameplayStart);
}

void BubbleEnemy::OnStart() {
    if (showOnStart && !std::exchange(bubbleShowed, true)) Say(false, emoji);
}

void BubbleEnemy::GameplayStart() {
    // The speech at the start of a run breaks off the first one; without emoji of its own it
    // repeats the first list.
    if (showOnTap) Say(true, emojiStartGameplay.empty() ? emoji : emojiStartGameplay);
}

void BubbleEnemy::Say(bool change, const std::vector<std::string>& names) {
    // Both numbers are capped at the list's size: with one name, 2 and 4 both become 1.
    const int count = int(names.size());
    if (auto* bubbles = BubblesManager::Instance())
        bubbles->ShowBubble(
            change, false, this,
            {names, std::min(count, emojiNumberMin), std::min(count, emojiNumberMax), 1, 1.5f, false, true});
}

DESCRIBE(BubbleEnemy, Component) {
    FIELDS(heads, emojiNumberMin, emojiNumberMax, emoji, emojiStartGameplay, showOnTap, showOnStart);
}
