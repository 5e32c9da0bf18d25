/*
 * Carries a run from start to end and keeps the counts of both. StartGameplay asks
 * CanStartGameplay, raises the shared inGameplay flag, counts the start and tells the listeners.
 * EndGameplay needs that flag, counts the end, saves the coins, lowers the flag and tells the
 * listeners again. The counts live in stored values, and revives and skipped runs are treated
 * apart from ordinary ones.
 */
#include "game/core/flow/GameManager.h"
#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "engine/storage/SettingsStore.h"
#include "engine/text/Format.h"
#include "engine/text/Parse.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/FinishTarget.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/services/achievements/MobileGameServicesManager.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/EventManager.h"
#include "game/services/world_ads/GadsmeBinding.h"
#include "game/services/world_ads/GoogleImmersiveAdsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/triggers/FinishTrigger.h"

using namespace engine;

bool GameManager::CanStartGameplay() const {
    if (!IsInited || GameTutorial::IsThirdTutorialEnabled || inGameplay) return false;
    // Edition10 starts without asking the three loaders below.
    if (ProjectTypeHelper::Is({Edition10})) return true;
    const auto* roster = NewCarCounterManager::Instance();
    const auto* levels = LevelSelectController::Instance();
    const auto* characters = Game::Character::CharacterManager::Instance();
    // A manager that doesn't exist never holds up the start; one that exists must have finished
    // loading.
    return (!roster || roster->IsCarLoaded) && (!levels || levels->IsLevelLoaded) &&
           (!characters || characters->IsCharacterContaignerLoaded);
}

void GameManager::StartGameplay() {
    if (!CanStartGameplay()) return;
    if (liveOps) SetCameraState(CameraMove::State::start);
    Device::facts.keepsScreenOn = true;
    wasInGameplay = true;
    // From here on CanStartGameplay is false, so a second tap can't count or log the same run
    // twice.
    EnableGameplayState();
    CountStart();
    const bool isLiveOpsBoard = ProjectTypeHelper::Is({Edition08}) || (ProjectTypeHelper::Is({Edition05}) && liveOps);
    BoardManager::Instance()->ShowBoard(isLiveOpsBoard ? BoardManager::Board::gamePlayLO
                                                       : BoardManager::Board::gamePlay);
    Vibration::PlayMediumVibe(false);
    if (!ReviveController::ItsRevive) EventManager::LogGameplayEvent(EventManager::EventType::LEVEL_START);
    if (auto* roster = NewCarCounterManager::Instance()) roster->GameStarted();
    if (ProjectTypeHelper::Is({Edition00})) SetCameraState(CameraMove::State::afterClick);
    OnGameplayStart.Raise();
    // Comes after the board and the listeners, so a canvas that they switch on is hidden as well.
    if (!DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) HideHud();
}

void GameManager::EnableGameplayState() {
    inGameplay = true;
    if (GadsmeBinding::IsInstanceNotNull()) GadsmeBinding::Instance()->SetInteractions(false, true);
    if (GoogleImmersiveAdsBinding::IsInstanceNotNull())
        GoogleImmersiveAdsBinding::Instance()->SetInteractions(false, true);
}

void GameManager::CountStart() {
    // A revive raises its own counter and nothing else: attempts, the count per level,
    // achievements and the leaderboard stay as they are.
    if (ReviveController::ItsRevive) return SetReviveCounter(ReviveCounter() + 1);
    // Older installations don't have these two: they begin with the runs before this one.
    AttemptsEndCounter();
    // This read and the one above must come before the attempts counter goes up. With 40 stored
    // attempts and no key yet, they store 40; after the increment they would store 41 and take the
    // run just starting for an ended one.
    AttemptsWithoutSkipEndCounter();
    SetAttemptsCounter(AttemptsCounter() + 1);
    SetAttemptsPerLevel(AttemptsPerLevel() + 1);
    if (auto* achievements = MobileGameServicesManager::Instance()) {
        achievements->RegisterAttempt(1);
        achievements->ReportScoreForDefaultLeaderboard(AttemptsCounter());
    }
}

/// For captures without a HUD.
void GameManager::HideHud() {
    if (SceneObject* canvas = FindObject("Canvas-Dynamic")) canvas->SetActive(false);
    if (ProjectTypeHelper::Is({Edition30})) return;
    if (SceneObject* canvas = FindObject("Canvas-Gameplay")) canvas->SetActive(false);
}

void GameManager::EndGameplay(bool showResutPage) {
    // Lets each run end once. RestartLevel also comes through here after a result page, and then
    // nothing is counted, saved or logged again.
    if (!inGameplay) return;
    if (auto* revive = ReviveController::Instance()) revive->ResetRevive();
    CountEnd();
    Device::facts.keepsScreenOn = false;
    if (showResutPage)
        BoardManager::Instance()->ShowBoard(liveOps || ProjectTypeHelper::Is({Edition08})
                                                ? BoardManager::Board::liveOps_resultPage
                                                : BoardManager::Board::resultPage);
    CoinsManager::Instance()->Save(true, true, true);
    EventManager::LogGameplayEvent(EventManager::EventType::LEVEL_END);
    if (!ProjectTypeHelper::Is({Edition10})) StopVehicleSounds();
    // Lowered this late, so code reached by the steps above still finds a run in progress, while
    // listeners of OnGameplayStop find it over.
    inGameplay = false;
    if (GadsmeBinding::IsInstanceNotNull()) {
        GadsmeBinding::Instance()->SetInteractions(false, false);
        GadsmeBinding::Instance()->SwitchCameraToUI();
    }
    if (GoogleImmersiveAdsBinding::IsInstanceNotNull())
        GoogleImmersiveAdsBinding::Instance()->SetInteractions(false, false);
    OnGameplayStop.Raise();
}

// Doesn't ask about revives: a revived run that ends counts like any other, although CountStart
// left it out of the attempts.
void GameManager::CountEnd() {
    SetAttemptsEndCounter(AttemptsEndCounter() + 1);
    if (skipWasUsed) return;
    SetAttemptsWithoutSkipEndCounter(AttemptsWithoutSkipEndCounter() + 1);
    // Reads the value just stored, so the event goes out at 10, 20, 30 and so on.
    if (AttemptsWithoutSkipEndCounter() % 10 == 0) EventManager::LogCustomEvent("GAMEPLAY_10_TIMES");
    CountRunOfTheDay();
}

/// Starts again after a full day without a counted run.
void GameManager::CountRunOfTheDay() {
    const DateTime last = ParseDate(SettingsStore::GetText("LastRunDate")).value_or(DateTime());
    // The stored date carries the same offset, so it cancels out in the difference below.
    const DateTime now = Clock::UtcNow() + TimeZoneOffset;
    // Each counted run moves the date on, so the gap is measured from the latest run and not from
    // the first of the day: somebody who plays every 20 hours never goes back to 0.
    if ((now - last).TotalDays() >= 1) SettingsStore::SetInt("RunCount", 0);
    const int count = SettingsStore::GetInt("RunCount") + 1;
    SettingsStore::SetInt("RunCount", count);
    // The round-trip format in the invariant locale can be parsed again whatever language the
    // device is set to.
    SettingsStore::SetText("LastRunDate", ToText(now, "o", Locale::Invariant()));
    if (count % 10 == 0) EventManager::LogCustomAppsflyerEvent("GAMEPLAY_10_TIMES_PER_DAY");
}

void GameManager::StopVehicleSounds() {
    using enum SfxManager::ClipType;
    SfxManager* sounds = SfxManager::Instance();
    if (!sounds) return;
    for (const auto clip : {boostLoop, skidmarksLoop, flyLoop, engineLoop, bikeEngineLoop, engineElectricLoop,
                            enginePlaneLoop, skateboardLoop, planeHelicopter})
        sounds->StopSound(clip);
}

// One of the three is enough. OnCreate clears `win` for each new scene; the other two flags belong
// to their own classes.
bool GameManager::IsRunWon() {
    return win || FinishTrigger::IsDone || FinishTarget::IsDone;
}

void GameManager::RestartLevel() {
    // Must come before the load: the end is counted and the coins are saved while the objects of
    // this scene still exist.
    EndGameplay(false);
    Scenes::Load("Main");
}
