#include "game/characters/runner_race/ThirdPersonController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"
#include "engine/physics/CharacterController.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
#include "game/characters/runner_race/FloatingJoystick.h"
#include "game/characters/runner_race/RagdollRuntime.h"
#include "game/characters/runner_race/RunnerInputs.h"
#include "game/characters/runner_race/SpawnPointsController.h"
#include "game/core/utils/DrawIndex.h"
#include "game/economy/menus/PlayerNameInputLabel.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/racing/match/OpponentNames.h"
#include "game/racing/track_race/PlaceListIndicatorGame.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "sdk/foundation/core/ExtensionMethods.h"

using namespace engine;

// Who it is

void ThirdPersonController::TakeIdentity() {
    auto* names = OpponentNames::Instance();
    if (opponentAI) {
        AIPathVariant = staticIndex;
        myID = ++staticIndex.Value();
        if (const auto* paths = SpawnPointsController::Instance()) _waypoints = paths->GetPath(AIPathVariant);
        forwardAI = Host()->Forward();
        if (names) playerParams = names->GetCachedOpponentParams();
    } else {
        playerParams.nick = PlayerNameInputLabel::GetPlayerName();
        if (names) playerParams.flag = names->RegionFlag();
        PlayerNameInputLabel::OnPlayerNameChanged.Subscribe(this, &ThirdPersonController::PlyerNameChanged);
    }
    if (auto* label = Below<PlaceListIndicatorGame>()) label->Init(playerParams, CurrentPlaceIndex());
    countedBy = CorvalloManager::Instance();
    if (countedBy) ++countedBy->AllPlaceIndex;
}

void ThirdPersonController::OnDestroy() {
    if (countedBy) --countedBy->AllPlaceIndex;
}

SceneObject* ThirdPersonController::HipTransform() {
    if (!_hipTransform) {
        if (!ragdollController) ragdollController = Get<RagdollRuntime>();
        if (ragdollController) _hipTransform = ragdollController->bonesRoot;
    }
    return _hipTransform;
}

void ThirdPersonController::SetCurrentPlaceIndex(int place) {
    const int before = std::exchange(_currentPlaceIndex, place);
    if (before != place) OnPositionChangeEvent.Raise(before, place);
}

void ThirdPersonController::ReportProgress() {
    if (updateProgressBarCounter++ <= 5) return;
    updateProgressBarCounter = 0;
    if (auto* race = CorvalloManager::Instance()) race->SetProgressBarProgress(Position(), myID);
}

// What it runs into

void ThirdPersonController::OnControllerHit(Collider& other) {
    const std::string& tag = other.Host()->tag;
    if (ragdollController && tag == stumbleTag) {
        // A swinging obstacle only counts while it swings.
        auto* motion = other.Above<ClipPlayer>();
        if (!motion || motion->IsPlaying()) FallOver(other);
        return;
    }
    if (tag != characterTag) return;
    const auto* runner = other.Get<ThirdPersonController>();
    if (opponentAI && ragdollController && runner && !runner->opponentAI) ragdollController->Stumble(1);

    if (Clock::Time() - lastContactTime < 1) return;
    lastContactTime = Clock::Time();
    if (runner && !contactAudioClips.empty()) PlayHere(*Quorvane::PickRandom(contactAudioClips));
}

/// Thrown off that side of the bar it is on, but never from the way.
void ThirdPersonController::FallOver(Collider& bar) {
    if (thrownFor <= 0) return ragdollController->Stumble(1);
    const Vector3 away = Normalized(Cross(Vector3::Up, bar.Host()->Right()));
    const float side = Dot(Position() - bar.Position(), away) < 0 ? -1 : 1;
    ragdollController->Stumble(thrownFor, Vector3(-Position().x * 0.6f, 2, away.z * side < 0 ? -4 : 6));
    if (landingDust) landingDust->Play();
    auto* camera = opponentAI ? nullptr : CameraMove::Instance();
    if (camera) camera->EnableShakeTime(0.3f);
}

void ThirdPersonController::PlayStumbleSfx() {
    if (stumbleAudioClips.empty() || Clock::Time() < allowNextStumbleSfxTime) return;
    lastStumbleIndex = DrawOther(stumbleAudioClips.size(), lastStumbleIndex);
    AudioClip& clip = *stumbleAudioClips[lastStumbleIndex];
    PlayHere(&clip);
    allowNextStumbleSfxTime = Clock::Time() + clip.Length();
}

// Back on the way

void ThirdPersonController::CheckIfStuck() {
    static constexpr float StuckThreshold = 0.075f;  // metres
    static constexpr float StuckDuration = 2.5f;     // seconds
    const bool wantsAhead = opponentAI || _input->move.y != 0;
    if (!wantsAhead || Distance(_lastPosition, Position()) >= StuckThreshold) {
        _stuckTimer = 0;
        _lastPosition = Position();
        return;
    }
    _stuckTimer += Clock::FrameTime();
    if (_stuckTimer < StuckDuration) return;
    Respawn();
    _stuckTimer = 0;
}

void ThirdPersonController::Respawn() {
    const auto* race = CorvalloManager::Instance();
    const auto* paths = SpawnPointsController::Instance();
    if (finishReached || !allowToRespawn || !_controller) return;
    if (!opponentAI && race && !race->IsForwardButtonDown()) return;

    if (ragdollController) ragdollController->StopStumble();
    _controller->SetEnabled(false);
    if (opponentAI)
        SetPosition(GetPositionOfClosestWaypointBehindOfAITransform());
    else if (paths)
        SetPosition(paths->GetClosestSpawnPointForPlayer(Position()));
    _controller->SetEnabled(true);
    StartAfresh();

    if (opponentAI) {
        if (paths) _waypoints = paths->GetPath(AIPathVariant);
        SetRotation(Quaternion::Identity);
    } else if (auto* camera = CameraMove::Instance()) {
        camera->HardSetPositionTo(Position());
    }
}

void ThirdPersonController::StartAfresh() {
    _speed = SprintSpeed;
    _verticalVelocity = -2;
    _canSprint = true;
    _canAttemptJump = true;
    _jumpAttempts = 0;
    inJump = false;
    _input->move = {};
    _input->jump = false;
    aiTurnTime = 0;
    _lastRespawnTime = Clock::Time();
}

// The goal

void ThirdPersonController::OnAnimStop(bool gameWinStatus) {
    if (finishReached) return;
    auto* race = CorvalloManager::Instance();
    finishReached = true;
    if (race) finishTime = race->RaceTimer();
    IsLevelEnd = gameWinStatus;
    StartRoutine(EndRun());
    // The last ranking may be some frames old; once the player is in, nobody else makes one.
    if (auto* opponents = CorvalloOpponentsManager::Instance()) opponents->SetPlayerPositions();
    if (opponentAI) {
        if (auto* page = ResultScreenManager::Instance()) page->UpdatePlacesOnResultPage();
        return;
    }
    if (auto* camera = CameraMove::Instance()) camera->updatePos = false;
    if (race) race->AddFinishPoints();
}

Routine ThirdPersonController::EndRun() {
    const bool dances = !danceClip.empty() && CurrentPlaceIndex() == 1;
    const bool isBeaten = !dances && !opponentAI && !beatenClip.empty();
    const bool stops = dances || isBeaten;
    co_await Seconds(isBeaten ? 0.1f : dances ? 0.3f : Random::Shared().Range(0.7f, 1.0f));
    disableInput = true;
    if (stops) {
        allowMove = false;
        SpeedChangeRate = 8;  // comes to a stand before the course ends
        const auto* race = opponentAI ? nullptr : CorvalloManager::Instance();
        if (race && race->joystick) race->joystick->GameplayEndHideJoystick();  // it would lie over whoever cheers
    }
    co_await Seconds(stops ? 0.6f : 1);
    for (float time = 0; stops && !Grounded && time < 1; time += Clock::FrameTime()) co_await NextFrame();
    SetEnabled(false);
    if (dances) StartRoutine(Dance());
    if (isBeaten) StartRoutine(StandBeaten());
}

Routine ThirdPersonController::StandBeaten() {
    constexpr float TurnTime = 0.4f;  // seconds
    if (auto* clips = Get<ClipPlayer>()) clips->Play(beatenClip);
    const float yaw = Host()->Angles().y;
    for (float time = 0; time < TurnTime;) {
        co_await NextFrame();
        time += Clock::FrameTime();
        SetRotation(Quaternion::Euler(0, LerpAngle(yaw, 180, SmoothStep(0, 1, time / TurnTime)), 0));
    }
}

Routine ThirdPersonController::Dance() {
    constexpr float RiseTime = 0.5f;  // seconds
    if (_controller) _controller->SetEnabled(false);
    if (podium) podium->SetActive(true);
    if (auto* clips = Get<ClipPlayer>()) clips->Play(danceClip);
    const Vector3 ground = Position();
    for (float time = 0; time < RiseTime;) {
        co_await NextFrame();
        time += Clock::FrameTime();
        const float share = SmoothStep(0, 1, time / RiseTime);
        SetPosition(ground + Vector3::Up * (podiumHeight * share));
        SetRotation(Quaternion::Euler(0, 180 * share, 0));
    }
}
