/*
 * Keeps the levels of the upgrade tracks, prices them and carries out purchases. The first call of
 * Instance loads the levels, finds the buttons and writes the labels. A click that can be paid for
 * leads to UpdateAfterUpgrade, which raises the level, takes the coins, raises the track's event
 * and saves; where capacity means wagons, the click only opens a board, and AddRailcarApproved
 * finishes the purchase. Watched videos raise a level by a shorter path, without coins or events.
 */
#include "game/delivery/garage/TrainUpgradesManager.h"

#include <algorithm>
#include <limits>

#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/utils/Vibration.h"
#include "game/delivery/DeliveryEditions.h"
#include "game/delivery/TrainGameTutorial.h"
#include "game/delivery/garage/AddRailcarManager.h"
#include "game/delivery/garage/TrainManager.h"
#include "game/delivery/vehicle/PlayersVehicle.h"
#include "game/delivery/wallet/EncryptionUtility.h"
#include "game/delivery/wallet/TrainCoinsManager.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/LocalizeString.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

// Set-up

TrainUpgradesManager* TrainUpgradesManager::Instance() {
    // The base class only looks the manager up. Set-up happens here, so code that asks before
    // OnStart still finds the levels loaded.
    auto* found = SceneSingleton::Instance();
    if (found && !found->initialised) found->Init();
    return found;
}

void TrainUpgradesManager::Init() {
    initialised = true;  // what follows asks for the manager again
    // Has to precede the labels, which read one level for each text.
    LoadUpgrades();
    FindButtons();
    UpdateUpgradeLabels();
    if (!newBusNotificationCarsImagesParent) return;
    for (SceneObject* picture : newBusNotificationCarsImagesParent->Children())
        newBusNotificationCarsImages.push_back(picture);
}

void TrainUpgradesManager::FindButtons() {
    for (const UiText* text : upgradesTextLevel) {
        const Button* button = text ? text->Above<Button>() : nullptr;
        // A null is stored as well, so that the index in this list remains the track number.
        upgradeButtonsTrans.push_back(button ? button->Host() : text ? text->Host()->Parent() : nullptr);
    }
}

void TrainUpgradesManager::OnStart() {
    // Called for its side effect: it runs Init if nobody has asked for the manager yet.
    Instance();
    TQPluginsBinding::VideoRewardedEvent.Subscribe(this, &TrainUpgradesManager::AddWatchedUpgrade);
    if (ServedOncePerStop()) StartRoutine(ShowBarOfFirstVehicle());
    StartRoutine(RefreshAfterFirstFrame());
    StartRoutine(DrawAttention());
}

Routine TrainUpgradesManager::RefreshAfterFirstFrame() {
    co_await EndOfFrame();
    UpdateUpgradeInactiveImages();
}

static std::string LevelKey(size_t track) {
    // The track number is part of the key, so reordering the tracks would mix up the levels
    // already saved.
    return EncryptionUtility::EncryptString("Upgrade" + std::to_string(track));
}

void TrainUpgradesManager::LoadUpgrades() {
    upgrades.clear();
    // The number of level texts decides how many tracks exist; a list that is too short makes
    // purchases on the remaining tracks do nothing.
    for (size_t i = 0; i < upgradesTextLevel.size(); ++i) upgrades.push_back(SettingsStore::GetInt(LevelKey(i)));
}

void TrainUpgradesManager::SaveUpgrades() {
    for (size_t i = 0; i < upgrades.size(); ++i) SettingsStore::SetInt(LevelKey(i), upgrades[i]);
}

// Prices and pay

int TrainUpgradesManager::GetUpgradePrice(int i) const {
    // A negative index becomes a huge size_t, so the one comparison below rejects it too.
    const size_t track = size_t(i);
    if (track >= upgradesBaseCost.size() || track >= upgradesGrowthRate.size()) return 0;
    return CalculateUpgradeCost(Level(i), upgradesBaseCost[track], upgradesGrowthRate[track]);
}

// Base cost times growth to the power of the level, then cut to round figures and limited. Base
// 200, growth 1.2 and level 5 give 497.7, rounded to 498 and cut to 490.
int TrainUpgradesManager::CalculateUpgradeCost(int level, int baseCost, float growthRate) {
    constexpr double Lowest = std::numeric_limits<int>::min(), Highest = std::numeric_limits<int>::max();
    const float growth = std::pow(growthRate, float(level));
    // Limited while still a double, because steep growth soon leaves the range of int.
    const double cost = std::clamp(double(baseCost) * double(growth), Lowest, Highest);
    // The plain lookup doesn't start Init. Without a manager in the scene the ceiling is the
    // field's default.
    const auto* manager = SceneSingleton::Instance();
    const int ceiling = manager ? manager->maxPriceForUpgrade : 100000;
    return Clamp(RoundToSignificantHalfZeros(RoundToInt(cost)), 0, ceiling);
}

// Cuts down rather than to the nearest: half of the digits, rounded down, become zeros. 1234 gives
// 1200, 98765 gives 98700, and 7 stays 7.
int TrainUpgradesManager::RoundToSignificantHalfZeros(int value) {
    // The logarithm below needs a positive number.
    if (value <= 0) return value;
    const int digits = FloorToInt(std::log10(float(value)) + 1);
    int unit = 1;
    for (int i = 0; i < digits / 2; ++i) unit *= 10;
    return value / unit * unit;
}

int TrainUpgradesManager::GetCurrentAverageUpgradePrice() const {
    // Summed in 64 bits, since three prices near the limit of int would overflow; the fraction is
    // dropped.
    return int((int64_t(GetUpgradePrice(Engine)) + GetUpgradePrice(Capacity) + GetUpgradePrice(Income)) / 3);
}

int TrainUpgradesManager::GetCoinsForRailcarLoad() const {
    // Level 0 pays 180, level 10 pays 315.
    return RoundToInt(180 + float(Level(Income)) * 13.500001f);
}

int TrainUpgradesManager::GetCoinsForRailcarUnload() const {
    const float level = float(Level(Income));
    // At level 10 this is 375 for a vehicle served once per stop and 450 for the others.
    return RoundToInt(ServedOncePerStop() ? 150 + level * 22.5f : 180 + level * 27.000002f);
}

// Buying

bool TrainUpgradesManager::CanPay(int upgradeIndex) const {
    const auto* wallet = TrainCoinsManager::Instance();
    return upgradeIndex == upgradeForFreeIndex || (wallet && wallet->CanAfford(GetUpgradePrice(upgradeIndex)));
}

void TrainUpgradesManager::UpgradeButtonClicked(int upgradeIndex) {
    // Read before the level rises, as the price depends on it.
    const int price = GetUpgradePrice(upgradeIndex);
    // What the lesson gave for a wagon may be spent by now, on another button while the lesson slid in.
    const auto* tutorial = TrainGameTutorial::Instance();
    // Must come before CanPay, which judges the wallet as it stands at that moment.
    if (tutorial && upgradeIndex == Capacity && tutorial->AsksForWagon()) TrainGameTutorial::PayForWagon();
    if (!CanPay(upgradeIndex)) {
        PlaySfx(SfxClipType::buttonInactive);
        if (auto* store = CoinsStorePanel::Instance()) store->ShowStore(CoinsStoreTypeEnum::Coins);
        return;
    }
    switch (upgradeIndex) {
        case Engine:
            PlaySfx(SfxClipType::gear3);
            // The level has to rise first, because SetMainTrainEngineUpgrade passes on the current
            // one.
            UpdateAfterUpgrade(Engine, price);
            return SetMainTrainEngineUpgrade();
        case Capacity:
            PlaySfx(ProjectTypeHelper::Is(CabinServiceEditions) ? SfxClipType::gear5 : SfxClipType::buttonDown);
            if (ServedOncePerStop()) return BuyCapacityStep(price);
            if (auto* board = AddRailcarManager::Instance()) board->ShowBoard();  // pays when a wagon is picked
            return;
        case Income:
            PlaySfx(SfxClipType::gear4);
            return UpdateAfterUpgrade(Income, price);
    }
}

void TrainUpgradesManager::BuyCapacityStep(int price) {
    RailcarController* unit = PlayersFirstUnit();
    if (!unit) return;
    bool isNewVehicle = false;
    // A step within the present vehicle is tried first; only when it has none left does the garage
    // bring the next vehicle.
    if (!unit->UpgradeBus()) {
        auto* garage = TrainManager::Instance();
        isNewVehicle = garage && garage->LoadNextBus();
        if (!isNewVehicle) {  // nothing is left to buy; the seats that were paid for stay
            unit->SetCurrentUpgrade(unit->GetMaxBusUpgrade() - 1);
            // Returns ahead of UpdateAfterUpgrade, so neither coins nor level change.
            return UpdateUpgradeInactiveImages();
        }
    }
    UpdateAfterUpgrade(Capacity, price);
    UpdateBusUpgradeChunks(isNewVehicle);
}

void TrainUpgradesManager::AddRailcarApproved() {
    // The price is worked out at approval, from the level before this wagon.
    UpdateAfterUpgrade(Capacity, GetUpgradePrice(Capacity));
}

void TrainUpgradesManager::UpdateAfterUpgrade(int upgradeIndex, int upgradeCost) {
    // An unknown track costs nothing and changes nothing.
    if (size_t(upgradeIndex) >= upgrades.size()) return;
    // Raised before the event, so that listeners read the new level.
    ++upgrades[size_t(upgradeIndex)];
    if (upgradeIndex == upgradeForFreeIndex) {
        // The gift is good for one purchase, and the wallet is left alone.
        upgradeForFreeIndex = -1;
        UpdateUpgradeInactiveImages();
    } else if (auto* wallet = TrainCoinsManager::Instance()) {
        wallet->DecCoins(upgradeCost);
    }
    RaiseChanged(upgradeIndex);
    // Also replaces the text that SetUpgradeForFree wrote on the price.
    UpdateUpgradeLabels();
    SaveUpgrades();
    SettingsStore::Save();
    Vibration::PlayMediumVibe();
    if (auto* achievements = MobileGameServicesManager::Instance()) achievements->RegisterUpgradePurchased(1);
}

void TrainUpgradesManager::RaiseChanged(int track) {
    auto* tutorial = TrainGameTutorial::Instance();
    if (tutorial && track == Capacity) tutorial->CloseSecondHopperTutorial();
    if (tutorial && track == Engine) tutorial->CloseSpeedTutorial();
    (track == Engine ? onUpgrade0Changed : track == Capacity ? onUpgrade1Changed : onUpgrade2Changed).Raise();
}

/// A video for one of the vehicle's upgrades raises the delivery's own one too.
void TrainUpgradesManager::AddWatchedUpgrade(TQPluginsBinding::BonusType bonus, bool) {
    using enum TQPluginsBinding::BonusType;
    // The bonuses from upgrade_engine to upgrade_bonus must be in the order of Track, since the
    // distance from the first is taken as the track number.
    if (bonus >= upgrade_engine && bonus <= upgrade_bonus) AddVideoUpgrade(int(bonus) - int(upgrade_engine));
}

void TrainUpgradesManager::AddVideoUpgrade(int upgradeIndex) {
    if (size_t(upgradeIndex) >= upgrades.size()) return;
    // The wallet, the upgrade events and a pending free upgrade are left untouched.
    ++upgrades[size_t(upgradeIndex)];
    UpdateUpgradeInactiveImages();
    UpdateUpgradeLabels();
    SaveUpgrades();
}

void TrainUpgradesManager::SetMainTrainEngineUpgrade() {
    if (auto* train = PlayersVehicle()) train->SetEngineUpgrade(Level(Engine));
}

// The buttons

void TrainUpgradesManager::SetUpgradeForFree(int i) {
    // Stays set until UpdateAfterUpgrade handles this track. With -1 both range tests below fail
    // and nothing is drawn.
    upgradeForFreeIndex = i;
    const size_t track = size_t(i);
    if (track < upgradesTextPrice.size() && upgradesTextPrice[track])
        upgradesTextPrice[track]->SetText(LocalizeString::GetLocalize("free", "FREE"));
    if (track < upgradesInactiveImage.size() && upgradesInactiveImage[track])
        upgradesInactiveImage[track]->SetEnabled(false);
}

void TrainUpgradesManager::UpdateUpgradeLabels() {
    const auto* wallet = TrainCoinsManager::Instance();
    const std::string sign = wallet ? wallet->displayPrefix : "$";
    for (size_t i = 0; i < upgradesTextLevel.size(); ++i)
        if (upgradesTextLevel[i]) upgradesTextLevel[i]->SetText(std::to_string(upgrades[i]));
    for (size_t i = 0; i < upgradesTextPrice.size(); ++i) {
        // Only capacity can run out; the other tracks go on showing a price.
        const bool isUsedUp = i == Capacity && IsCapacityUsedUp();
        if (upgradesTextPrice[i])
            upgradesTextPrice[i]->SetText(isUsedUp ? LocalizeString::GetLocalize("max", "MAX")
                                                   : sign + std::to_string(GetUpgradePrice(int(i))));
    }
}

bool TrainUpgradesManager::IsCapacityUsedUp() const {
    RailcarController* unit = PlayersFirstUnit();
    // A special vehicle ends with its own steps, while an ordinary one must also be the last in
    // line.
    return unit && unit->IsBusUpgradeMaxed() &&
           (TrainGameManager::IsSpecialBus(unit->railcarType) || IsLastBoatUnlocked());
}

void TrainUpgradesManager::UpdateUpgradeInactiveImages() {
    const auto* wallet = TrainCoinsManager::Instance();
    for (int i = 0; i < int(upgradesInactiveImage.size()); ++i) {
        UiImage* overlay = upgradesInactiveImage[size_t(i)];
        if (!overlay) continue;
        // Without a wallet only the free track counts as payable.
        const bool canPay = i == upgradeForFreeIndex || (wallet && wallet->CanAfford(GetUpgradePrice(i)));
        if (i != Capacity) {
            overlay->SetEnabled(!canPay);
            continue;
        }
        const bool isUsedUp = IsCapacityUsedUp();
        overlay->SetEnabled(isUsedUp || !canPay);
        // Disabled only when nothing is left to buy. A button that is merely too expensive still
        // takes clicks, since UpgradeButtonClicked answers them by opening the store.
        if (auto* button = overlay->Above<Button>()) button->SetEnabled(!isUsedUp);
    }
}

DESCRIBE(TrainUpgradesManager, Component) {
    // The levels are not listed here, as they come from the settings store.
    FIELDS(upgradesTextLevel, upgradesTextPrice, upgradesBaseCost, maxPriceForUpgrade, upgradesGrowthRate,
           upgradesInactiveImage, upgradeEffectDelay, barFill, barFillBg, chunksText, chunksImage0, chunksImage1,
           newBusUnlockedPopup, setTimescaleTo0WhenShowingNewBusPopup, newBusNotificationCarsImagesParent,
           onUpgrade0Changed, onUpgrade1Changed, onUpgrade2Changed, thresholdsForSwitchToDefault,
           defaultBusTypesUsedInGame, affordabilityCheckInterval, attentionAnimationInterval,
           attentionAnimationDuration, attentionScaleMultiplier, attentionMoveY);
    OPERATIONS(UpgradeButtonClicked, DisableForceTimescale0);
}
