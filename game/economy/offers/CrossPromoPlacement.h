#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/core/ui/BoardManager.h"
#include "sdk/crosspromo/core/CrossPromoService.h"

class GuiRectAnim;

/// A place on some boards where the SDK promotes the maker's other apps. It waits until there is something to show,
/// and hides on all other boards.
class CrossPromoPlacement : public engine::Component {
public:
    using Boards = std::vector<BoardManager::Board>;

    engine::Ref<GuiRectAnim> contentAnim;
    bool hideInFirstAttemptPerLevel = false;  ///< not before the first run of a level
    int disableAtAttemptsEnd = -1;            ///< not before that many ended runs

    bool CanShowCrosspromo() const;
    bool IsBoardWithCrosspromo(BoardManager::Board board) const;
    void Show();
    void Hide();
    void HandleBoardShow(BoardManager::Board board);

    void OnStart() override;

protected:
    using AdUnit = Quorvane::CrossPromo::AdUnit;
    using CrossPromoService = Quorvane::CrossPromo::CrossPromoService;

    explicit CrossPromoPlacement(AdUnit unit) : unit(unit) {}

    virtual const Boards& ItsBoards() const = 0;
    /// By remote configuration.
    virtual bool IsSwitchedOn() const = 0;
    virtual bool HoldsAd() const = 0;
    /// There is something to show.
    virtual void ShowContent(CrossPromoService& service) = 0;
    virtual void DropAd() = 0;

private:
    engine::Routine FollowBoards();
    engine::Routine WaitForAd();

    AdUnit unit;
    engine::RoutineHandle waiting;
};
