/*
 * Chooses the speaking head: the first active one, or else the first listed.
 */
#include "game/level/bubbles/BubbleSpeaker.h"

using namespace engine;

SceneObject* BubbleSpeaker::GetHead() const {
    for (SceneObject* head : heads)
        if (head && head->IsActive()) return head;
    return heads.empty() ? nullptr : heads.front().Get();
}
