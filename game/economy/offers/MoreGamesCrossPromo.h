#pragma once
#include "game/economy/offers/CrossPromoPlacement.h"
#include "sdk/crosspromo/views/MoreGames.h"

/// A button on the boards that opens the page with the maker's other games.
class MoreGamesCrossPromo : public CrossPromoPlacement {
public:
    Boards boardsWithMoreGames;

    MoreGamesCrossPromo() : CrossPromoPlacement(AdUnit::MoreGames) {}

    bool CanShowMoreGames() const { return CanShowCrosspromo(); }
    void ClickedOnMoreGames();

    void OnDestroy() override { StopListening(); }

private:
    const Boards& ItsBoards() const override { return boardsWithMoreGames; }
    bool IsSwitchedOn() const override;
    bool HoldsAd() const override { return currentAd != nullptr; }
    void ShowContent(CrossPromoService& service) override;
    void DropAd() override;
    void PageClosed();
    void StartListening();
    void StopListening();
    engine::Routine FreeButton();

    std::shared_ptr<Quorvane::CrossPromo::MoreGames> currentAd;  ///< the last page opened, until the button hides
    engine::Event<>::Token hidden = 0, showFailed = 0;           ///< subscriptions to it
    bool moreGamesIsOpened = false;                              ///< or about to be
};
