/*
 * Carries a mini-game from its opening to its result. OnStart shows the game, StartMiniGame sets
 * reward and difficulty and lets the frames count, and OnUpdate moves the tool, checks for the win
 * and runs down patience. Derived games call Treat to raise a target's progress and ElementDone to
 * pay for a finished one. Win and loss both end in FinishGame, whose isEndGame flag stops further
 * updates.
 */
#include "game/characters/doctor/MiniGameBase.h"

#include <numeric>

#include "engine/input/Input.h"
#include "engine/math/Random.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/characters/doctor/MiniGameManager.h"
#include "game/characters/ragdoll/RagdollAudio.h"
#include "game/core/ui/PowerIndicator.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

namespace {
constexpr float StartReward = 50;
constexpr float SidewaysReach = 1.5f;  ///< the tool goes farther to the side than the finger

/// The main scene's; every mini-game needs it.
MiniGameManager& Hud() {
    return *Ref<MiniGameManager>(MiniGameManager::Instance());
}
}  // namespace

// Start

void MiniGameBase::OnStart() {
    Instance = this;
    ShowOnRing(0);
    Progress = 0;
    ShowMiniGame();
    if (auto* tools = PreGameplayBoard::Instance()) tools->StartPreGameplay();
}

void MiniGameBase::ShowMiniGame() {
    Host()->SetActive(true);
    ShowOwnCamera();
}

void MiniGameBase::ShowOwnCamera() const {
    camera->SetEnabled(true);
    if (auto* gameplay = CameraMove::Instance(); gameplay && gameplay->cam) gameplay->cam->SetEnabled(false);
}

void MiniGameBase::StartMiniGame() {
    // Needs the final list of targets, since the reward is divided among them here.
    SetReward();
    ShowOnRing(0);
    TuneToUpgrades();
    ShowOwnCamera();
    isDuring = miniGameStarded = true;
    OnStartMGEvent.Raise();
    // The tool doesn't follow the finger for the first 0.05 seconds.
    inputDelay = 0.05f;
}

void MiniGameBase::SetReward() {
    const int price = CarParameterManager::Instance()->GetAverageUpgradePrice();
    float factor = Utils::RemoteValue::GetParameter("_GAME_END_COIN_MULTIPLIER", 1.0f);
    // Written as a negation so that NaN, which fails every comparison, is replaced by 1 just like
    // a negative factor.
    if (!(factor >= 0)) factor = 1;
    static constexpr float Most = 2147483520;  // the last whole number below the range's end
    // A price of 100 and a factor of 1 give 150 to 200. The cap keeps a huge product within what
    // an int can hold.
    totalReward = float(TruncateToInt(std::fmin(factor * float(price) * Random::Shared().Range(1.5f, 2.0f), Most)));
    collectedReward = StartReward;
    // A total of 180 over four targets pays 45 each; with the starting 50, finishing all of them
    // collects 230.
    deltaReward = allMiniGameTargets.empty() ? 0 : totalReward / float(allMiniGameTargets.size());
}

void MiniGameBase::TuneToUpgrades() {
    const float level = CarParameterManager::Instance()->AvgUpgradesLvl();
    // PowerIndicator::power scales the patience only, not the action time or the radius.
    currPatienceTime = patienceCurve.Evaluate(level) * PowerIndicator::power;
    currActionTime = actionTime.Evaluate(level);
    currRadius = radiusCurve.Evaluate(level);
}

// The frame

void MiniGameBase::OnUpdate() {
    if (!miniGameStarded || isEndGame) return;
    // The surgery and electrode games treat their targets after this call, so the bar and the win
    // check see the state that the frame before left.
    Hud().SetTotalProgressBar(CalculateProgress(allMiniGameTargets));
    MoveTool();
    if (IsAllDone()) {
        // Stops the clock before LosePatience runs below, so the winning frame can't use up the
        // last patience.
        allowTimeFlow = false;
        MiniGameWin();
    }
    LosePatience();
}

void MiniGameBase::MoveTool() {
    inputDelay -= Clock::FrameTime();
    if (!Input::AnyHeld() || inputDelay >= 0) return;
    const SceneObject& depth = cursorDepth ? *cursorDepth : *tool;
    // The local z of cursorDepth, or of the tool without one, serves as the distance from the
    // camera at which the finger is placed in the world.
    pointerPosition = camera->ScreenToWorld({Input::Pointer().position, depth.LocalPosition().z}) + fingerOffset;
    // A finger at world x 2 puts the tool at x 3. FingerFor undoes this step and the offset in
    // reverse order, so both must change together.
    tool->SetPosition({pointerPosition.x * SidewaysReach, pointerPosition.y, pointerPosition.z});
}

// Gives the node to steer to for the first active, unfinished target: its separate spot if it has
// one, else the target itself. Null when nothing is waiting.
const SceneObject* MiniGameBase::NextSpot() const {
    const auto isWaiting = [](const auto& target) { return !target->done && target->Host()->IsActive(); };
    const auto next = std::ranges::find_if(allMiniGameTargets, isWaiting);
    if (next == allMiniGameTargets.end()) return nullptr;
    return (*next)->target ? (*next)->target.Get() : (*next)->Host();
}

Vector2 MiniGameBase::FingerFor(const Vector3& place) const {
    const Vector3 there{place.x / SidewaysReach, place.y, tool->Position().z};
    return camera->WorldToScreen(there - fingerOffset).XY();
}

bool MiniGameBase::IsAllDone() const {
    // True for an empty list as well, so a game without targets is won in its first counted frame.
    return std::ranges::all_of(allMiniGameTargets, [](const auto& target) { return target->done; });
}

void MiniGameBase::LosePatience() {
    if (allowTimeFlow) time += Clock::FrameTime();
    // With a patience of 20 seconds, 5 seconds on the clock leave 0.75.
    const float patience = Clamp01(1 - time / currPatienceTime);
    Hud().SetPatienceBar(patience);
    if (patience <= 0) MiniGameLose();
}

// Treatment

bool MiniGameBase::Treat(DoctorMiniGameTarget& target) {
    // Treating a target sets the patience clock going.
    allowTimeFlow = true;
    // At an action time of 2 seconds a frame of 0.02 adds 0.01, so a target needs 2 seconds of
    // contact in all, with pauses allowed.
    target.progress = Clamp01(target.progress + Clock::FrameTime() / currActionTime);
    // Stays true on every call until the caller finishes the target, which sets done.
    return target.progress >= 1 && !target.done;
}

void MiniGameBase::ElementDone(const Vector3& pos) {
    collectedReward += deltaReward;
    tmpCollectedReward += deltaReward;
    Hud().ShowCoin(camera->WorldToViewport(pos));
}

float MiniGameBase::CalculateProgress(const Targets& targets) {
    // Nothing to do counts as complete, in line with IsAllDone, and the division by zero is
    // avoided.
    if (targets.empty()) return 1;
    const auto add = [](float sum, const auto& target) { return sum + target->progress; };
    return std::accumulate(targets.begin(), targets.end(), 0.0f, add) / float(targets.size());
}

void MiniGameBase::ShowOnRing(float progress) const {
    Material* ring = toolProgressBar ? toolProgressBar->FirstMaterial() : nullptr;
    // A progress of 0.25 sets 270; none sets 360 and full progress 0.
    if (ring) ring->SetFloat("_Arc2", 360 - progress * 360);
}

void MiniGameBase::PlaceRingAt(const Vector3& place) const {
    // Only x and y follow the place; the ring keeps its own depth.
    if (toolProgressBar) toolProgressBar->SetPosition({place.x, place.y, toolProgressBar->Position().z});
}

// Leaves out z, as the tool and the spots may lie at different depths.
float MiniGameBase::PlanarDistance(const SceneObject& a, const SceneObject& b) {
    return Distance(a.Position().XY(), b.Position().XY());
}

// Node and end are taken by value because the routine outlives the call; references could dangle
// after the first wait.
Routine MiniGameBase::Glide(Ref<SceneObject> node, Vector3 end, float duration, Space space, float delay) {
    const bool inWorld = space == Space::World;
    // Read before the delay, so a node moved while waiting jumps back to this place when the glide
    // begins.
    const Vector3 start = inWorld ? node->Position() : node->LocalPosition();
    if (delay > 0) co_await Seconds(delay);
    float t = 0;
    do {
        t += Clock::FrameTime();
        co_await EndOfFrame();
        // The frame that passes the duration sets the end itself, so the node lands exactly there.
        const Vector3 now = t > duration ? end : Lerp(start, end, SmoothStep(0, 1, t / duration));
        inWorld ? node->SetPosition(now) : node->SetLocalPosition(now);
    } while (t <= duration);
}

// The end

void MiniGameBase::MiniGameWin() {
    // Keeps a second call from raising the event and starting FinishGame again.
    if (isWin) return;
    // Stored before the event, so its listeners can already read the final progress.
    MiniGameProgress = CalculateProgress(allMiniGameTargets);
    isWin = true;
    OnWinMGEvent.Raise();
    StartRoutine(FinishGame());
}

void MiniGameBase::MiniGameLose() {
    if (isLose) return;
    MiniGameProgress = CalculateProgress(allMiniGameTargets);
    // FinishGame reads isWin only after its wait, so it has to be settled here.
    isWin = false;
    isLose = true;
    OnLoseMGEvent.Raise();
    StartRoutine(FinishGame());
}

Routine MiniGameBase::FinishGame() {
    // Set before the wait, so updates stop at once while the tool stays visible for another 0.15
    // seconds.
    isEndGame = true;
    co_await Seconds(0.15);
    if (isWin)
        Vibration::PlayMediumVibe();
    else if (RagdollAudio::Ins)
        RagdollAudio::Ins->PlayLoseMiniGame();
    Hud().MiniGameFinished(isWin);
    tool->SetActive(false);
    ShowOnRing(0);
    isDuring = false;
}

void MiniGameBase::SlowMotion(float delay, float duration) {
    StartRoutine(SlowDownLater(delay, duration), "SlowMotion", WhenHidden::GoOn);  // time must come back
}

Routine MiniGameBase::SlowDownLater(float delay, float duration) {
    // Counts real seconds, so a changed game speed doesn't stretch the delay.
    co_await RealSeconds(delay);
    co_await SlowMotionZone::SlowDown(duration, 0.05f);
}

DESCRIBE(MiniGameBase, Component) {
    FIELDS(OnStartMGEvent, OnWinMGEvent, OnLoseMGEvent, OnDoneEvent, tool, fingerOffset, allMiniGameTargets,
           radiusCurve, patienceCurve, actionTime, toolProgressBar, camera, cursorDepth, currRadius, currPatienceTime,
           currActionTime, totalReward, deltaReward, inputDelay);
    OPERATIONS(ShowMiniGame, StartMiniGame, MiniGameWin, MiniGameLose, ElementDone, SlowMotion);
}
