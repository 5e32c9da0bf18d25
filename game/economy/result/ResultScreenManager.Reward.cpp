/*
 * Works out what a run pays, opens the next level and hands the earnings to the wallet.
 * ComputeReward() turns the run's totalReward into reward, bonus and car bonus; it reads the flag
 * that FindCarBonus() sets, so that call comes first. The sums stay in members which the counting
 * animation and the texts read later. Payment comes last, through AddResultCoins() or
 * AddCoinsForVideo(), each behind its own flag.
 */
#include "game/economy/result/ResultScreenManager.h"
#include "engine/math/Random.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/result/MissionEditions.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/economy/wallet/DoubleEarningsManager.h"
#include "game/economy/wallet/PayResult.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car_2d/Car2DParameters.h"

using namespace engine;
using Utils::RemoteValue;

static int LevelNumber() {
    const auto* levels = LevelSelectController::Instance();
    return levels ? levels->TotalLevelID() : 1;
}

void ResultScreenManager::WinGems() {
    const bool isRich = ProjectTypeHelper::Is({Edition42});
    if (GameManager::skipWasUsed)
        AddTotalGemsReward(isRich ? 0 : 1);
    else
        AddTotalGemsReward(isRich ? Random::Shared().Inclusive(5, 15) : Random::Shared().Inclusive(1, 3));
}

void ResultScreenManager::FindCarBonus() {
    if (auto* roster = NewCarCounterManager::Instance()) itsCarWithMoreCoinsBonus = roster->CanAddMoreCoins();
    if (auto* characters = Game::Character::CharacterManager::Instance(); characters && !itsCarWithMoreCoinsBonus)
        itsCarWithMoreCoinsBonus = characters->CanAddMoreCoins();
    SetAllActive(sums.carMoreCoinsObjects, itsCarWithMoreCoinsBonus);
}

// Rewrites totalReward in place, so a second call for the same run would scale it again in the
// mission editions or under a boost.
void ResultScreenManager::ComputeReward() {
    const float remoteFactor = RemoteValue::GetParameter("_GAME_END_COIN_MULTIPLIER", 1.0f);
    auto* levels = LevelSelectController::Instance();
    const float levelFactor = levels ? levels->CurrentLevelSettings().CoinBonusMultiplierPerLevel() : 1;
    const bool is2D = ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D);
    const float vehicleFactor = GameManager::UpgradesCoinsMultiplier(is2D);
    Random& random = Random::Shared();
    if (ProjectTypeHelper::Is({Edition25}) && finishedLevel) {
        ShareOutUpgradePrice(remoteFactor);
    } else if (ProjectTypeHelper::Is(MissionEditions)) {
        // The bonus builds on the reward just scaled, so remoteFactor is not applied to it again.
        // A reward of 100 on level 3 with vehicleFactor 1.5 and the other factors at 1 gives 300
        // and a bonus of 450.
        totalReward = TruncateToInt(float(totalReward) * float(LevelNumber()) * remoteFactor);
        totalBonus = RoundToInt(levelFactor * (vehicleFactor * float(totalReward)));
    } else {
        totalBonus = RoundToInt(levelFactor * ((vehicleFactor * float(totalReward)) * remoteFactor));
        if (ProjectTypeHelper::Is({Edition32}) && GameManager::Instance()->AttemptsCounter() <= 1) {
            // The bonus is drawn first because the reward is what remains of a second draw: 600
            // and 1600 leave 1000.
            totalBonus = random.Range(550, 650);
            totalReward = random.Range(1550, 1650) - totalBonus;
        }
    }
    auto* boost = DoubleEarningsManager::Instance();
    if (boost && boost->DoubleEarningsIsOn()) {
        const int times = boost->multiplierValue == DoubleEarningsManager::MultiplierValue::triple ? 3 : 2;
        totalReward *= times;
        totalBonus *= times;
    }
    // Taken after the boost but before the top-up, so the fifth covers the boosted bonus without
    // the top-up: 450 gives 90.
    totalBonusByCar = itsCarWithMoreCoinsBonus ? RoundToInt(float(totalBonus) * 0.2f) : 0;
    AddUpgradeTopUp();
}

/// The run pays about one upgrade, whatever its points were.
void ResultScreenManager::ShareOutUpgradePrice(float factor) {
    const auto* upgrades = CarParameterManager::Instance();
    const int price = upgrades ? upgrades->GetAverageUpgradePrice() : 0;
    const float sum = Random::Shared().Range(1.0f, 1.05f) * float(TruncateToInt(factor * float(price)));
    const float bonusShare = Random::Shared().Range(0.5f, 0.75f);
    // Both parts come from one share, so together they make up the sum apart from truncation: 1040
    // with a share of 0.625 gives 390 and 650.
    totalReward = TruncateToInt((1 - bonusShare) * sum);
    totalBonus = TruncateToInt(bonusShare * sum);
}

/// On the first levels each run makes the cheapest upgrade affordable.
void ResultScreenManager::AddUpgradeTopUp() {
    if (GameManager::skipWasUsed || !RemoteValue::GetParameter("_GAME_UPGRADE_AFTER_EVERY_JUMP", true) ||
        LevelNumber() > RemoteValue::GetParameter("_GAME_UPGRADE_AFTER_EVERY_JUMP_TO_LEVEL", 5))
        return;
    // One coin above the price is the target, in 64 bits so that adding it cannot overflow. With
    // price 500, 200 in the wallet and a BaseTotal() of 100, 201 are missing and the bonus grows
    // by 251 to 301.
    int64_t needed = 0;
    if (const auto* upgrades = CarParameterManager::Instance())
        needed = std::max(upgrades->GetCurrentMinUpgradePrice(), 0) + int64_t(1);
    else if (const auto* upgrades2D = Car2DParameters::Instance())
        needed = std::max(upgrades2D->GetCurrentMinUpgradePrice(), 0) + int64_t(1);
    auto* wallet = CoinsManager::Instance();
    const int64_t missing = needed - (wallet ? wallet->CoinsValue() : 0) - BaseTotal();
    if (missing > 0) totalBonus += int(missing) + Random::Shared().Inclusive(50, 100);
}

void ResultScreenManager::UnlockNextLevel() {
    auto* levels = LevelSelectController::Instance();
    if (!levels) return;
    const int level = levels->CurrentSelectedLevelIndex();
    // Read before anything is unlocked, since the calls below can change the answer.
    // allLevelsAndVariantsWasUnlocked is taken early for the same reason and later decides whether
    // the next picture fills.
    const bool wasLocked = !levels->IsNextLevelUnlocked(level);
    firstTimeLevelUnlocked = wasLocked;
    allLevelsAndVariantsWasUnlocked = levels->IsAllUnlocked(true);
    if (firstTimeLevelUnlocked) {
        EventManager::LogGameplayEvent(EventManager::EventType::UNLOCKED_NEW_LEVEL);
        if (auto* achievements = MobileGameServicesManager::Instance()) achievements->RegisterLevelCompleted(1);
    }
    if (nextLevel.useNextLevelProgressAnim ? levels->UnlockNextLevelVariant() : levels->UnlockNextLevel())
        firstTimeLevelUnlocked = true;
    if (!nextLevel.useNextLevelProgressAnim) levels->PromiseNextLevel();
    // Asks again after unlocking, so the objects appear only if the next level went from locked to
    // open during this call.
    SetAllActive(outcome.newLevelObjects, wasLocked && levels->IsNextLevelUnlocked(level));
    NewCarCounterManager::SetDoForceDefaultCarOnNewLevel(firstTimeLevelUnlocked);
    SetNextLevelButtonContents();
}

int ResultScreenManager::DrawVideoMultiplier() const {
    const int low = RemoteValue::GetParameter("_GAME_END_MULTIPLIER_MIN", DEFAULT_MULTIPLIER_MIN);
    const int high = std::max(low, RemoteValue::GetParameter("_GAME_END_MULTIPLIER_MAX", DEFAULT_MULTIPLIER_MAX));
    const int shortRun = RemoteValue::GetParameter("_GAME_END_MULTIPLIER_FAKE_DISTANCE", 300);
    const float highChance = RemoteValue::GetParameter("_GAME_END_MULTIPLIER_MAX_PROBABILITY", 0.7f);
    Random& random = Random::Shared();
    const auto* points = PointsManager::Instance();
    const int distance = points ? points->GetCurrentTotalDistance() : 0;
    if (!ProjectTypeHelper::Is(ProjectTypeHelper::CarGroup2D) && distance < shortRun)
        return random.Inclusive(low, high);
    // This range leaves out its upper end, unlike Inclusive() above: with 2, 5 and a chance of 0.7
    // the result is 5 in about seven of ten runs, otherwise 2 to 4.
    return random.Value() < highChance ? high : random.Range(low, high);
}

void ResultScreenManager::AddResultCoins(EventManager::EventType eventType, bool withCoinsAnim) {
    // The flag is cleared before paying, so a repeated call adds nothing until it is set again.
    if (!std::exchange(needToAddResultCoins, false)) return;
    Pay(BaseTotal(), 1, eventType, withCoinsAnim);
}

void ResultScreenManager::AddCoinsForVideo(EventManager::EventType eventType, bool withCoinsAnim) {
    if (!std::exchange(needToAddResultCoinsForVideo, false)) return;
    // The sum already contains the multiplier, so WriteVideoReward() must run after the last
    // change to the multiplier or the rewards and before this.
    Pay(totalVideoReward, currentVideoMultiplier, eventType, withCoinsAnim);
}

void ResultScreenManager::Pay(int coins, int multiplier, EventManager::EventType eventType, bool withCoinsAnim) {
    if (auto* achievements = MobileGameServicesManager::Instance()) achievements->RegisterCoinsEarned(coins);
    auto* wallet = CoinsManager::Instance();
    if (wallet && sums.rewardGemsAnim) wallet->AddGems(totalGemsReward, true, withCoinsAnim);
    PayResult(coins, multiplier, eventType, withCoinsAnim);
}
