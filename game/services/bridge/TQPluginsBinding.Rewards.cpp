/*
 * Takes a bonus and calls the screens or managers of the running scene that pay it out, or that
 * must hear that nothing is paid. Reward and Refuse are the ways in; they log what a screen throws
 * and let it go no further. Behind them two switches choose the receiver by bonus and, where
 * editions differ, by edition, and Tell makes the call on the scene's instance. Nothing is stored
 * here between calls, so an outcome that finds no receiver is not delivered later.
 */
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/characters/doctor/MiniGameManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/OfflineEarningsManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsResultScreenController.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/delivery/CabinServiceManager.h"
#include "game/delivery/TrainResultPage.h"
#include "game/delivery/TrainUpgradesManager.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/offers/MoreGamesController.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/scoring/BonusLevelPopup.h"
#include "game/economy/scoring/BonusLevelResultPage.h"
#include "game/economy/scoring/ReviveController.h"
#include "game/economy/store/CoinsStorePanel.h"
#include "game/economy/wallet/CarParameterManager.h"
#include "game/economy/wallet/DoubleEarningsManager.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/ChunkPicker.h"
#include "game/racing/match/MatchRaceResultScreen.h"
#include "game/vehicles/car_2d/Car2DParameters.h"
#include "game/vehicles/drawn_ramp/LineCreator.h"

// Which screen hears the outcome of which video.

static constexpr EditionSet Cars2D{Edition05, Edition08};
static constexpr EditionSet CabinServices{Edition44, Edition46};
static constexpr EditionSet MatchRace{Edition10};

static bool Plays(EditionSet editions) {
    return ProjectTypeHelper::Is(editions);
}
static bool IsDelivery() {
    return Plays(ProjectTypeHelper::DeliveryGroup);
}

/// Calls the scene's T. False when it has none: a reward without a screen is lost, the game goes on.
template <class T, class Result, class... Args>
static bool Tell(Result (T::*operation)(Args...), std::type_identity_t<Args>... args) {
    // The result says whether an instance was found, not what the operation returned, which is
    // dropped; the chains with || below rely on that. The arguments are kept out of type
    // deduction, so the method pointer alone fixes their types and a plain value converts to them.
    T* target = T::Instance();
    if (target) (target->*operation)(args...);
    return target;
}

static void LengthenDoubleEarnings(bool itsFromTicket) {
    constexpr int seconds = 30;
    // A ticket earns no extra time. Three upgrades paid by videos pass 30 to AddTime three times,
    // 90 seconds in all; paid by tickets they pass nothing.
    if (!itsFromTicket) Tell(&DoubleEarningsManager::AddTime, seconds);
}

static void RewardResultPage() {
    // The first match wins and just one of the three pages is tried. If the scene lacks it, the
    // next one is not tried in its place, unlike in the chains with || below.
    if (IsDelivery())
        Tell(&TrainResultPage::RVSuccess);
    else if (Plays(MatchRace))
        Tell(&MatchRaceResultScreen::CoinsAddVideoReward);
    else
        Tell(&ResultScreenManager::AddVideoReward);
}

static void RewardUpgrade(int index, void (Car2DParameters::*in2D)(), void (CarParameterManager::*in3D)()) {
    // No else follows: a delivery edition tells the train's upgrades first and then goes on to the
    // car's method as well, which is skipped in a scene without that object. The index counts for
    // the train alone.
    if (IsDelivery()) Tell(&TrainUpgradesManager::AddVideoUpgrade, index);
    if (Plays(Cars2D))
        Tell(in2D);
    else
        Tell(in3D);
}

static void Dispatch(TQPluginsBinding::BonusType bonus, bool itsFromTicket) {
    using enum TQPluginsBinding::BonusType;
    // There is no default because the cases name every member of BonusType, so a compiler that
    // warns of unhandled enum values points here when one is added. The void(...) around the calls
    // drops the bool that Tell returns.
    switch (bonus) {
        case result_page:
            RewardResultPage();
            // Reached only once the page's method has returned. If that throws, Reward catches it
            // and no time is added.
            return LengthenDoubleEarnings(itsFromTicket);
        // For the train, 0, 1 and 2 pick engine, boost and bonus, so each index must keep step
        // with the two method pointers beside it.
        case upgrade_engine:
            RewardUpgrade(0, &Car2DParameters::AddVideoEngineReward, &CarParameterManager::AddVideoEngineReward);
            return LengthenDoubleEarnings(itsFromTicket);
        case upgrade_boost:
            RewardUpgrade(1, &Car2DParameters::AddVideoBoostReward, &CarParameterManager::AddVideoBoostReward);
            return LengthenDoubleEarnings(itsFromTicket);
        case upgrade_bonus:
            RewardUpgrade(2, &Car2DParameters::AddVideoBonusReward, &CarParameterManager::AddVideoBonusReward);
            return LengthenDoubleEarnings(itsFromTicket);
        case offline_earnings:
            return void(Tell(&OfflineEarningsManager::AddVideoReward));
        case try_car:
            return void(Tell(&NewCarCounterManager::TryCarByVideoSuccess));
        // The || stops at the first instance found: the bonus level's page is told only when the
        // scene has no LiveOpsResultScreenController.
        case live_ops_result:
            return void(Tell(&LiveOpsResultScreenController::AddVideoReward) ||
                        Tell(&BonusLevelResultPage::AddVideoReward));
        // Three receivers in order of rank. With a MiniGameManager in the scene neither the timer
        // nor the popup hears of the video.
        case live_ops_unlocked:
            return void(Tell(&MiniGameManager::OpenMinigame) || Tell(&LiveOpsTimer::UnlockLiveOpsForVideo) ||
                        Tell(&BonusLevelPopup::OpenLiveOps));
        case try_level:
            return void(Tell(&LevelSelectController::TryLevelByVideoSuccess));
        case unlock_level:
            return void(Plays(MatchRace) ? Tell(&MatchRaceResultScreen::AddVideoReward)
                                         : Tell(&LevelSelectController::UnlockLevelByVideoSuccess));
        case unlock_car:
            return void(Plays(MatchRace) ? Tell(&CarTypeController::UnlockCarByVideoSuccess)
                                         : Tell(&NewCarCounterManager::UnlockCarByVideoSuccess));
        case chunk_picker:
            return void(Plays(CabinServices) ? Tell(&CabinServiceManager::RVSuccess) : Tell(&ChunkPicker::VideoSucces));
        case tablet_chunk:
            return void(Tell(&LineCreator::TabletChunkVideoSucces));
        case fortune_Wheel:
            return void(Tell(&FortuneWheelPopup::VideoSucces));
        case coins_store:
            return void(Tell(&CoinsStorePanel::RewardVideoCoinsSucces));
        // Here the time is added first, so an exception from the board leaves it in place.
        case specialHit:
            LengthenDoubleEarnings(itsFromTicket);
            return void(Tell(&PreGameplayBoard::UnlockedButtonCompleted));
        case more_income:
            return void(Tell(&DoubleEarningsManager::EnableDoubleEarnings));
        case more_games:
            return void(Tell(&MoreGamesController::RewardVideoCoinsSucces));
        case gems_store:
            return void(Tell(&CoinsStorePanel::RewardVideoGemsSucces));
        case game_revive:
            return void(Tell(&ReviveController::DoReviveSuccess));
        case mystery_box:  // every watched video counts towards the box
        case none:
            return;
    }
}

static void DispatchRefusal(TQPluginsBinding::BonusType bonus) {
    using enum TQPluginsBinding::BonusType;
    switch (bonus) {
        case result_page:
            return void(IsDelivery()       ? Tell(&TrainResultPage::RVCancelOrFail)
                        : Plays(MatchRace) ? Tell(&MatchRaceResultScreen::CoinsVideoAdCancelOrFail)
                                           : Tell(&ResultScreenManager::VideoAdCancelOrFail));
        case offline_earnings:
            return void(Tell(&OfflineEarningsManager::VideoAdCancelOrFail));
        case try_car:
            return void(Tell(&NewCarCounterManager::CancelTryCarByVideo));
        // Same order as in Dispatch, so the refusal goes to the screen that the reward would have
        // reached in this scene. Keep the two chains alike.
        case live_ops_result:
            return void(Tell(&LiveOpsResultScreenController::VideoAdCancelOrFail) ||
                        Tell(&BonusLevelResultPage::VideoAdCancelOrFail));
        case try_level:
            return void(Tell(&LevelSelectController::CancelTryLevelByVideo));
        case unlock_level:
            return void(Plays(MatchRace) ? Tell(&MatchRaceResultScreen::VideoAdCancelOrFail)
                                         : Tell(&LevelSelectController::CancelUnlockLevelByVideo));
        case unlock_car:
            return void(Plays(MatchRace) ? Tell(&CarTypeController::CancelUnlockCarByVideo)
                                         : Tell(&NewCarCounterManager::CancelUnlockCarByVideo));
        // In the CabinServices editions Plays is true and || skips the call, so no screen is told;
        // elsewhere ChunkPicker hears of it.
        case chunk_picker:
            return void(Plays(CabinServices) || Tell(&ChunkPicker::VideoFail));
        case fortune_Wheel:
            return void(Tell(&FortuneWheelPopup::VideoFail));
        case coins_store:
            return void(Tell(&CoinsStorePanel::RewardVideoCoinsFail));
        case specialHit:
            return void(Tell(&PreGameplayBoard::UnlockedButtonFailedOrCanceled));
        case more_games:
            return void(Tell(&MoreGamesController::RewardVideoCoinsFail));
        case gems_store:
            return void(Tell(&CoinsStorePanel::RewardVideoGemsFail));
        case game_revive:
            return void(Tell(&ReviveController::DoReviveFail));
        // The three upgrades, live_ops_unlocked, mystery_box, tablet_chunk, more_income and none
        // land here, and no screen is told that their video ended unpaid. A new bonus lands here
        // too, without a compiler warning, so one whose screen waits for an answer needs a case of
        // its own.
        default:
            return;
    }
}

// A screen that fails must not keep the game silent and its buttons dead.

void TQPluginsBinding::Reward(BonusType bonus, bool itsFromTicket) try { Dispatch(bonus, itsFromTicket); } catch (...) {
    // The exception ends here and the caller goes on as if the call had returned. What the screen
    // changed before it threw stays changed; the name in the log tells which branch it was.
    engine::Log::Failure("reward for " + engine::NameOf(bonus));
}

void TQPluginsBinding::Refuse(BonusType bonus) try { DispatchRefusal(bonus); } catch (...) {
    engine::Log::Failure("end without a reward for " + engine::NameOf(bonus));
}
