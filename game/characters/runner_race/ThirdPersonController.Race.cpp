/*
 * Covers a runner's part in the race: its identity and place, what it runs into, how it gets back
 * on the course and how it finishes. TakeIdentity gives an opponent the variant of its way, which
 * Respawn uses again to fetch the points. Respawn is called by triggers and by CheckIfStuck, and
 * resets the movement through StartAfresh. Once finishReached is set, neither a respawn nor a
 * second finish goes through.
 */
#include "game/characters/runner_race/ThirdPersonController.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioClip.h"
#include "engine/math/Random.h"
#include "engine/physics/CharacterController.h"
#include "game/characters/runner_race/CorvalloManager.h"
#include "game/characters/runner_race/CorvalloOpponentsManager.h"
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
        // The counter is read before it is raised: at 4, this runner gets variant 4 and ID 5, and
        // the next one variant 5. GetPath wraps variants beyond the number of ways.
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
    // The manager is remembered so that OnDestroy takes the runner off the same count it was added
    // to.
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
    // The new place is stored before the event goes out, so the field is already up to date when
    // handlers run.
    const int before = std::exchange(_currentPlaceIndex, place);
    if (before != place) OnPositionChangeEvent.Raise(before, place);
}

void ThirdPersonController::ReportProgress() {
    // After a report six updates are passed over and the seventh reports again.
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
        if (!motion || motion->IsPlaying()) ragdollController->Stumble(1);
        return;
    }
    if (tag != characterTag) return;
    const auto* runner = other.Get<ThirdPersonController>();
    // An opponent that touches the player goes down; two opponents just bump into each other.
    if (opponentAI && ragdollController && runner && !runner->opponentAI) ragdollController->Stumble(1);

    // The one-second rest limits the sound alone; the stumbles above are not held back by it.
    if (Clock::Time() - lastContactTime < 1) return;
    lastContactTime = Clock::Time();
    if (runner && !contactAudioClips.empty()) PlayHere(*Quorvane::PickRandom(contactAudioClips));
}

void ThirdPersonController::PlayStumbleSfx() {
    if (stumbleAudioClips.empty() || Clock::Time() < allowNextStumbleSfxTime) return;
    lastStumbleIndex = DrawOther(stumbleAudioClips.size(), lastStumbleIndex);
    AudioClip& clip = *stumbleAudioClips[lastStumbleIndex];
    PlayHere(&clip);
    // After a clip of 0.8 seconds started at 10.0, the next may sound from 10.8 on, so these clips
    // do not pile up.
    allowNextStumbleSfxTime = Clock::Time() + clip.Length();
}

// Back on the way

void ThirdPersonController::CheckIfStuck() {
    static constexpr float StuckThreshold = 0.075f;  // metres
    static constexpr float StuckDuration = 2.5f;     // seconds
    const bool wantsAhead = opponentAI || _input->move.y != 0;
    // _lastPosition is an anchor, not the place in the last frame: at 0.01 metres a frame the
    // runner is 0.08 away after eight frames and counts as moving.
    if (!wantsAhead || Distance(_lastPosition, Position()) >= StuckThreshold) {
        _stuckTimer = 0;
        _lastPosition = Position();
        return;
    }
    _stuckTimer += Clock::FrameTime();
    if (_stuckTimer < StuckDuration) return;
    Respawn();
    // Respawn may refuse, and the timer starts over either way, so the next try is another 2.5
    // seconds off.
    _stuckTimer = 0;
}

void ThirdPersonController::Respawn() {
    const auto* race = CorvalloManager::Instance();
    const auto* paths = SpawnPointsController::Instance();
    if (finishReached || !allowToRespawn || !_controller) return;
    // With a race manager present, the player comes back only while the forward button is held.
    if (!opponentAI && race && !race->IsForwardButtonDown()) return;

    if (ragdollController) ragdollController->StopStumble();
    // The controller is off while the position is set directly, and on again before the runner
    // next moves.
    _controller->SetEnabled(false);
    if (opponentAI)
        SetPosition(GetPositionOfClosestWaypointBehindOfAITransform());
    else if (paths)
        SetPosition(paths->GetClosestSpawnPointForPlayer(Position()));
    _controller->SetEnabled(true);
    StartAfresh();

    if (opponentAI) {
        if (paths) _waypoints = paths->GetPath(AIPathVariant);
        // Faces along the world's z, in which the course runs.
        SetRotation(Quaternion::Identity);
    } else if (auto* camera = CameraMove::Instance()) {
        camera->HardSetPositionTo(Position());
    }
}

void ThirdPersonController::StartAfresh() {
    // The runner comes back at full sprint instead of speeding up from a stand. The waypoint index
    // is left alone, because an opponent is placed at the point just before it.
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
    // The last ranking may be some frames old, or that of the player's arrival.
    if (auto* opponents = CorvalloOpponentsManager::Instance()) opponents->SetPlayerPositions();
    if (opponentAI) {
        if (auto* page = ResultScreenManager::Instance()) page->UpdatePlacesOnResultPage();
        return;
    }
    if (auto* camera = CameraMove::Instance()) camera->updatePos = false;
    if (race) race->AddFinishPoints();
}

Routine ThirdPersonController::EndRun() {
    // Steering lasts another 0.7 to 1 second. In the second after that GetAIInput gives zero, but
    // ReadInput keeps an opponent's magnitude at 1, so it runs straight on until the component is
    // switched off.
    co_await Seconds(Random::Shared().Range(0.7f, 1.0f));
    disableInput = true;
    co_await Seconds(1);
    SetEnabled(false);
}
