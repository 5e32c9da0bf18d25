#pragma once
#include <array>
#include <string>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/VideoOffer.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"
#include "game/services/promotion/CrossPromoOrder.h"

class AnimatedObject;
class ButtonCoinsForCP;
class GuiImageAnim;
class GuiRectAnim;
namespace engine {
class ScrollView;
class UiRect;
class UiText;
}  // namespace engine
namespace Quorvane::UI {
class Label;
}

/// The currency store: a list of sections with coins and gems for a video, and coins for visiting the pages of the
/// maker's other apps. It is a page of the store, or a screen of its own in a scene without one.
class CoinsStorePanel : public Utils::SceneSingleton<CoinsStorePanel> {
public:
    using Action = VideoOffer::Action;
    using Object = engine::Ref<engine::SceneObject>;
    using Texts = std::vector<engine::Ref<engine::UiText>>;
    /// What the waiting offers are counted by.
    enum Group { AllOffers, CoinsOffers, GemsOffers, CrossPromoOffers, GroupCount };
    using Counts = std::array<int, GroupCount>;

    static constexpr const char* ShowCorName = "ShowCor";

    static inline engine::Static<engine::Event<const Counts&>> NotificationDotChangedEvent;

    // The screen of its own
    float showDelay = 0.5f;   ///< seconds
    Object blockInputObject;  ///< on while it is shown
    std::vector<engine::Ref<GuiRectAnim>> guiRectAnims;
    std::vector<engine::Ref<GuiImageAnim>> guiImageAnims;

    // Offers for a video; each exists only when it has texts.
    Texts rewardVideoCapacityTexts, gemsRewardVideoCapacityTexts;
    int rewardVideoMinValue = 500, gemsRewardVideoMinValue = 2;
    std::vector<int> capacities;  ///< coins of the packs for marketing builds

    // What tells of a reward
    Object notifParentToEnable, gemsNotifParentToEnable, ticketsNotifParentToEnable;
    engine::Ref<AnimatedObject> notifAnim, gemsNotifAnim, ticketsNotifAnim;
    engine::Ref<Quorvane::UI::Label> notifRewardTxt, gemsNotifRewardTxt, ticketsNotifRewardTxt;
    Object notifReparentTrans, gemsNotifReparentTrans, ticketsNotifReparentTrans;  ///< the animations move there

    // Offers for visiting the pages of other apps
    std::string EDITOR_remoteCrossPromoOrder;              ///< for authoring tools
    engine::Ref<ButtonCoinsForCP> crossPromoOriginButton;  ///< the first one; none: no such offers
    int crossPromoRewardMinValue = 500;
    int maxCrossPromoOnScreen = 2;                 ///< offers shown that are not paid yet
    Object crossPromoTitleGP, crossPromoTitleIOS;  ///< of the two stores
    CrossPromoOrder::Apps crossPromoOrder;

    /// Also finds a page that has not been open yet; may be null.
    static CoinsStorePanel* Instance();
    static bool IsInstanceExists() { return Instance() != nullptr; }

    // Showing
    void ShowStore(CoinsStoreTypeEnum section) { ShowStore(false, section); }
    /// The delay is for the screen of its own only.
    void ShowStore(bool addDelay, CoinsStoreTypeEnum section);
    void HideStore();
    void CloseStore();
    /// Scrolls to the section first.
    void RefreshStore(CoinsStoreTypeEnum section);
    void RefreshStore();
    /// Where the list has to lie to show that child at its top.
    engine::Vector2 GetScrollItemPosition(int index) const;

    // Offers for a video
    bool CanShowRewardVideo() const { return coinsVideo.CanShow(); }
    bool CanShowRewardVideoGems() const { return gemsVideo.CanShow(); }
    int RewardVideoValue() const { return coinsVideo.value; }
    int GemsRewardVideoValue() const { return gemsVideo.value; }
    void RefreshVideoRewardValue();
    void TryAddRewardVideoCoins(Action onSucces, Action onFail);
    void TryAddRewardVideoGems(Action onSucces, Action onFail);
    void RewardVideoCoinsSucces();
    void RewardVideoCoinsFail() { coinsVideo.End(false); }
    void RewardVideoGemsSucces();
    void RewardVideoGemsFail() { gemsVideo.End(false); }

    // Rewards
    int RoundRewardValue(int reward) const { return CoinReward::Round(reward); }
    /// The first kind that is true.
    void ShowRewardNotif(int reward, bool coins, bool gems = false, bool tickets = false) const;
    void AddCoins(int value);
    /// There is one pack only.
    void AddRewardPack(const std::string& productName);

    Counts GetAvailableCountPerGroup() const;
    int GetAvailableCount() const { return GetAvailableCountPerGroup()[AllOffers]; }
    void RefreshNotificationDot() const { NotificationDotChangedEvent.Raise(GetAvailableCountPerGroup()); }

    // Offers for visiting the pages of other apps
    bool CanUseCrossPromo() const;
    void InitCrossPromoButtons();
    int CrossPromoRewardValue() const { return crossPromoRewardValue; }
    void RefreshCrossPromoRewardValue();
    void RefreshCrossPromoButtons();
    void OpenCrossPromo(DisplayAppEnumType app);
    void UnlockCrossPromo(DisplayAppEnumType app);
    void UnlockCrossPromoFail(DisplayAppEnumType) { openingAppType = DisplayAppEnumType::NONE; }
    void CrossPromoCoinsSound();
    bool IsCrossPromoUnlocked(DisplayAppEnumType app) const;
    bool IsCrossPromoInQueue(DisplayAppEnumType app) const;
    /// The first one that has not paid yet; NONE and null without one.
    DisplayAppEnumType GetFirstLockedCrossPromoType() const;
    DisplayAppEntry GetFirstLockedCrossPromoSettingsInfo() const;

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;
    struct Notification {
        engine::SceneObject* parent;
        AnimatedObject* anim;
        Quorvane::UI::Label* text;
        engine::SceneObject* newParent;
    };
    std::array<Notification, 3> Notifications() const;
    /// Adds coins to the wallet of the edition.
    static void Credit(int coins);
    void FindList();
    void ScrollTo(int index);
    engine::Routine FixScrollRectPos(int index);
    engine::Routine ShowCor(bool addDelay);
    void CreateCrossPromoButtons();
    void VisitPaid(DisplayAppEnumType app);

    static inline engine::Static<CrossPromoOrder> remoteCrossPromoOrder{"CoinsStorePanel", "_GAME_CROSSPROMO_ORDER"};

    bool isShowed = false;  ///< the screen of its own
    BoardManager::Board boardToBack = BoardManager::Board::none;

    engine::Ref<engine::ScrollView> scrollRect;
    std::vector<engine::Ref<engine::UiRect>> scrollChilds;
    float scrollLayoutTop = 0;
    bool scrollRectPosNeedFix = true;  ///< the list has not been laid out yet

    VideoOffer coinsVideo{TQPluginsBinding::BonusType::coins_store,
                          engine::Handler<>(this, &CoinsStorePanel::RewardVideoCoinsSucces),
                          engine::Handler<>(this, &CoinsStorePanel::RewardVideoCoinsFail)};
    VideoOffer gemsVideo{TQPluginsBinding::BonusType::gems_store,
                         engine::Handler<>(this, &CoinsStorePanel::RewardVideoGemsSucces),
                         engine::Handler<>(this, &CoinsStorePanel::RewardVideoGemsFail)};

    std::vector<engine::Ref<ButtonCoinsForCP>> crossPromoButtons;  ///< by `crossPromoOrder`
    int crossPromoRewardValue = -1;
    DisplayAppEnumType openingAppType = DisplayAppEnumType::NONE;  ///< whose page the player visits
};
