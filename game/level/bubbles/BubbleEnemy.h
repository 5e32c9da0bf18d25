#pragma once
#include <string>

#include "game/level/bubbles/BubbleSpeaker.h"

/// What anybody else in a level says: at its start, and when the run begins.
class BubbleEnemy : public BubbleSpeaker {
public:
    int emojiNumberMin = 2, emojiNumberMax = 4;
    std::vector<std::string> emoji, emojiStartGameplay;
    bool showOnTap = false;  ///< speaks when the run begins
    bool showOnStart = false;

    bool bubbleShowed = false;  ///< it has spoken at its start

    void OnCreate() override;
    void OnStart() override;

private:
    void GameplayStart();
    void Say(bool change, const std::vector<std::string>& names);
};
