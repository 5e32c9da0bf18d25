#include "game/characters/fight/CameraMoveFightMode.h"

#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "engine/render/Camera.h"
#include "game/characters/fight/FighterController.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/props/Rotate.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

// Setting up

void CameraMoveFightMode::OnStart() {
    StartRoutine(SetUp(), "SetUp");
}

Routine CameraMoveFightMode::SetUp() {
    currentSpeed = speed;
    while (!NewCarCounterManager::Instance() || !CameraMove::Instance()) co_await RealSeconds(0.1);
    if (Camera* gameplay = CameraMove::Instance()->cam) gameplay->SetEnabled(false);
    while (IsWaitingBoard()) co_await NextFrame();
    co_await FindTargets();
    PlaceAtStart();
    co_await RealSeconds(0.33);
    SetState(State::startSceneTranslation);
}

bool CameraMoveFightMode::IsWaitingBoard() const {
    const auto* boards = BoardManager::Instance();
    return boards && std::ranges::count(waitOnBoards, boards->currentBoard) > 0;
}

Routine CameraMoveFightMode::FindTargets() {
    std::vector<FighterController*> fighters;
    while ((fighters = FindAll<FighterController>()).size() < 2) co_await NextFrame();
    targets = {fighters[0]->Host(), fighters[1]->Host()};
    isTargetInitialized = true;
}

Vector3 CameraMoveFightMode::SceneOffset() const {
    const float share = cameraAnimationFactor;
    return {startSceneTranslationX.Evaluate(share), startSceneTranslationY.Evaluate(share),
            startSceneTranslationZ.Evaluate(share)};
}

Vector3 CameraMoveFightMode::GameplayOffset() const {
    const float share = cameraAnimationFactor;
    return {startGameplayTranslationX.Evaluate(share), startGameplayTranslationY.Evaluate(share),
            startGameplayTranslationZ.Evaluate(share)};
}

void CameraMoveFightMode::PlaceAtStart() {
    targetPos = GetTargetPos();
    deltaPos = SceneOffset();
    SetPosition(targetPos + deltaPos);
    Host()->LookAt(targetPos + deltaLookAt);
}

void CameraMoveFightMode::SetState(State now) {
    state = now;
    currentSpeed = now == State::startGameplayTranslation ? startGameplayTranslationSpeed
                   : now == State::startSceneTranslation  ? startSceneTranslationSpeed
                                                          : speed;
}

/// Who is knocked out flies off without his object.
static Vector3 PlaceOf(const SceneObject& target) {
    const auto* fighter = target.Get<FighterController>();
    const bool isOut = fighter && fighter->physicRagdollEnabled && fighter->ragdollMainRigid;
    return isOut ? fighter->ragdollMainRigid->Position() : target.Position();
}

Vector3 CameraMoveFightMode::GetTargetPos() const {
    Vector3 sum;
    for (const SceneObject* target : targets) sum += PlaceOf(*target);
    return targets.empty() ? sum : sum / float(targets.size());
}

// The frame

void CameraMoveFightMode::OnLateUpdate() {
    if (!isTargetInitialized) return;
    if (HasLostTarget()) {
        isTargetInitialized = false;
        StartRoutine(FindTargets(), "FindTargets");
        return;
    }
    targetPos = GetTargetPos();
    if (state == State::none) return;
    FollowState();
    finalTimeLeft > 0 ? GoToFinalView() : Follow();
}

bool CameraMoveFightMode::HasLostTarget() const {
    return std::ranges::any_of(targets, [](const SceneObject* target) { return !target; });
}

void CameraMoveFightMode::FollowState() {
    switch (state) {
        case State::startSceneTranslation:
            if (!freezeAnimation && EndsPassage(&CameraMoveFightMode::SceneOffset)) SetState(State::playMenu);
            break;
        case State::playMenu:
            if (GameManager::inGameplay) SetState(State::startGameplayTranslation);
            break;
        case State::startGameplayTranslation:
            if (EndsPassage(&CameraMoveFightMode::GameplayOffset)) SetState(State::gameplay);
            break;
        case State::gameplay:
            if (!GameManager::inGameplay) SetState(State::endGameplay);
            break;
        case State::endGameplay:
            currentSpeed = std::max(0.0f, currentSpeed - 8 * Clock::UnscaledFrameTime());
            break;
        case State::none:
            break;
    }
}

/// Slower and slower, but past 1 in the end.
bool CameraMoveFightMode::EndsPassage(Vector3 (CameraMoveFightMode::*offset)() const) {
    cameraAnimationFactor += (1.01f - cameraAnimationFactor) * Clamp01(Clock::FrameTime());
    deltaPos = (this->*offset)();
    if (cameraAnimationFactor <= 1) return false;
    cameraAnimationFactor = 0;
    return true;
}

void CameraMoveFightMode::Follow() {
    SetPosition(Lerp(Position(), targetPos + deltaPos + shift, Clock::FrameTime() * currentSpeed));
    Host()->LookAt(targetPos + deltaLookAt);
}

/// Slow motion doesn't slow it.
void CameraMoveFightMode::GoToFinalView() {
    finalTimeLeft = std::max(0.0f, finalTimeLeft - Clock::UnscaledFrameTime());
    const float share = SmoothStep(0, 1, 1 - finalTimeLeft / finalTime);
    Host()->SetLocalPosition(finalPosition);
    SetPosition(Lerp(lastPosition, Position(), share));
    Host()->LookAt(Lerp(lastLookAt, targetPos + deltaLookAt, share));
}

void CameraMoveFightMode::EnableFinalCutscene() {
    if (knockOutTime <= 0) return BeginFinalView();
    StartRoutine(SlowMotionZone::SlowDown(0.9f, 0.25f), "SlowDown", WhenHidden::GoOn);  // time must come back
    StartRoutine(ShowKnockOut(), "ShowKnockOut");
}

/// By real time: the game is slow meanwhile.
Routine CameraMoveFightMode::ShowKnockOut() {
    const bool followsLoser = loserTime > 0 && GameManager::win;
    co_await RealSeconds(followsLoser ? loserTime : knockOutTime);
    if (followsLoser) {
        for (auto* fighter : FindAll<FighterController>())
            if (fighter->physicRagdollEnabled) SetTarget(fighter->Host());
        co_await RealSeconds(knockOutTime - loserTime);
    }
    BeginFinalView();
}

void CameraMoveFightMode::BeginFinalView() {
    lastPosition = Position();
    lastLookAt = targetPos + deltaLookAt;
    finalTimeLeft = finalTime;
    deltaLookAt = finalDeltaLookAt;
    auto* rig = Above<Rotate>();
    if (FighterController* player = FighterController::FindPlayer()) {
        const bool isOut = player->ragdollObject && player->ragdollObject->IsActive() && player->ragdollMainRigid;
        if (isOut) {
            deltaLookAt = lostDeltaLookAt;
            finalPosition = lostPosition;
        } else if (circlesPlayer) {
            SetTarget(player->Host());
        }
        const Vector3 place = player->Position();
        if (rig && circlesPlayer) rig->SetPosition({place.x, rig->Position().y, place.z});
    }
    Host()->SetLocalPosition(finalPosition);
    if (!freezeAnimation) {  // what still ran would lead it away again
        SetState(State::endGameplay);
        if (finalTime > 0) currentSpeed = 0;
    }
    if (rig) rig->SetEnabled(true);
}

ENUM(CameraMoveFightMode::State, none, startSceneTranslation, playMenu, startGameplayTranslation, gameplay,
     endGameplay);
DESCRIBE(CameraMoveFightMode, Component) {
    FIELDS(speed, startSceneTranslationX, startSceneTranslationY, startSceneTranslationZ, startSceneTranslationSpeed);
    FIELDS(startGameplayTranslationX, startGameplayTranslationY, startGameplayTranslationZ,
           startGameplayTranslationSpeed);
    FIELDS(deltaLookAt, finalDeltaLookAt, lostDeltaLookAt, finalPosition, lostPosition, finalTime, knockOutTime,
           loserTime, circlesPlayer, waitOnBoards, freezeAnimation);
}
