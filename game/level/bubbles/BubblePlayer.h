#pragma once
#include "game/level/bubbles/Bubble.h"
#include "game/level/bubbles/BubbleSpeaker.h"

/// What the player's character says in the course of a run.
class BubblePlayer : public BubbleSpeaker {
public:
    int idleMin = 2, idleMax = 4;
    std::vector<std::string> idleEmoji, preJumpEmoji, jumpEmoji, hitEmoji, loseEmoji, winEmoji;

    bool isJumpEmoji = false;  ///< the jump was the last thing spoken about
    bool win = false;
    double hitInterval = 0;  ///< level time of the next word about a hit

    engine::SceneObject* playerHead() const { return GetHead(); }

    void OnStart() override;

private:
    void GameInited();
    void GameplayStart();
    void StartJump();
    void BoneHit();
    void SceneWin(engine::SceneObject*);
    void EndGame();
    void Say(bool change, const Bubble::Speech& speech);
    void SayAll(const std::vector<std::string>& names);
};
