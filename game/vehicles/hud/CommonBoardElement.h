#pragma once
#include <vector>

#include "game/core/ui/BoardManager.h"

class GuiRectAnim;

/// A hint, pointer or group of buttons that comes and goes with the boards. Its rules are read once in each scene:
/// where they hide it, it stays away.
class CommonBoardElement : public engine::Component {
public:
    bool useEndAttempts = true;           ///< counts ended runs, not started ones
    bool showOnlyOnThisAttempts = false;  ///< at exactly that count
    bool ignoreInReview = true;           ///< no count for reviewers of the store
    int showFromGameAttempts = -1;        ///< 0 or less: from the first run on
    bool showWhenNoUpgrades = false;      ///< only until the first upgrade, and when the player can afford one
    bool hideWhenFortuneWheel = false;
    bool hideWithControlls = false;   ///< goes when a board's controls are hidden
    bool hideWithAnyUpgrade = false;  ///< for good, after one of a 2D car
    std::vector<BoardManager::Board> showOnBoards;
    bool ignoreBoardWaitForPM = false;  ///< the waiting screen changes nothing

    engine::Ref<GuiRectAnim> myAnim;
    bool started = false;

    /// Whether its rules hide it now.
    bool ShoudHideAnimForAttempts();
    void Show();
    void Hide();
    void HandleBoardShow(BoardManager::Board board);
    void FortuneWheelPopupShow();
    void FortuneWheelPopupHide();
    void AnyUpgradeEvent(int upgradeLevel);

    void OnStart() override { Begin(); }
    void OnDestroy() override;

private:
    void Begin();
    bool IsHiddenByAttempts();
    bool IsHiddenByUpgrades() const;
    void StopListening();
};
