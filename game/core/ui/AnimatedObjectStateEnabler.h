#pragma once
#include <vector>

#include "game/core/ui/BoardManager.h"

class AnimatedObject;
class DisableObjectBehindPlayer;

/// Plays a set of tweens on some boards and stops it on the others.
class AnimatedObjectStateEnabler : public engine::Component {
public:
    bool runAtCreation = false;  ///< looks at the current board at once
    bool playOnlyOnce = false;
    bool reverseEnableListBoardAction = false;  ///< `enableOnBoards` are the ones to stop on
    std::vector<BoardManager::Board> enableOnBoards;
    std::vector<engine::Ref<AnimatedObject>> anims;
    float disableDelay = 0;  ///< seconds of game time
    // What stopping does to every tween.
    bool disableLoop = false;
    float endAnimSpeedValue = -1, endAnimSpeedMultiplier = -1;
    bool useReverseAnimations = false, disableAnim = false, setToStartPos = false, setToEndPos = false;
    bool disableObjectsBehindPlayer = false;
    std::vector<engine::Ref<DisableObjectBehindPlayer>> objectsBehindPlayer;

    int isEnabledState = -1;  ///< -1 undecided, 0 off, 1 on

    void OnBoardShow(BoardManager::Board board);
    void DoEnable();
    void DoDisable() { DoDisable(0); }
    void DoDisable(float delay);

    void OnCreate() override;

private:
    void StopAll();
};
