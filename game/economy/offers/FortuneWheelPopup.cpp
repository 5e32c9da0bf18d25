/*
 * Prepares, opens and closes the wheel popup and decides when it may appear. OnCreate collects the
 * slots and hides the panels; OnStart then begins the countdown and, where they are due, the
 * tutorial or a queued opening. Show places the slots, gives each its prize and chooses between
 * the video content and its counterpart before it raises the show events. Hide settles an
 * unfinished spin first and raises the hide events last. With skins the queued opening goes
 * through the board instead of calling Show directly.
 */
#include "game/economy/offers/FortuneWheelPopup.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/FortuneUnlockTimer.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/economy/store/StoreTabs.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;
using Board = BoardManager::Board;
using PopupType = GameManager::PopupTypeEnum;

static bool HasRunBegun() {
    return GameManager::inGameplay || GameManager::wasInGameplay;
}

static void WriteAll(const FortuneWheelPopup::Texts& texts, const std::string& text) {
    for (const auto& shown : texts)
        if (shown) shown->SetText(text);
}

// Start

bool FortuneWheelPopup::CanInitPopup() {
    // The first call decides for as long as this object lives: in Edition00 a player refused at 2
    // attempts stays refused here when the count reaches 3. Without a GameManager the answer is
    // yes.
    if (canInitPopup == -1) {
        auto* game = GameManager::Instance();
        canInitPopup = !ProjectTypeHelper::Is({Edition00}) || !game || game->AttemptsCounter() > 2;
    }
    return canInitPopup == 1;
}

void FortuneWheelPopup::OnCreate() {
    SceneSingleton::OnCreate();
    auto* boards = HasSkins() ? BoardManager::Instance() : nullptr;
    if (boards) {
        boards->OnBoardShow.Subscribe(this, &FortuneWheelPopup::BoardShow);
        boards->OnBoardHide.Subscribe(this, &FortuneWheelPopup::BoardHide);
    }
    IsShowed = false;
    // A refusal ends the setup before FindSlots, so slots stays empty and the panels are not
    // prepared.
    if (!CanInitPopup()) return Host()->SetActive(false);
    WriteAll(coinsSpinCostText, ToText(coinsSpinCost, "N0"));
    WriteAll(gemsSpinCostText, ToText(gemsSpinCost, "N0"));
    FindSlots();
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    HideAllImmediately(spinButtonAnims);
    if (!HasSkins()) Host()->SetLocalPosition({});
    HideTutorial();
}

void FortuneWheelPopup::FindSlots() {
    // The order of the children becomes the slot index, which indexToRandom and the other index
    // lists refer to. Eight children make slotAngle 45 degrees.
    for (SceneObject* object : rotateObject->Children())
        slots.push_back({object, object->Get<AnimatedObject>(), object->Below<UiText>(Inactive::Include), {}, {}, -1});
    slotAngle = 360 / float(slots.size());
    // Turning goes on from the angle that the wheel has in the scene, which need not be 0.
    angle = rotateObject->LocalAngles().z;
    if (claimObjectsParent)
        for (SceneObject* object : claimObjectsParent->Children()) claimRewardObjects.push_back(object);
    if (!HasSkins()) return;
    PlaceSlots();  // the names of the skins move from there to the second layer
    SetUpSkins();
}

void FortuneWheelPopup::OnStart() {
    PayOwed();
    if (CanTeach()) {
        IsAnyTutorialTryingShow = true;
        StartRoutine(Teach());
    }
    StartTimer();
    if (GameManager::PopupType() == PopupType::FortuneWheel) StartRoutine(ShowQueued());
}

bool FortuneWheelPopup::CanShowPopup() {
    // A wheel without the timer never passes, since PopupWasUnlockedWhenOffline requires
    // canUseTimer; with the timer, the free spin must be due.
    return !TQPluginsBinding::IsInReview() && CanInitPopup() && PopupWasUnlockedWhenOffline();
}

Routine FortuneWheelPopup::ShowQueued() {
    // Waits one frame even when nothing else is open, then for as long as the mystery box or the
    // result notice is up. If a run has begun by then, the opening is dropped.
    do {
        co_await NextFrame();
    } while (MysteryBoxPanel::IsShowed || ResultScreenLoopNotif::IsShowed);
    if (!HasRunBegun()) HasSkins() ? ShowFortuneWheelBoard() : Show();
}

// The tutorial

bool FortuneWheelPopup::CanTeach() {
    // Teaches only on a wheel without the timer, and only when the wallet holds the gems for a
    // spin. The last three checks keep two tutorials from overlapping.
    return !tutorialObjects.empty() && !FirstTimeShowed() && !canUseTimer && CanUseForGems() &&
           !SimpleTutorial::IsAnyTutorialEnabled && !GameTutorial::IsAnyTutorialEnabled &&
           !StoreTabs::IsAnyTutorialShownOrTrying();
}

Routine FortuneWheelPopup::Teach() {
    co_await EndOfFrame();
    co_await EndOfFrame();
    // Keeps looking until the play menu is up. A run that begins first ends the wait with nothing
    // shown and nothing stored, so a later start can try again.
    for (auto* boards = BoardManager::Instance(); !HasRunBegun() && !boards->CurrentBoardIs(Board::gamePlay);) {
        if (boards->CurrentBoardIs(Board::playMenu, true)) {
            co_await EndOfFrame();
            const auto* badge = FortuneUnlockTimer::Instance();
            // Where there is a badge it must be active; otherwise the loop goes on waiting.
            if (!badge || badge->IsActive()) {
                GameManager::PopupTypeShowed(PopupType::FortuneWheel);
                // Set before IsAnyTutorialTryingShow is cleared below, so
                // IsAnyTutorialShownOrTrying stays true without a gap in which another tutorial
                // could start.
                IsAnyTutorialEnabled = true;
                SetFirstTimeShowed(true);
                SetAllActive(tutorialObjects, true);
                break;
            }
        }
        co_await EndOfFrame();
    }
    IsAnyTutorialTryingShow = false;
}

void FortuneWheelPopup::HideTutorial() {
    // The stored FirstTimeShowed is left as it is, so a tutorial that was shown does not come
    // back.
    IsAnyTutorialTryingShow = IsAnyTutorialEnabled = false;
    SetAllActive(tutorialObjects, false);
}

// Showing

void FortuneWheelPopup::ShowFortuneWheelBoard() {
    BoardManager::Instance()->ShowBoard(Board::spinTheWheel);
}

void FortuneWheelPopup::Show() {
    IsShowed = true;
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(false);
    PlaceSlots();
    FillSlots();
    ChooseSpinContent();
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
    // With skins, the spin buttons stay hidden while a video is still awaited, so no second spin
    // can be asked for from them. Without skins they are shown in any case.
    if (!HasSkins() || !waitingForVideoEvent) {
        if (HasSkins() && claimAnimDownButtonsBlocker) claimAnimDownButtonsBlocker->Hide();
        ShowAll(spinButtonAnims);
    }
    GameManager::PopupTypeShowed(PopupType::FortuneWheel);
    RaiseShowEvents();
    if (indicator) indicator->Disable(true);
}

void FortuneWheelPopup::RaiseShowEvents() {
    OnShowEvent.Raise();
    ShowEvent.Raise();
}

/// Each stands under the pointer when the wheel has turned to its place.
void FortuneWheelPopup::PlaceSlots() {
    // With eight slots, slot 3 is set to -135 degrees, so a wheel turned to 135 brings it upright.
    for (int i = 0; i < int(slots.size()); ++i) {
        if (slots[i].anim) slots[i].anim->SetStartPosition();
        if (slotsAlwaysUp)
            slots[i].object->SetRotation({});
        else
            slots[i].object->SetLocalAngles({0, 0, -float(i) * slotAngle});
    }
}

void FortuneWheelPopup::FillSlots() {
    for (int i = 0; i < int(slots.size()); ++i) {
        // Asked again at each Show and kept in the slot, so the text below is written from the
        // same prize that the slot holds.
        slots[i].prize = PrizeOf(i);
        if (!HasSkins() && slots[i].rewardText) slots[i].rewardText->SetText("+" + ToText(slots[i].prize.value, "N0"));
    }
}

void FortuneWheelPopup::ChooseSpinContent() {
    // With the timer, 40 seconds left mean a video and 0 or less mean the free spin. Without it, 9
    // gems against a price of 10 mean a video, but only if useVideoWhenNoGems is set.
    const bool isForVideo = canUseTimer ? !PopupWasUnlockedWhenOffline() : useVideoWhenNoGems && !CanUseForGems();
    SetAllActive(videoEnableContent, isForVideo);
    SetAllActive(videoDisableContent, !isForVideo);
}

void FortuneWheelPopup::Hide() {
    IsShowed = false;
    // ButtonClose refuses while the wheel turns, but Hide can also be called directly, so a prize
    // already drawn is settled here.
    FinishSpin();
    GoogleImmersiveAdsBinding::OnSetBoardsInteractionsEventInvoke(true);
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
    HideAll(spinButtonAnims);
    OnHideEvent.Raise();
    HideEvent.Raise();
}

void FortuneWheelPopup::ButtonClose() {
    if (IsTurning()) return;
    PlaySfx(SfxManager::ClipType::buttonDown);
    Hide();
}

DESCRIBE(FortuneWheelPopup::RotateEvents) {
    FIELDS(OnStartRotate, OnSlowDownRotate, OnStopRotate);
}
DESCRIBE(FortuneWheelPopup, Component) {
    FIELDS(tutorialObjects, coinsSpinCost, coinsSpinCostText, gemsSpinCost, gemsSpinCostText, guiImageAnims,
           guiRectAnims, spinButtonAnims, rotateObject, rotateObject2, rotateSpeed, rotateSoundPitchFactor,
           slotsAlwaysUp, canUseTimer, useVideoWhenNoGems, videoEnableContent, videoDisableContent, minCoinsReward,
           indexToRandom, indexWithTickets, indexWithGems, claimAnims, claimRewardTexts, claimObjectsParent,
           OnRotateEvents, OnShowEvent, OnHideEvent);
    FIELDS(skinRarityOnWheel, dontPlayLoopSound, tickSoundClip, rewardSoundClips, rewardInsteadOfSkinUnlock,
           rewardNewSkinUnlock, rewardInsteadOfSkinUnlockLabel, rewardCoinsImages, rewardGemsImages,
           claimAnimDownButtonsBlocker, infoGuiRectAnim, playButtonGuiRectAnim, indicator, lights);
    OPERATIONS(Show, Hide, ShowFortuneWheelBoard, HideTutorial, ButtonGo, ButtonGoByCoins, ButtonGoByGems,
               ButtonGoByVideo, ButtonClose, ButtonClaimReward);
}
