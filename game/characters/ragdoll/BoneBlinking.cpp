/*
 * Calls show with true and false by turns, with shorter waits as the time runs out. Even a win
 * lets the false follow first.
 */
#include "game/characters/ragdoll/BoneBlinking.h"

#include "game/core/flow/GameManager.h"

using namespace engine;

Routine BlinkEverFaster(float seconds, std::function<void(bool isRed)> show) {
    for (float left = seconds; left > 0 && !GameManager::win;) {
        // 0.15 s with 3 s left, 0.1 s with 1.5 s left.
        const float interval = Lerp(0.15f, 0.05f, 1 - left / 3);
        show(true);
        co_await RealSeconds(1.3f * interval);
        show(false);
        if (GameManager::win) break;
        co_await RealSeconds(interval);
        left -= 2.2f * interval;
    }
}
