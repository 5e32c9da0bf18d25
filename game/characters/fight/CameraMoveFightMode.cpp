/*
 * Moves a camera through a chain of states, easing it towards the midpoint of its targets plus an
 * offset. SetUp runs once as a routine: it waits for the managers, the boards and two fighters,
 * places the camera and starts the intro. From then on OnLateUpdate refreshes the midpoint, lets
 * FollowState advance the state and the offset, and has Follow move and turn the camera. While the
 * state is none or targets are being sought, the camera is not moved from there.
 */
#include "game/characters/fight/CameraMoveFightMode.h"

#include "engine/core/Clock.h"
#include "engine/render/Camera.h"
#include "game/characters/fight/FighterController.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/level/props/Rotate.h"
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
    // The state is still none here, so the camera rests at its starting place for this moment.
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
    // The first two found are framed; further fighters are ignored.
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
    // The passage share is still 0, so SceneOffset gives the beginning of the intro curves.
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

Vector3 CameraMoveFightMode::GetTargetPos() const {
    Vector3 sum;
    for (const SceneObject* target : targets) sum += target->Position();
    // Without targets the sum is the zero vector, and it is returned without dividing by 0.
    return targets.empty() ? sum : sum / float(targets.size());
}

// The frame

void CameraMoveFightMode::OnLateUpdate() {
    if (!isTargetInitialized) return;
    if (HasLostTarget()) {
        // Cleared before the search starts, so that the following frames return early and do not
        // start another one.
        isTargetInitialized = false;
        StartRoutine(FindTargets(), "FindTargets");
        return;
    }
    targetPos = GetTargetPos();
    if (state == State::none) return;
    FollowState();
    Follow();
}

bool CameraMoveFightMode::HasLostTarget() const {
    return std::ranges::any_of(targets, [](const SceneObject* target) { return !target; });
}

void CameraMoveFightMode::FollowState() {
    switch (state) {
        case State::startSceneTranslation:
            // While frozen, EndsPassage is not even called: the share stays put and the state does
            // not move on to playMenu.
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
            // The following dies away instead of stopping dead: from a speed of 3 it takes 3 / 8 =
            // 0.375 seconds to reach 0.
            currentSpeed = std::max(0.0f, currentSpeed - 8 * Clock::FrameTime());
            break;
        case State::none:
            break;
    }
}

/// Slower and slower, but past 1 in the end.
bool CameraMoveFightMode::EndsPassage(Vector3 (CameraMoveFightMode::*offset)() const) {
    // Aiming at 1.01 lets the share pass 1, after about 4.6 seconds at small frame times; aiming
    // at 1 it would only creep closer. The clamp keeps a long frame from overshooting.
    cameraAnimationFactor += (1.01f - cameraAnimationFactor) * Clamp01(Clock::FrameTime());
    deltaPos = (this->*offset)();
    if (cameraAnimationFactor <= 1) return false;
    // The next passage starts from 0 again, while deltaPos keeps the last offset until then.
    cameraAnimationFactor = 0;
    return true;
}

void CameraMoveFightMode::Follow() {
    // At a speed of 3 and a frame of 1/60 second the camera covers 5% of the remaining way. It
    // turns after moving, so that it looks from its new place.
    SetPosition(Lerp(Position(), targetPos + deltaPos, Clock::FrameTime() * currentSpeed));
    Host()->LookAt(targetPos + deltaLookAt);
}

void CameraMoveFightMode::EnableFinalCutscene() {
    deltaLookAt = {};
    // The place is relative to the rig, so the rig's turning carries the camera. In endGameplay,
    // Follow pulls it less and less until the speed is 0, and then just keeps it turned to the
    // fighters.
    Host()->SetLocalPosition({0, 6, -8});
    if (!freezeAnimation) SetState(State::endGameplay);  // a passage of a short fight would lead it away again
    if (auto* rig = Above<Rotate>()) rig->SetEnabled(true);
}

ENUM(CameraMoveFightMode::State, none, startSceneTranslation, playMenu, startGameplayTranslation, gameplay,
     endGameplay);
DESCRIBE(CameraMoveFightMode, Component) {
    FIELDS(speed, startSceneTranslationX, startSceneTranslationY, startSceneTranslationZ, startSceneTranslationSpeed);
    FIELDS(startGameplayTranslationX, startGameplayTranslationY, startGameplayTranslationZ,
           startGameplayTranslationSpeed);
    FIELDS(deltaLookAt, waitOnBoards, freezeAnimation);
}
