/*
 * Opens, changes and closes the pages of the store and counts the offers that wait on them.
 * Requests for a page end in the ShowStoreTab with three arguments, which opens the board if
 * needed, swaps the tab buttons and refreshes the page. Closing clears isShowed but keeps the
 * selected page for the next time. BoardShow follows the boards and opens or closes the store with
 * them, while changes of coins and gems redraw the dots once StartUp has subscribed.
 */
#include "game/economy/store/StoreTabs.h"

#include "game/characters/roster/CharacterManager.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/menus/CharactersPanel.h"
#include "game/economy/menus/OutfitItemsPanel.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/store/StoreTabButton.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using UI::CarSelect::CarSelectPanel;

void StoreTabs::OnCreate() {
    SceneSingleton::OnCreate();
    HideTutorial();
    DisableDelayBlockInput();
    for (const auto& tab : storeTabs)
        if (tab) tab->Init();
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &StoreTabs::BoardShow);
}

Routine StoreTabs::StartUp() {
    co_await EndOfFrame();
    CoinsManager::CoinsChangedEvent.Subscribe(this, &StoreTabs::CoinsChanged);
    CoinsManager::GemsChangedEvent.Subscribe(this, &StoreTabs::GemsChanged);
    // Draws the dots with what can be counted now, so that they are not left undrawn during the
    // wait; the last line draws them again.
    if (!TQPluginsBinding::IsReady()) RefreshNotificationDot();
    while (!TQPluginsBinding::IsReady()) co_await NextFrame();
    if (CanUseTutorial()) StartTutorial();
    co_await EndOfFrame();
    co_await EndOfFrame();
    RefreshNotificationDot();
}

// Showing

void StoreTabs::ShowStoreTab(StoreTabEnum storeTab, CoinsStoreTypeEnum coinsStoreType, float delay) {
    if (storeTab == StoreTabEnum::None) storeTab = lastSelectedTabType;
    // Read before Open sets isShowed: a page that comes with the opening is switched without
    // animation, a change inside the open store with it.
    const bool wasShown = isShowed;
    if (!wasShown) Open();
    // The same limit as in StoreTabButton::Switch, so a delay too short to postpone the drawing
    // does not block input either.
    if (delay > 0.01f) {
        SetAllActive({inputBlockForDelay}, true);
        CallAfter(delay, &StoreTabs::DisableDelayBlockInput);
    }
    if (storeTab != selectedTabType) SwitchTo(storeTab, delay, !wasShown);
    // Stored before the refresh, which passes it on to the currency page.
    selectedCoinsType = coinsStoreType;
    RefreshCurrentPanel();
}

void StoreTabs::ShowStoreTab(float delay) {
    if (selectedTabType == StoreTabEnum::None)
        ShowStoreTab(lastSelectedTabType, CoinsStoreTypeEnum::None, delay);
    else
        ShowStoreTab(selectedTabType, selectedCoinsType, delay);
}

/// The page that was open last goes before the default.
void StoreTabs::ShowStoreTabWithDefault(StoreTabEnum) {
    if (selectedTabType == StoreTabEnum::None)
        ShowStoreTab(lastSelectedTabType, selectedCoinsType, 0);
    else
        ShowStoreTab();
}

/// Showing the board calls `BoardShow` at once, which relies on `isShowed`.
void StoreTabs::Open() {
    isShowed = true;
    if (auto* boards = BoardManager::Instance()) {
        // Has to be read before ShowBoard changes the current board; HideStoreTab goes back to it.
        boardToBack = boards->CurrentBoard();
        boards->ShowBoard(Board::coinsStore);
    }
    RefreshNotificationDot();
}

void StoreTabs::SwitchTo(StoreTabEnum storeTab, float delay, bool withoutAnim) {
    if (auto* before = ButtonOf(selectedTabType)) before->Hide(delay, withoutAnim);
    selectedTabType = lastSelectedTabType = storeTab;
    if (auto* now = ButtonOf(storeTab)) now->Show(delay, withoutAnim);
    ShowHideEvent.Raise(storeTab, true);
}

StoreTabButton* StoreTabs::ButtonOf(StoreTabEnum storeTab) const {
    // None is -1 and becomes the largest size_t, which fails the range check like a page beyond
    // the list. So the first switch finds no button to hide.
    const auto index = size_t(storeTab);
    return index < storeTabs.size() ? storeTabs[index].Get() : nullptr;
}

bool StoreTabs::CloseStoreTab(bool withSound) {
    // Clearing the flag first makes a second call do nothing. HideStoreTab relies on it: when it
    // shows the play menu, BoardShow tries to close the store again.
    if (!std::exchange(isShowed, false)) return false;
    // A call left pending would end the block of a store that is opened again too early: closed
    // 0.5 seconds into a delay of 2 and reopened at once with the same delay, input would come
    // back after 1.5 seconds.
    CancelCalls(&StoreTabs::DisableDelayBlockInput);
    DisableDelayBlockInput();
    if (withSound) PlaySfx(SfxManager::ClipType::buttonDown);
    RefreshNotificationDot();
    ShowHideEvent.Raise(selectedTabType, false);
    return true;
}

void StoreTabs::HideStoreTab() {
    auto* boards = BoardManager::Instance();
    if (!CloseStoreTab(true) || !boards) return;
    // Going back to carSelect or coinsStore would make BoardShow open the store again, so these
    // boards lead to the play menu, as does having none.
    const bool cameFromMenu =
        boardToBack == Board::none || boardToBack == Board::carSelect || boardToBack == Board::coinsStore;
    const Board menu = GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
    boards->ShowBoard(cameFromMenu ? menu : boardToBack);
}

void StoreTabs::DisableDelayBlockInput() {
    SetAllActive({inputBlockForDelay}, false);
}

void StoreTabs::BoardShow(Board board) {
    if (board == Board::playMenu) {
        CloseStoreTab(false);
    } else if (ProjectTypeHelper::Is({Edition42})) {
        if (board == Board::coinsStore && !isShowed) ShowStoreTabWithCoins();  // else it only comes back
        // Does not ask isShowed, so a store that is already open on another page changes to the
        // Vehicle page.
        if (board == Board::carSelect) ShowStoreTabWithCharacters();
    } else if (!isShowed && (board == Board::carSelect || board == Board::coinsStore)) {
        ShowStoreTabWithDefault(StoreTabEnum::Vehicle);
    }
}

void StoreTabs::RefreshCurrentPanel() {
    switch (selectedTabType) {
        case StoreTabEnum::Vehicle:
            if (auto* page = CarSelectPanel::Instance()) page->RefreshButtons();
            break;
        case StoreTabEnum::Character:
            if (auto* page = CharactersPanel::Instance()) page->RefreshButtons();
            break;
        case StoreTabEnum::Outfit:
            if (auto* page = OutfitItemsPanel::Instance()) page->RefreshButtons();
            break;
        case StoreTabEnum::Currency:
            if (auto* page = CoinsStorePanel::Instance()) page->RefreshStore(selectedCoinsType);
            // Redraws only the dots of this page; the total is raised by RefreshNotificationDot
            // alone.
            for (const StoreTabNotification* dot : Dots())
                if (dot->storeTabType == StoreTabEnum::Currency) dot->RefreshNotification();
            break;
        case StoreTabEnum::None:
            break;
    }
}

// Waiting offers

template <class Page>
static int CountOn() {
    Page* page = Page::Instance();
    return page ? page->GetAvailableCount() : 0;
}

int StoreTabs::AvailableCount(StoreTabEnum page) {
    switch (page) {
        case StoreTabEnum::Vehicle:
            return CountOn<CarSelectPanel>();
        case StoreTabEnum::Character:
            return CountOn<CharactersPanel>();
        case StoreTabEnum::Outfit:
            return CountOn<OutfitItemsPanel>();
        case StoreTabEnum::Currency:
            return CountOn<CoinsStorePanel>();
        default:
            return 0;
    }
}

// The tab buttons are notifications themselves, so they join the separate dots in one list. Gaps
// are left out here, which spares the callers a null check.
std::vector<StoreTabNotification*> StoreTabs::Dots() const {
    std::vector<StoreTabNotification*> dots;
    for (const auto& tab : storeTabs)
        if (tab) dots.push_back(tab);
    for (const auto& dot : storeNotifications)
        if (dot) dots.push_back(dot);
    return dots;
}

void StoreTabs::RefreshNotificationDot() {
    for (const StoreTabNotification* dot : Dots()) dot->RefreshNotification();
    // Without a CharacterManager the character page adds nothing to the total: 2 vehicles, 1
    // outfit and 3 currency offers then raise 6.
    const bool hasCharacters = Game::Character::CharacterManager::IsInstanceExists();
    NotificationDotChangedEvent.Raise(AvailableCount(StoreTabEnum::Vehicle) +
                                      (hasCharacters ? AvailableCount(StoreTabEnum::Character) : 0) +
                                      AvailableCount(StoreTabEnum::Outfit) + AvailableCount(StoreTabEnum::Currency));
}

ENUM(StoreTabEnum, None, Vehicle, Character, Outfit, Currency);

DESCRIBE(StoreTabs::StoreTutorialSteep) {
    FIELDS(storeTutorialTab, storeTutorialHelperIndex, tutorialObjects, hideOnTutorial);
}
DESCRIBE(StoreTabs, Component) {
    FIELDS(switchTabSound, inputBlockForDelay, storeTabs, storeNotifications, tutorialSteeps);
    // The cast picks the overload without arguments, as the bare name fits three functions.
    OPERATION_AS(ShowStoreTab, static_cast<void (StoreTabs::*)()>(&StoreTabs::ShowStoreTab));
    OPERATIONS(ShowStoreTabWithCoins, ShowStoreTabWithCharacters, HideStoreTab, NextTutorialSteep, HideTutorial);
}
