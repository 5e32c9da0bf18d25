/*
 * Shows, hides and scrolls the currency list, and sets up its offers when the scene starts. With
 * StoreTabs present ShowStore only hands the request on; otherwise it keeps the current board,
 * blocks input and starts ShowCor, which refreshes the values, plays the animations and changes
 * the board. HideStore undoes this and goes back to the kept board. OnCreate records the children
 * of the list, and RefreshStore with a section uses the section's number as an index into them.
 */
#include "game/economy/store/CoinsStorePanel.h"

#include "engine/ui/ListLayout.h"
#include "engine/ui/ScrollView.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/store/ButtonCoinsForCP.h"
#include "game/economy/store/StoreTabs.h"
#include "game/economy/store/StoreVideoButtons.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;
using Board = BoardManager::Board;

static constexpr const char* FixRoutine = "FixScrollRectPos";

CoinsStorePanel* CoinsStorePanel::Instance() {
    // The scene is searched only while no panel is held. Inactive objects are included because a
    // closed page has not run its OnCreate yet.
    if (!instance.Get()) instance = FindFirst<CoinsStorePanel>(Inactive::Include);
    return instance.Get();
}

void CoinsStorePanel::OnCreate() {
    SceneSingleton::OnCreate();
    SetAllActive({blockInputObject}, false);
    // Stays hidden until RefreshCrossPromoButtons shows it, which never happens where these offers
    // cannot be used.
    if (crossPromoOriginButton) crossPromoOriginButton->Host()->SetActive(false);
    for (const Notification& notification : Notifications()) {
        if (notification.parent) notification.parent->SetActive(true);
        // Keeping the local placement gives the animation the same offset under its new parent as
        // it had under the old one.
        if (notification.anim && notification.newParent)
            notification.anim->Host()->SetParent(notification.newParent, Keep::Local);
    }
    // These offers count before the page that creates them was ever open.
    if (Below<ButtonCoinsForRV>(Inactive::Include)) ButtonCoinsForRV::IsAvailableOnScene = true;
    if (Below<ButtonGemsForRV>(Inactive::Include)) ButtonGemsForRV::IsAvailableOnScene = true;
    FindList();
}

void CoinsStorePanel::FindList() {
    scrollRect = Below<ScrollView>(Inactive::Include);
    // Without a list `scrollChilds` stays empty, and GetScrollItemPosition answers with zero for
    // every section.
    if (!scrollRect || !scrollRect->content) return;
    const SceneObject* content = scrollRect->content->Host();
    if (const auto* layout = content->Get<ListLayout>()) scrollLayoutTop = layout->padding.top;
    // The order is taken once, here. Later changes to the children of the list do not reach it.
    for (const SceneObject* child : content->Children()) scrollChilds.push_back(UiRect::Of(child));
}

void CoinsStorePanel::OnStart() {
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    // InitCrossPromoButtons refreshes the video values and the dot itself. When the plugins are
    // late, both are done below so that the page need not wait for them.
    if (TQPluginsBinding::IsReady()) return InitCrossPromoButtons();
    RefreshVideoRewardValue();
    RefreshNotificationDot();
    TQPluginsBinding::InitializationEvent.Subscribe(this, &CoinsStorePanel::InitCrossPromoButtons);
}

// Showing

void CoinsStorePanel::ShowStore(bool addDelay, CoinsStoreTypeEnum section) {
    // `isShowed` stays false on this path, so HideStore and CloseStore do nothing for a page of
    // the store.
    if (auto* store = StoreTabs::Instance()) return store->ShowStoreTab(StoreTabEnum::Currency, section, 0);
    // The flag is set only if the object is active; a call on an inactive screen leaves it as it
    // was.
    if (!Host()->IsActive() || std::exchange(isShowed, true)) return;
    // Has to be read before ShowCor switches to the board of the store.
    if (auto* boards = BoardManager::Instance()) boardToBack = boards->CurrentBoard();
    SetAllActive({blockInputObject}, true);
    StopRoutine(ShowCorName);
    StartRoutine(ShowCor(addDelay), ShowCorName);
}

Routine CoinsStorePanel::ShowCor(bool addDelay) {
    // Input is already blocked during this wait, and HideStore can still call the showing off.
    if (addDelay && showDelay > 0) co_await Seconds(showDelay);
    RefreshStore();
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
    if (auto* boards = BoardManager::Instance()) boards->ShowBoard(Board::coinsStore);
}

void CoinsStorePanel::CloseStore() {
    // Checked here as well as in HideStore, so that no sound is played when there is nothing to
    // close.
    if (!isShowed) return;
    PlaySfx(SfxManager::ClipType::buttonDown);
    HideStore();
}

void CoinsStorePanel::HideStore() {
    if (!std::exchange(isShowed, false)) return;
    StopRoutine(ShowCorName);  // it may still be waiting
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    SetAllActive({blockInputObject}, false);
    const Board menu = GameManager::liveOps ? Board::liveOps_playMenu : Board::playMenu;
    // Without a kept board the player lands in the play menu of the current mode.
    if (auto* boards = BoardManager::Instance()) boards->ShowBoard(boardToBack == Board::none ? menu : boardToBack);
}

void CoinsStorePanel::RefreshStore(CoinsStoreTypeEnum section) {
    if (section != CoinsStoreTypeEnum::None && scrollRect) {
        ScrollTo(int(section));
        // A scroll still waiting for an earlier section would otherwise run after this one and
        // win.
        StopRoutine(FixRoutine);
        StartRoutine(FixScrollRectPos(int(section)), FixRoutine);
    }
    RefreshStore();
}

void CoinsStorePanel::RefreshStore() {
    RefreshVideoRewardValue();
    RefreshCrossPromoRewardValue();
    RefreshNotificationDot();
}

// Needs `scrollRect`; RefreshStore has checked it before it calls this or starts the routine.
void CoinsStorePanel::ScrollTo(int index) {
    if (!scrollRect->content) return;
    scrollRect->content->SetAnchorOffset(GetScrollItemPosition(index));
    const float now = scrollRect->VerticalPosition();
    if (now <= 0 || now >= 1) scrollRect->SetVerticalPosition(now);  // no empty space below the last offer
}

/// The first time, once more after the list has been laid out.
Routine CoinsStorePanel::FixScrollRectPos(int index) {
    if (!scrollRectPosNeedFix) co_return;
    co_await EndOfFrame();
    // Cleared only after the wait: a routine stopped before that leaves the correction to the next
    // one.
    scrollRectPosNeedFix = false;
    ScrollTo(index);
}

Vector2 CoinsStorePanel::GetScrollItemPosition(int index) const {
    // Bundles is 0 and means the top of the list, as does a section without a child.
    if (index <= 0 || index >= int(scrollChilds.size())) return {};
    const UiRect &first = *scrollChilds.front(), &item = *scrollChilds[index];
    // Local y falls down the list, so the difference is positive. First at -100, item at -500,
    // height 200 and padding 20 give 20 + 400 - 100 = 320.
    const float below = first.Host()->LocalPosition().y - item.Host()->LocalPosition().y;
    return {0, scrollLayoutTop + below - item.Height() / 2};
}

ENUM(CoinsStoreTypeEnum, None, Bundles, Coins, Gems, Tickets, CrossPromo);

DESCRIBE(CoinsStorePanel, Component) {
    FIELDS(showDelay, blockInputObject, guiRectAnims, guiImageAnims, capacities, notifParentToEnable, notifAnim,
           notifRewardTxt, notifReparentTrans, rewardVideoCapacityTexts, rewardVideoMinValue);
    FIELDS(gemsNotifParentToEnable, gemsNotifAnim, gemsNotifRewardTxt, gemsNotifReparentTrans,
           gemsRewardVideoCapacityTexts, gemsRewardVideoMinValue, ticketsNotifParentToEnable, ticketsNotifAnim,
           ticketsNotifRewardTxt, ticketsNotifReparentTrans);
    FIELDS(EDITOR_remoteCrossPromoOrder, crossPromoOriginButton, crossPromoRewardMinValue, maxCrossPromoOnScreen,
           crossPromoTitleGP, crossPromoTitleIOS, crossPromoOrder);
    // The cast picks the overload with one argument, since the name alone is ambiguous.
    OPERATION_AS(ShowStore, static_cast<void (CoinsStorePanel::*)(CoinsStoreTypeEnum)>(&CoinsStorePanel::ShowStore));
    OPERATIONS(HideStore, CloseStore);
}
