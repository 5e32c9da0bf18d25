/*
 * Connects the play menu and the HUD with the current doctor mini-game. Whether a level's game is
 * open is kept in SettingsStore, and the offer is refreshed from it at the start, when the play
 * menu shows and when the plugins are initialized. OpenMinigame stores the unlock, loads the scene
 * and swaps the panels; StartMiniGame then starts MiniGameBase::Instance and lets OnUpdate drive
 * the finger hint. MiniGameFinished records the result, ends the run and stops the hint.
 */
#include "game/characters/doctor/MiniGameManager.h"

#include "engine/input/Input.h"
#include "engine/storage/SettingsStore.h"
#include "game/characters/doctor/MiniGameBase.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/economy/scoring/BonusLevelPopup.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "sdk/foundation/localization/Label.h"

using namespace engine;

namespace {
// Compared for equality, so any other stored number counts as locked. Changing it would lock
// levels that players have already opened.
constexpr int Opened = 5;
const Vector2 CoinOffset{0, 100};  ///< above the target, canvas units

std::string StoredKey() {
    return "Minigame_" + std::to_string(LevelSelectController::CurrentLevelIndex());
}
void HideOffer() {
    if (auto* popup = BonusLevelPopup::Instance()) popup->Hide();
}
}  // namespace

void MiniGameManager::OnCreate() {
    instance = this;
    if (fingerLoopAnimation) fingerLoopAnimation->SetActive(false);
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &MiniGameManager::LevelLoaded);
    if (auto* boards = BoardManager::Instance()) boards->OnBoardShow.Subscribe(this, &MiniGameManager::BoardShown);
    // Until then everybody counts as a reviewer of the store.
    TQPluginsBinding::InitializationEvent.Subscribe(this, &MiniGameManager::RefreshOffer);
}

void MiniGameManager::OnStart() {
    RefreshOffer();
}

// The play menu

void MiniGameManager::BoardShown(BoardManager::Board board) {
    if (board != BoardManager::Board::playMenu) return;
    RefreshOffer();
    buttonLabel->SetText(IsMiniGameUnlocked() ? "Play" : "Unlock");
}

void MiniGameManager::RefreshOffer() {
    SetIcons();
    const bool isLocked = !IsMiniGameUnlocked();
    buttonNotificationContent->SetActive(isLocked);
    videoIconButton->SetActive(isLocked);
    // Depends on the review state alone: an unlocked game is hidden then too.
    minigameButton->SetActive(!TQPluginsBinding::IsInReview());
}

void MiniGameManager::SetIcons() {
    const int level = LevelSelectController::CurrentLevelIndex();
    // The menu stays when another level is chosen on it.
    if (shownLevel != level) SwitchIcons(shownLevel, false);
    SwitchIcons(level, true);
    shownLevel = level;
}

// Skips a level outside a list, so the -1 that shownLevel starts with is harmless and the two
// lists may differ in length.
void MiniGameManager::SwitchIcons(int level, bool on) const {
    for (const auto* icons : {&miniGameIcons, &miniGameIcons2})
        if (level >= 0 && size_t(level) < icons->size()) (*icons)[size_t(level)]->SetActive(on);
}

bool MiniGameManager::IsMiniGameUnlocked() const {
    return SettingsStore::GetInt(StoredKey()) == Opened;
}

// While the game is locked, the unlock is left to OpenMinigame, which is handed over as the
// video's handler. Nothing is stored here, so a video that never calls it leaves the level locked.
void MiniGameManager::PlayMiniGameVideoButton() {
    if (IsMiniGameUnlocked()) return OpenMinigame();
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::live_ops_unlocked,
                                Handler<>(this, &MiniGameManager::OpenMinigame));
    HideOffer();
}

void MiniGameManager::OpenMinigame() {
    using Board = BoardManager::Board;
    SettingsStore::SetInt(StoredKey(), Opened);
    HideOffer();
    // Set before the scene is requested, so that whatever runs during loading already finds it.
    GameManager::liveOps = true;
    LevelSelectController::Instance()->LoadLiveOpsScene();
    BoardManager* boards = BoardManager::Instance();
    // Has to be asked before ShowBoard below makes another board the current one.
    if (boards->CurrentBoardIs(Board::playMenu)) boards->HideControlls();
    boards->ShowBoard(Board::liveOps_playMenu);
    ShowMiniGameUI();
    PlaySfx(SfxManager::ClipType::buttonDown);
    Vibration::PlayMediumVibe();
}

// The run

void MiniGameManager::ShowMiniGameUI() {
    miniGamePanel->Host()->SetActive(true);
    mainGamePlayPanel->Host()->SetActive(false);
    patienceBarAnimation->Host()->SetActive(true);
    miniGamePanel->Show();
}

void MiniGameManager::StartMiniGame() {
    // Without a current game gameStarted stays false, and so the hint stays hidden.
    if (!MiniGameBase::Instance) return;
    MiniGameBase::Instance->StartMiniGame();
    GameManager::Instance()->EnableGameplayState();
    gameStarted = true;
}

void MiniGameManager::MiniGameFinished(bool isWin) {
    // Must be set before SceneWin, which is called after a loss as well; this flag tells the two
    // apart.
    GameManager::win = isWin;
    if (RearWheelDrive* car = NewCarCounterManager::Instance()->CarScript()) car->SceneWin();  // ends the run
    miniGamePanel->Hide();
    gameStarted = false;  // else the hint would come back
    if (fingerLoopAnimation) fingerLoopAnimation->SetActive(false);
}

void MiniGameManager::OnUpdate() {
    if (!fingerLoopAnimation || !gameStarted) return;
    fingerLoopAnimation->SetActive(!Input::Pointer().held);
    if (fingerPlace) PointAtNextSpot();
}

// Goes from the spot in the world to the finger's place on the screen, then to a 0..1 share of the
// view, then to canvas units. When no spot waits, the hint keeps its last place.
void MiniGameManager::PointAtNextSpot() const {
    const Ref<MiniGameBase> game = MiniGameBase::Instance;
    const SceneObject* spot = game ? game->NextSpot() : nullptr;
    if (!spot) return;
    const Vector2 share = game->camera->ScreenToViewport(game->FingerFor(spot->Position()));
    fingerPlace->SetAnchorOffset(ViewportToCanvasPosition(*canvas, {share.x, share.y, 0}).XY());
}

void MiniGameManager::SetTotalProgressBar(float val) {
    // Truncated, not rounded: 0.999 shows 99%, so 100% doesn't appear early.
    surgeryProgressLabel->SetTextDirectly(std::to_string(TruncateToInt(val * 100)) + "%");
}

// The limits are exclusive: 0.2 is red, 0.35 and 0.5 are orange, 0.6 is back to the default. Above
// 1 the sprite stays as it was.
void MiniGameManager::SetPatienceBar(float val) {
    patienceBar->fill = val;
    if (val < 0.6f) {
        patienceBar->sprite = val < 0.35f ? redPatienceSprite : orangePatienceSprite;
        if (!patienceBarAnimation->isAnimating) patienceBarAnimation->Enable();
    } else if (val <= 1) {
        patienceBar->sprite = defaultPatienceSprite;
    }
}

void MiniGameManager::ShowCoin(const Vector3& viewPortPos) {
    const auto isFree = [](const auto& label) { return !label->Host()->IsActive(); };
    const auto label = std::ranges::find_if(hitPoints, isFree);
    if (label == hitPoints.end()) return;  // the next one shows these coins too
    // Whole coins, but at least one: 3.7 shows 3 and 0.4 shows 1.
    const int coins = std::max(1, TruncateToInt(MiniGameBase::tmpCollectedReward));
    const Vector2 place = ViewportToCanvasPosition(*canvas, viewPortPos).XY() + CoinOffset;
    (*label)->Show(place, std::to_string(coins), false, false);
    MiniGameBase::tmpCollectedReward = 0;
}

// The middle of the view maps to zero: on a canvas 800 wide, x = 0.75 gives (0.75 - 0.5) * 800 =
// 200.
Vector3 MiniGameManager::ViewportToCanvasPosition(const Canvas& canvas, const Vector3& viewportPosition) {
    return (viewportPosition.XY() - Vector2(0.5f, 0.5f)) * canvas.Area()->Size();
}

Vector2 MiniGameManager::WorldToCanvasPosition(const UiRect& canvas, const Camera& camera, const Vector3& position) {
    return (camera.WorldToViewport(position).XY() - canvas.Pivot()) * canvas.Size();
}

DESCRIBE(MiniGameManager, Component) {
    FIELDS(minigameButton, buttonLabel, buttonNotificationContent, videoIconButton, miniGameIcons, miniGameIcons2,
           mainGamePlayPanel, miniGamePanel, patienceBar, defaultPatienceSprite, orangePatienceSprite,
           redPatienceSprite, patienceBarAnimation, surgeryProgressLabel, fingerLoopAnimation, fingerPlace, hitPoints,
           canvas);
    OPERATIONS(PlayMiniGameVideoButton, OpenMinigame, ShowMiniGameUI, StartMiniGame, SetIcons);
}
