/*
 * Opens a mystery box: it chooses between a vehicle and coins, shows the popup and pays on the
 * claim. Opening is a routine that waits for the game and the roster, unlocks a vehicle at once or
 * draws an amount of coins, and then raises the show event. Claiming adds the coins to the wallet,
 * hides the popup and raises the close event. Both halves share the amount, where 0 stands for a
 * vehicle, so it has to be settled before the show event.
 */
#include "game/economy/offers/MysteryBoxPanel.h"

#include "engine/math/Random.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/offers/CoinReward.h"
#include "game/economy/offers/MysteryBox.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/wallet/CoinsManager.h"

using namespace engine;

static constexpr const char* UnlockedSkinsKey = "MysteryUnlockedSkinsCount";

int MysteryBoxPanel::UnlockedSkinsCount() {
    return SettingsStore::GetInt(UnlockedSkinsKey);
}
void MysteryBoxPanel::SetUnlockedSkinsCount(int count) {
    SettingsStore::SetInt(UnlockedSkinsKey, count);
}

void MysteryBoxPanel::OnCreate() {
    SceneSingleton::OnCreate();
    Init();
}

/// Once, also when a hidden panel is opened before its creation.
void MysteryBoxPanel::Init() {
    // A second run would hide a popup that is already open, since both creation and ShowPanel come
    // here.
    if (std::exchange(inited, true)) return;
    IsShowed = false;  // the last scene may have ended while it was open
    HideAllImmediately(popupRectAnims);
    HideAllImmediately(popupImageAnims);
    Host()->SetLocalPosition({});
}

void MysteryBoxPanel::ShowPanel() {
    Init();
    // Set before the wait, not after it: a second call while the routine still waits must not
    // start another one and give two rewards.
    if (std::exchange(IsShowed.Value(), true)) return;
    SetAllActive({inputBlocker}, true);
    StartRoutine(OpenWhenReady(), "", WhenHidden::GoOn);  // the panel's own slide may have hidden it
}

// GiveVehicle uses the roster without testing it for null, so it may run only after this has
// returned true.
static bool IsGameReady() {
    const auto* game = GameManager::Instance();
    const auto* roster = NewCarCounterManager::Instance();
    return game && game->IsInited && roster && roster->IsInitialized;
}

Routine MysteryBoxPanel::OpenWhenReady() {
    while (!IsGameReady()) co_await NextFrame();
    // Must come before the show event, on which the box raises its count and so its size.
    ShowChunks();
    coinsRewardValue = 0;
    const bool isVehicle = GiveVehicle();
    if (!isVehicle) DrawCoins();
    SetAllActive(rewardsContent, isVehicle);
    SetAllActive(coinsContent, !isVehicle);
    ShowAll(popupRectAnims);
    ShowAll(popupImageAnims);
    OnShowEvent.Raise(coinsRewardValue > 0);
}

void MysteryBoxPanel::ShowChunks() const {
    auto* box = MysteryBox::Instance();
    const int count = box ? box->chunksPerVideoCount() : 0;
    // An opened box counts as full, so the same number stands on both sides, such as 4/4.
    if (chunkIndexText) chunkIndexText->SetText(std::to_string(count) + "/" + std::to_string(count));
    for (int i = 0; i < int(chunksObjects.size()); ++i) SetAllActive({chunksObjects[i]}, i < count);
}

/// The one whose timer runs is left to its timer when another waits behind it.
bool MysteryBoxPanel::GiveVehicle() const {
    auto& roster = *NewCarCounterManager::Instance();
    const bool isNextWaiting = roster.NextCarIsWaitingForUnlock();
    // Once the stored count is not 0, boxes pay coins only. A box opened while no car waits leaves
    // the count at 0, so a later one can still give the vehicle.
    if (UnlockedSkinsCount() != 0 || !(isNextWaiting || roster.AnyCarIsWaitingForUnlock())) return false;
    SetUnlockedSkinsCount(1);
    // The picture is fetched before the unlock, while the car still counts as waiting.
    if (rewardImage)
        rewardImage->sprite = isNextWaiting ? roster.NextWaitingCarSprite() : roster.CurrentWaitingCarSprite();
    if (isNextWaiting)
        roster.UnlockNextFirstWaitingCar(true);
    else
        roster.UnlockFirstWaitingCar(true);
    return true;
}

void MysteryBoxPanel::DrawCoins() {
    // An upgrade price of 1000 gives between 3000 and 4500 coins.
    coinsRewardValue = RoundToInt(Random::Shared().Range(3.0f, 4.5f) * float(CoinReward::UpgradePrice()));
    CoinsManager::Promise(coinsRewardValue);
    if (rewardCoinsText) rewardCoinsText->SetText(ToText(coinsRewardValue, "N0"));
}

void MysteryBoxPanel::ClaimRewardAndClose() {
    SetAllActive({inputBlocker}, false);
    // Taken out and set to 0 in one step, so a second call finds nothing to add. The events below
    // need the local copy.
    const int coins = std::exchange(coinsRewardValue, 0);
    if (auto* wallet = coins > 0 ? CoinsManager::Instance() : nullptr) {
        CoinsManager::Promise(0);
        wallet->AddCoins(coins, true, true);
    }
    HideAll(popupRectAnims);
    HideAll(popupImageAnims);
    // Cleared before the event, so that a listener can open the panel again.
    IsShowed = false;
    OnCloseEvent.Raise(coins > 0);
}

DESCRIBE(MysteryBoxPanel, Component) {
    FIELDS(inputBlocker, popupRectAnims, popupImageAnims, rewardsContent, coinsContent, rewardImage, rewardCoinsText,
           chunksObjects, chunkIndexText);
    OPERATIONS(ShowPanel, ClaimRewardAndClose);
}
