#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/economy/offers/VideoOffer.h"
#include "game/services/promotion/CrossPromoOrder.h"

/// Promotes the maker's other apps inside the game: the first visit of each one's store page pays coins. Also offers
/// coins for one video in each scene. `MoreGamesCrossPromo` opens the SDK's page with other games, which pays nothing.
class MoreGamesController : public Utils::SceneSingleton<MoreGamesController> {
public:
    using Action = VideoOffer::Action;

    /// The next app to visit and what that pays; null and -1 when none is promoted.
    static inline engine::Static<engine::Event<DisplayAppEntry, int>> CrossPromoInitedEvent;

    int rewardVideoMinValue = 500, crossPromoRewardMinValue = 500;  ///< coins
    std::string EDITOR_remoteCrossPromoOrder;                       ///< for authoring tools

    // The video
    bool CanShowRewardVideo() const { return video.CanShow(); }
    int RewardVideoValue() const { return video.value; }  ///< coins; -1 before the start
    void TryAddRewardVideoCoins(Action OnSucces, Action OnFail);
    void RewardVideoCoinsSucces();
    void RewardVideoCoinsFail() { video.End(false); }

    // The apps
    int CrossPromoRewardValue() const { return crossPromoRewardValue; }  ///< coins; -1 before the start
    /// The first one that has not paid yet.
    DisplayAppEnumType GetFirstLockedCrossPromoType() const;
    DisplayAppEntry GetFirstLockedCrossPromoSettingsInfo() const;
    bool IsCrossPromoUnlocked(DisplayAppEnumType app) const;
    bool IsCrossPromoInQueue(DisplayAppEnumType app) const;
    void OpenCrossPromo(DisplayAppEnumType app, bool canAddCoins, Action OnSucces, Action OnFail);

    void InitCrossPromoButtons();
    void CrossPromoCoinsSound();

    void OnStart() override;

private:
    static bool CanUseCrossPromo();
    void UnlockCrossPromo(DisplayAppEnumType app);
    void UnlockCrossPromoFail(DisplayAppEnumType app);
    void EndVisit(bool isPaid);

    static inline engine::Static<CrossPromoOrder> remoteCrossPromoOrder{"MoreGamesController",
                                                                        "_GAME_CROSSPROMO_ORDER"};

    VideoOffer video{TQPluginsBinding::BonusType::more_games,
                     engine::Handler<>(this, &MoreGamesController::RewardVideoCoinsSucces),
                     engine::Handler<>(this, &MoreGamesController::RewardVideoCoinsFail)};

    int crossPromoRewardValue = -1;
    CrossPromoOrder::Apps crossPromoOrder;
    DisplayAppEnumType openingAppType = DisplayAppEnumType::NONE;  ///< whose page the player visits
    bool openingAppCanAddCoins = false;
    Action crossPromoSuccesAction, crossPromoFailAction;
};
