/*
 * Leads a runner race from the loaded level to the finish. Once the level is there, PrepareRace
 * finds the player, start and finish, readies the opponents and has them switched off.
 * OnGameplayStart applies upgrades, switches the runners and controls on and enables the manager,
 * which OnStart had disabled; from then on OnUpdate counts the time and steers by buttons. Other
 * methods answer questions about rarity, speeds, distance and progress. Opponents are told from
 * the player by their opponentAI.
 */
#include "game/characters/runner_race/CorvalloManager.h"

#include "engine/audio/AudioSource.h"
#include "engine/input/Input.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
#include "game/characters/runner_race/CorvalloProgressBar.h"
#include "game/characters/runner_race/FloatingJoystick.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimLists.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/RunStart.h"
#include "game/level/goals/SceneTarget.h"
#include "game/racing/RaceTimeText.h"
#include "game/racing/match/OpponentNames.h"
#include "game/racing/track_race/ChangePlayerPlaceAnim.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

void CorvalloManager::OnCreate() {
    SceneSingleton::OnCreate();
    // The advantages are looked up once and stored in the order of the skins, so
    // GetRarityAdvantage can read them by the same index. A skin without one gets the default
    // advantage.
    for (int i = 0; i < int(skinRarity.size()); ++i)
        rarityAdvantagesPerSkin.push_back(
            corvalloRaritySettings->GetAdvantage(skinRarity[i], i).value_or(CorvalloRaritySettings::RarityAdvantage()));
    SfxManager::SwitchAudioStateEvent.Subscribe(this, &CorvalloManager::UpdateMusic);
    // The level may be loaded before or after this object is created; PrepareRace runs in both
    // cases.
    const auto* levels = LevelSelectController::Instance();
    if (levels && levels->IsLevelLoaded)
        PrepareRace();
    else
        LevelSelectController::LevelLoadedEvent.Subscribe(this, &CorvalloManager::LevelLoaded);
}

void CorvalloManager::OnStart() {
    SetAllActive({buttonsParent}, false);
    Input::multiTouch = true;
    AtRunStart(this, &CorvalloManager::OnGameplayStart);
    AtRunEnd(this, &CorvalloManager::OnGameplayStop);
    // Until the run starts no frame updates come, so the timer stands still, and the progress bar
    // and the buttons are left alone.
    SetEnabled(false);
    auto* wallet = CoinsManager::Instance();
    // The button shows when the gems cover one spin.
    SetAllActive({lotteryButtonObject},
                 wallet && fortuneWheelPopup && int64_t(wallet->GemsValue()) >= fortuneWheelPopup->gemsSpinCost);
    StartRoutine(StartMusic());
}

void CorvalloManager::OnUpdate() {
    SetRaceTimer(raceTimer + Clock::FrameTime());
    if (controlMode == ControllMode::Buttons) UpdateMoveByButtons();
}

ThirdPersonController* CorvalloManager::CurrentPlayerController() {
    // The search is repeated until a runner without opponentAI is found, then the result is kept.
    if (!currentPlayerController)
        for (auto* runner : FindAll<ThirdPersonController>())
            if (!runner->opponentAI) currentPlayerController = runner;
    return currentPlayerController;
}

RunnerInputs* CorvalloManager::CurrentPlayer() {
    const auto* player = CurrentPlayerController();
    return player ? player->Get<RunnerInputs>() : nullptr;
}

RunnerInputs* CorvalloManager::InputOr(RunnerInputs* named) {
    // A runner named by the caller wins; otherwise it is the player's, or null without a race.
    auto* race = named ? nullptr : Instance();
    return race ? race->CurrentPlayer() : named;
}

// Before the race

static Vector3 OnGround(const Vector3& position) {
    // Dropping the height keeps a jump from changing the progress or the place in the race.
    return {position.x, 0, position.z};
}

void CorvalloManager::LevelLoaded(const std::string&, bool success, const std::vector<SceneObject*>&) {
    if (!success) return;
    PrepareRace();
    UpdateMusic();  // another level has another ambience
}

void CorvalloManager::PrepareRace() {
    FollowPlayer();
    if (auto* camera = CameraMove::Instance()) camera->SetState(CameraMove::State::flying);
    if (controlMode == ControllMode::Buttons && jumpButtonWithJoystick)
        jumpButtonWithJoystick->clicked.Subscribe(this, &CorvalloManager::ButtonJumpAction);
    // The start comes before FindFinish, which builds on it when the level has no goal.
    if (const auto* player = CurrentPlayerController()) startPosition = OnGround(player->Position());
    FindFinish();
    if (auto* names = OpponentNames::Instance()) names->GenerateOpponentParamsAndCache(MAX_OPPONENT_COUNT);
    if (auto* opponents = CorvalloOpponentsManager::Instance()) opponents->Init();
    SetOpponentStateWithDelay(false);
}

void CorvalloManager::FindFinish() {
    if (const auto* goal = FindFirst<SceneTarget>()) {
        finishPosition = OnGround(goal->Position());
    } else {
        Log::Error("CorvalloManager: No SceneTarget found in the scene.");
        // Without a goal the finish lies 100 along the x axis from the start, so the length of the
        // track isn't zero.
        finishPosition = startPosition + Vector3::Right * 100;
    }
}

/// The joystick and the camera belong to the player's runner.
void CorvalloManager::FollowPlayer() {
    if (controlMode == ControllMode::Joystick && joystick) joystick->SetInput(CurrentPlayer());
    auto* camera = CameraMove::Instance();
    auto* player = CurrentPlayerController();
    SceneObject* hip = player ? player->HipTransform() : nullptr;
    if (camera && hip) camera->target = hip;
}

void CorvalloManager::SetOpponentState(bool state) {
    for (auto* runner : FindAll<ThirdPersonController>())
        if (runner->opponentAI) runner->SetEnabled(state);
}

void CorvalloManager::SetOpponentStateWithDelay(bool state) {
    StartRoutine(SwitchOpponentsLater(state));
}

Routine CorvalloManager::SwitchOpponentsLater(bool state) {
    co_await EndOfFrame();
    co_await EndOfFrame();
    // The state given at the call takes effect after the ends of two frames, so it overrides a
    // SetOpponentState made in between.
    SetOpponentState(state);
}

// The race

void CorvalloManager::ReinitOnGameplayStart() {
    if (auto* opponents = CorvalloOpponentsManager::Instance()) opponents->Reinit();
    FollowPlayer();
}

void CorvalloManager::OnGameplayStart() {
    ReinitOnGameplayStart();
    if (auto* player = CurrentPlayerController()) {
        // The upgraded speeds are in place before the runner is switched on.
        ApplyUpgrades(*player);
        player->SetEnabled(true);
    }
    SetOpponentState(true);
    if (controlMode == ControllMode::Buttons)
        SetAllActive({buttonsParent}, true);
    else if (joystick)
        joystick->OnStartGameplayInput();
    for (const auto& display : changePlayerPlaceAnims)
        if (display) display->InitInCorvallo();
    UpdateMusic();
    // Updates begin here, after the runners, controls and displays have been set up.
    SetEnabled(true);
}

void CorvalloManager::OnGameplayStop() {
    Log::Info("Gameplay ended!");
    if (controlMode == ControllMode::Buttons)
        SetAllActive({buttonsParent}, false);
    else if (joystick)
        joystick->GameplayEndHideJoystick();
    // The finger that still steers whoever gives up goes up unheard.
    const auto* player = CurrentPlayerController();
    if (player && !player->finishReached) CurrentPlayer()->move = {};
}

void CorvalloManager::ApplyUpgrades(ThirdPersonController& player) const {
    auto* roster = NewCarCounterManager::Instance();
    const auto* upgrades = CarParameterManager::Instance();
    // Without these the runner keeps the speeds it came with.
    if (!roster || !upgrades) return;
    const auto advantage = GetRarityAdvantage(roster->SelectedCarID());
    // The engine upgrade drives both speeds and the tires drive the jump; rarity adds to sprint
    // and jump but not to the normal speed.
    const int engine = upgrades->engineUpgradeIndexPerLevel(), tires = upgrades->tiresUpgradeIndexPerLevel();
    player.SprintSpeed = GetSprintSpeed(engine, advantage.speedPercent);
    player.MoveSpeed = GetMoveSpeed(engine);
    player.JumpHeight = GetJumpHeight(tires, advantage.jumpPercent);
}

template <class T>
static T EntryOr(const std::vector<T>& list, int index, T none) {
    // An index outside the list, -1 included, gives the fallback instead of reading past the end.
    return index >= 0 && index < int(list.size()) ? list[index] : none;
}

CorvalloManager::Rarity CorvalloManager::GetRarity(int characterIndex) const {
    return EntryOr(skinRarity, characterIndex, Rarity::Common);
}
Color CorvalloManager::GetRarityColor(int characterIndex) const {
    // The rarity's number is the index of its colour.
    return EntryOr(rarityColors, int(GetRarity(characterIndex)), Color::White);
}
CorvalloRaritySettings::RarityAdvantage CorvalloManager::GetRarityAdvantage(int characterIndex) const {
    return EntryOr(rarityAdvantagesPerSkin, characterIndex, {});
}

static float ValueOfUpgrade(const Curve& curve, int upgrade, int extraPercent, const char* asked) {
    // A curve value of 5 with 10 percent extra gives 5 * 1.1 = 5.5. An index outside 0 to 200 is
    // logged and gets the curve's value at 0, without the extra.
    if (upgrade >= 0 && upgrade <= 200) return curve.Evaluate(float(upgrade)) * (1 + float(extraPercent) * 0.01f);
    Log::Error(Format("{0}: Invalid upgrade index {1}. Returning 0.", asked, upgrade));
    return curve.Evaluate(0);
}

float CorvalloManager::GetMoveSpeed(int upgrade) const {
    return ValueOfUpgrade(moveUpgradeCurve, upgrade, 0, "GetMoveSpeed");
}
float CorvalloManager::GetSprintSpeed(int upgrade, int extraPercent) const {
    return ValueOfUpgrade(springUpgradeCurve, upgrade, extraPercent, "GetSprintSpeed");
}
float CorvalloManager::GetJumpHeight(int upgrade, int extraPercent) const {
    return ValueOfUpgrade(jumpUpgradeCurve, upgrade, extraPercent, "GetJumpHeight");
}

void CorvalloManager::SetRaceTimer(float seconds) {
    raceTimer = seconds;
    if (timeLabel) timeLabel->SetTextDirectly(RaceTimeText(seconds));
}

void CorvalloManager::SetProgressBarProgress(const Vector3& pos, int playerID) {
    if (!IsEnabled() || !progressBar) return;
    // The straight distance from the start is set against the whole way to the finish: with the
    // start at x 0 and the finish at x 100, a runner at x 25 gets 0.25.
    const float progress = Distance(startPosition, OnGround(pos)) / Distance(startPosition, finishPosition);
    // Number 0 is the player; opponents count from 1, while their bars count from 0.
    if (playerID == 0)
        progressBar->SetFillAmount(progress);
    else
        progressBar->SetOpponentFillAmount(playerID - 1, progress);
}

float CorvalloManager::GetDistanceToFinish(const Vector3& position) const {
    // The zero vector stands for a finish that isn't set. The height of the position counts here,
    // unlike in GetDistanceToFinishForPositioning.
    if (finishPosition != Vector3()) return Distance(position, finishPosition);
    Log::Error("Finish position is not set.");
    return 0;
}

float CorvalloManager::GetDistanceToFinishForPositioning(const ThirdPersonController& runner) const {
    // A runner at the end counts as 0 away, so running on past the goal doesn't put it behind
    // others.
    return runner.IsLevelEnd ? 0 : Distance(OnGround(runner.Position()), finishPosition);
}

void CorvalloManager::AddFinishPoints() {
    const auto* player = CurrentPlayerController();
    auto* points = PointsManager::Instance();
    // A place beyond the list is shown with 0 points.
    if (player && points)
        points->ShowHitNotification(player->Position(), EntryOr(pointsForPlace, player->CurrentPlaceIndex(), 0), true,
                                    false);
}

ENUM(CorvalloManager::ControllMode, Joystick, Buttons);
DESCRIBE(CorvalloManager, Component) {
    // rarityAdvantagesPerSkin is absent, as OnCreate fills it from skinRarity and the rarity
    // settings.
    FIELDS(pointsForPlace, progressBar, changePlayerPlaceAnims, timeLabel, lotteryButtonObject, fortuneWheelPopup,
           jumpUpgradeCurve, springUpgradeCurve, moveUpgradeCurve, motionSpeedToAnimSpeedCurve, controlMode,
           buttonsParent, joystick, jumpButtonWithJoystick, inputSmoothSpeed, turnSpeedDegPerSec, inputDeadzone,
           rarityColors, skinRarity, corvalloRaritySettings, menuMusic, levelMusic, levelAmbient, levelMusicVolume);
    OPERATIONS(ButtonJumpAction);
}
