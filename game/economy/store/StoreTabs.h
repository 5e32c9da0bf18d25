#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/store/CoinsStoreTypeEnum.h"
#include "game/economy/store/StoreTabEnum.h"

class StoreTabButton;
class StoreTabNotification;
class StoreTabsTutorialHelper;

/// The store: one screen with up to four pages. Counts the offers that wait on them and shows a newcomer around once.
class StoreTabs : public Utils::SceneSingleton<StoreTabs> {
public:
    using Board = BoardManager::Board;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    /// One step of the tutorial.
    struct StoreTutorialSteep {
        StoreTabEnum storeTutorialTab = StoreTabEnum::None;  ///< there must be an offer on this page
        int storeTutorialHelperIndex = -1;                   ///< the helpers that show with it
        Objects tutorialObjects, hideOnTutorial;             ///< shown and hidden during the step

        bool CanShow() const;
        /// Both give the helpers' index; -1 for a step without objects.
        int Show() const { return Switch(true); }
        int Hide() const { return Switch(false); }

    private:
        int Switch(bool on) const;
    };

    /// The store opened at a page or changed to it; or closed on it.
    static inline engine::Static<engine::Event<StoreTabEnum, bool>> ShowHideEvent;
    /// Offers waiting on all pages.
    static inline engine::Static<engine::Event<int>> NotificationDotChangedEvent;
    static inline engine::Static<bool> IsAnyTutorialTryingShow{false}, IsAnyTutorialEnabled{false};

    static bool IsAnyTutorialShownOrTrying() { return IsAnyTutorialTryingShow || IsAnyTutorialEnabled; }

    SfxManager::ClipType switchTabSound = SfxManager::ClipType::pointsHide;
    engine::Ref<engine::SceneObject> inputBlockForDelay;                ///< on while a page waits for its delay
    std::vector<engine::Ref<StoreTabButton>> storeTabs;                 ///< by StoreTabEnum; may have gaps
    std::vector<engine::Ref<StoreTabNotification>> storeNotifications;  ///< more dots, anywhere in the scene
    std::vector<StoreTutorialSteep> tutorialSteeps;

    // Showing. A delay is in seconds; without a page the last one opens.
    void ShowStoreTab(StoreTabEnum storeTab, CoinsStoreTypeEnum coinsStoreType, float delay);
    void ShowStoreTab(float delay);
    void ShowStoreTab() { ShowStoreTab(0.0f); }
    void ShowStoreTabWithDefault(StoreTabEnum defaultStoreTab);
    void ShowStoreTabWithCoins() { ShowStoreTab(StoreTabEnum::Currency, CoinsStoreTypeEnum::Bundles, 0); }
    void ShowStoreTabWithCharacters() { ShowStoreTab(StoreTabEnum::Vehicle, CoinsStoreTypeEnum::None, 0); }
    /// Leaves the board as it is. False when the store was closed.
    bool CloseStoreTab(bool withSound);
    /// Back to where the player came from.
    void HideStoreTab();
    void DisableDelayBlockInput();
    void RefreshCurrentPanel();
    SfxManager::ClipType SwitchTabSound() const { return switchTabSound; }

    // Waiting offers
    /// 0 when the scene has no such page.
    static int AvailableCount(StoreTabEnum page);
    void RefreshNotificationDot();

    // The tutorial
    bool CanUseTutorial();
    bool TutorialWasShown() { return tutorialWasShown.ValueBool(); }
    void SetTutorialWasShown(bool shown) { tutorialWasShown.SetBool(shown); }
    void NextTutorialSteep();
    void HideTutorial();

    void BoardShow(Board board);
    void CoinsChanged(uint32_t, uint32_t) { RefreshNotificationDot(); }
    void GemsChanged(uint32_t, uint32_t) { RefreshNotificationDot(); }

    void OnCreate() override;
    void OnStart() override { StartRoutine(StartUp()); }

private:
    engine::Routine StartUp();
    void Open();
    void SwitchTo(StoreTabEnum storeTab, float delay, bool withoutAnim);
    StoreTabButton* ButtonOf(StoreTabEnum storeTab) const;
    std::vector<StoreTabNotification*> Dots() const;
    void StartTutorial();
    engine::Routine TryShowTutorial();
    void SwitchSteep(const StoreTutorialSteep& step, bool on) const;

    static inline engine::Static<StoreTabEnum> lastSelectedTabType{StoreTabEnum::Vehicle};  ///< in this process

    bool isShowed = false;
    Board boardToBack = Board::none;
    StoreTabEnum selectedTabType = StoreTabEnum::None;  ///< stays when the store closes
    CoinsStoreTypeEnum selectedCoinsType = CoinsStoreTypeEnum::Bundles;

    int tutorialCurrentSteepIndex = 0;
    bool tutorialWaintingForInput = false;
    std::vector<engine::Ref<StoreTabsTutorialHelper>> storeTabsTutorialHelpers;
    StoredValue tutorialWasShown{"StoreTutorialWasShown", false};
};
