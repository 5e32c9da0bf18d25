/*
 * Describes an offer by two member functions of CoinsStorePanel: one tells whether there is an
 * offer, the other asks for the video. The base class does the work, and its two subclasses, for
 * coins and for gems, pass these pointers and a static flag of their own.
 */
#pragma once
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/store/StoreTabEnum.h"

/// A button in the currency store that pays for a video; hidden while there is no such offer.
class StoreVideoButton : public engine::Component {
public:
    void RefreshButton();
    void Clicked();
    void BoardShow(BoardManager::Board board);
    void StoreTabsShowHide(StoreTabEnum tab, bool isShown);

    void OnEnable() override;

protected:
    using Offered = bool (CoinsStorePanel::*)() const;
    using Request = void (CoinsStorePanel::*)(VideoOffer::Action, VideoOffer::Action);

    StoreVideoButton(engine::Static<bool>& isAvailableOnScene, Offered isOffered, Request request)
        : isAvailableOnScene(isAvailableOnScene), isOffered(isOffered), request(request) {}

private:
    void Init();

    // Refers to the static of the subclass, so a button of one kind does not mark the other kind
    // as present.
    engine::Static<bool>& isAvailableOnScene;
    Offered isOffered;
    Request request;
    bool isInited = false;
};

class ButtonCoinsForRV : public StoreVideoButton {
public:
    static inline engine::Static<bool> IsAvailableOnScene{false};  ///< set by the first one, never cleared

    ButtonCoinsForRV()
        : StoreVideoButton(IsAvailableOnScene, &CoinsStorePanel::CanShowRewardVideo,
                           &CoinsStorePanel::TryAddRewardVideoCoins) {}
};

class ButtonGemsForRV : public StoreVideoButton {
public:
    static inline engine::Static<bool> IsAvailableOnScene{false};

    ButtonGemsForRV()
        : StoreVideoButton(IsAvailableOnScene, &CoinsStorePanel::CanShowRewardVideoGems,
                           &CoinsStorePanel::TryAddRewardVideoGems) {}
};
