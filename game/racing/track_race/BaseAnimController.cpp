/*
 * Takes a racer through its race: it sets the racer on the road clip, plays the clip, reads the
 * progress back from it and ends the run at the end of the road or after a crash. OnCreate
 * subscribes to the start of the game, OnStart puts the component to sleep, and GameplayStart
 * wakes it for the player. From then on OnLateUpdate turns the vehicle, checks for the finish,
 * adjusts the speed and measures, in that order. OnAnimStop settles whether the racer counts as
 * finished or as destroyed.
 */
#include "game/racing/track_race/BaseAnimController.h"

#include "engine/core/Clock.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/menus/PlayerNameInputLabel.h"
#include "game/racing/match/OpponentNames.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/GameplayEndPositions.h"
#include "game/racing/track_race/OpponentIndicatorController.h"
#include "game/racing/track_race/PlaceListIndicatorGame.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/cameras/CameraMove.h"

using namespace engine;

static constexpr float FinishProgress = 0.9995f;
static constexpr float NotFinished = -999;

/// Where the player starts; later on the road after a revive.
static float PlayerStart(const BaseAnimController& racer) {
    return racer.startTime + (ReviveController::ItsRevive ? ReviveController::ReviveTime.Value() : 0);
}

void BaseAnimController::OnCreate() {
    if (!playerParent) playerParent = Host();
    if (gameAnim) gameAnim->playOnActivate = false;
    // Puts the player in its place on the road before the run begins.
    if (itsPlayer()) PoseAt(PlayerStart(*this));
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &BaseAnimController::GameplayStart);
        game->OnGameplayStop.Subscribe(this, &BaseAnimController::GameplayStop);
    }
}

/// Waits for the run from then on.
void BaseAnimController::OnStart() {
    // A looping clip would carry the racer back to the start of the road. RoadClip is null without
    // a gameAnim, so that needs no check of its own.
    if (ClipState* road = RoadClip()) road->wrap = gameAnim->wrap = WrapMode::Once;
    // Racers that come the other way get no name and no place indicator, and don't add to the
    // number of places.
    if (!itsBackwards()) Identify();
    isPlayingAnim = false;
    SetEnabled(false);
}

void BaseAnimController::Identify() {
    auto* names = OpponentNames::Instance();
    if (itsPlayer()) {
        PlayerParams = {names ? names->RegionFlag() : nullptr, PlayerNameInputLabel::GetPlayerName()};
        PlayerNameInputLabel::OnPlayerNameChanged.Subscribe(this, &BaseAnimController::PlyerNameChanged);
    } else if (const auto* before = OpponentIndicatorController::GetRevivedIdentity(ObjectName())) {
        // An identity kept from before a revive goes ahead of a new one.
        PlayerParams = *before;
    } else if (names) {
        PlayerParams = names->GetCachedOpponentParams();
    }
    gamePlaceIndicator = Below<PlaceListIndicatorGame>();
    if (gamePlaceIndicator) gamePlaceIndicator->Init(this);
    if (auto* race = GameplayAnimController::Instance()) ++race->AllPlaceIndex;
}

// The road clip

float BaseAnimController::AnimLength() const {
    const ClipState* road = RoadClip();
    // Read once and kept: a clip of 100 seconds whose road ends at 0.9 gives 90. Without a clip
    // the -1 stays, so a later call tries again, and the caller gets 0.
    if (animLength < 0 && road) animLength = road->Length() * endTimeNormalized;
    return std::max(animLength, 0.0f);
}

float BaseAnimController::startTimeNormalized() const {
    return AnimLength() > 0 ? startTime / AnimLength() : 0;
}

void BaseAnimController::PoseAt(float clipTime) {
    ClipState* road = RoadClip();
    if (!road) return;
    road->SetTime(clipTime);
    gameAnim->Play(gameAnimName);
    // Sample applies the pose at once, so the stop right after it leaves the racer standing there.
    gameAnim->Sample();
    gameAnim->Stop();
}

void BaseAnimController::PlayFrom(float clipTime) {
    ClipState* road = RoadClip();
    if (!road) return;
    road->SetTime(clipTime);
    ApplySpeedToClip();
    gameAnim->Play(gameAnimName);
}

void BaseAnimController::ApplySpeedToClip() {
    // A negative speed runs the clip from its end toward its start.
    if (ClipState* road = RoadClip()) road->speed = itsBackwards() ? -gameplayAnimSpeed : gameplayAnimSpeed;
}

void BaseAnimController::GetAnimTimes() {
    const ClipState* road = RoadClip();
    if (!road) return;
    CurrentTime = road->Time() - startTime;
    // With the road ending at 0.9, a clip at 0.45 is halfway, 0.5.
    CurrentNormalizedTime = CurrentNormalizedTimeIgnoredStartTime = road->NormalizedTime() / endTimeNormalized;
    const auto* race = GameplayAnimController::Instance();
    if (!race || race->startTime <= 0.001f) return;
    const float start = race->startTimeNormalized();  // the player's for all, so that progress can be compared
    // Stretches the rest of the road to 0 to 1: with the player starting at 0.1, a progress of 0.5
    // becomes about 0.44. The start is a share of AnimLength, so both values already use the same
    // scale.
    CurrentNormalizedTime = (CurrentNormalizedTime - start) / (1 - start);
}

// The race

void BaseAnimController::TakeLastChildAsPlayer() {
    if (!playerObject) playerObject = playerParent->Child(playerParent->ChildCount() - 1);
}

void BaseAnimController::GameplayStart() {
    TakeLastChildAsPlayer();
    if (itsPlayer()) ReadPlayerSpeeds();
    // Needs the vehicle found above. Without it the first measurement would compare with an empty
    // pose and give a false jump in velocity.
    RememberPoses();
    if (itsPlayer()) {
        // The player sets off from a standstill; the change flag raised below makes
        // ApproachTargetSpeed bring it up to its target.
        gameplayAnimSpeed = 0;
        RefreshSpeedShares();
        PlayFrom(PlayerStart(*this));
    }
    if (ClipState* end = gameAnim ? gameAnim->State(gameEndAnimName) : nullptr) end->speed = gameplayAnimSpeed;
    isGameplaySpeedChanging = true;
    // A start time that is already set is kept, so a second call doesn't restart the race time.
    if (startRaceTime <= 0) {
        startRaceTime = float(Clock::LevelTime());
        endRaceTime = -1;
    }
    isPlayingAnim = true;
    // Opponents are marked as racing, but here they are neither enabled nor announced.
    if (itsOpponent()) return;

    SetEnabled(true);
    OnAnimStartEvent.Raise(this);
    const float range = gameplayMaxSpeed - gameplayMinSpeed;
    OnAnimStartStaticEvent.Raise(gameplayTargetSpeed,
                                 range != 0 ? (gameplayTargetSpeed - gameplayMinSpeed) / range : 0);
}

void BaseAnimController::ReadPlayerSpeeds() {
    const auto* race = GameplayAnimController::Instance();
    if (!race) return;
    gameplayTargetAcceleration = race->GetAnimationAcceleration();
    gameplayMinSpeed = race->GetMinAnimationSpeed(false);
    gameplayAverageSpeed = race->GetAverageAnimationSpeed(false);
    gameplayMaxSpeed = race->GetMaxAnimationSpeed(false, false);
    gameplayTargetSpeed = currentGameplayTargetSpeed = race->GetAnimationSpeed();
}

void BaseAnimController::OnPlayerCrashed() {
    if (isPlayingAnim) OnAnimStop(false);
}

void BaseAnimController::OnAnimStop(bool gameWinStatus) {
    // OnLateUpdate calls this in every frame after the finish; only the first call gets past this
    // line.
    if (!isPlayingAnim) return;
    if (itsOpponent() && gamePlaceIndicator) gamePlaceIndicator->DisableObject();
    const auto* race = GameplayAnimController::Instance();
    FinishTime = gameWinStatus && race ? race->RaceTimer() : NotFinished;
    IsLevelEnd = gameWinStatus;
    isDestroyed = !gameWinStatus;
    isPlayingAnim = isGameplaySpeedChanging = false;
    endRaceTime = float(Clock::LevelTime());

    ClipState* end = gameAnim ? gameAnim->State(gameEndAnimName) : nullptr;
    // With end positions, DriveToEndPosition moves the vehicle itself, so the end clip is left out
    // and the road clip stopped.
    if (gameWinStatus && end && !GameplayEndPositions::IsAvailable) {
        end->speed = gameplayAnimSpeed;
        gameAnim->Queue(gameEndAnimName);
    } else if (gameAnim) {
        gameAnim->Stop(gameAnimName);
    }
    OnAnimStopEvent.Raise(this);
    if (itsOpponent()) return;
    if (auto* camera = CameraMove::Instance()) camera->updatePos = false;
    OnAnimStopStaticEvent.Raise();
}

void BaseAnimController::OnLateUpdate() {
    UpdatePlayerRotation();
    if (isPlayingAnim) GetAnimTimes();
    // Who comes the other way may start at the end of the road.
    if (IsLevelEnd || (CurrentNormalizedTime >= FinishProgress && !itsBackwards())) {
        OnAnimStop(true);
        // MeasureVelocities isn't reached on this path, so the poses are stored here. It has to
        // happen before DriveOnAfterEnd moves the vehicle, because UpdatePlayerRotation takes its
        // way from that move in the next frame.
        RememberPoses();
        DriveOnAfterEnd();
        return;
    }
    // Slope and bend come before ApproachTargetSpeed, which reads the target that they change.
    if (itsPlayer()) NoticeSlope();
    UpdateLateralSpeedCompensation();
    ApproachTargetSpeed();
    if (itsPlayer()) MeasurePitch();
    MeasureVelocities();
}

// The place

void BaseAnimController::SetCurrentPlaceIndex(int now) {
    if (now == place) return;
    const int before = std::exchange(place, now);
    OnPositionChangeEvent.Raise(before, now);
}

float BaseAnimController::CurrentNormalizedTimeOrRaceTimeForPositioning() const {
    // A racer stopped at 0.6 gets -0.4 and so falls behind those still on the road.
    if (IsDestroyed()) return CurrentNormalizedTime - 1;
    // Race times of 80 and 85 seconds give 9919 and 9914, so the quicker one leads, and both are
    // far above the progress of a racer still driving.
    return IsLevelEnd ? 9999 - CurrentRaceTime() : CurrentNormalizedTime;
}

float BaseAnimController::CurrentDistance() const {
    const auto* race = GameplayAnimController::Instance();
    // The finish already counts at 0.9995, so a finished racer is given the full distance.
    return race ? race->AnimDistance() * (IsLevelEnd ? 1 : CurrentNormalizedTime) : 0;
}

float BaseAnimController::CurrentRaceTime() const {
    // Until an end time is set the clock runs on; afterwards the result stays fixed.
    return (endRaceTime < 0 ? float(Clock::LevelTime()) : endRaceTime) - startRaceTime;
}

DESCRIBE(BaseAnimController, Component) {
    FIELDS(startTime, endTimeNormalized, gameAnim, gameAnimName, customCameraAnimName, gameEndAnimName, itsBackwardsNew,
           playerParent, playerSpawnLocalPos, playerObject, forwardIsBack, endDistanceAfterAnim, canRotateToDirection,
           lockRotationX, lockRotationY, lockRotationZ, targetRotLerpSpeed, tresholdPosToSetRot, clampInAxisY,
           rotateMaxAxisY, rotateUseAxisZ, rotateMultiplierAxisZ, rotateMaxAxisZ, useLateralSpeedCompensation,
           lateralCompFactor, lateralCompUpLerpSpeed, lateralCompDownLerpSpeed, lateralCompMaxMultiplier);
    OPERATIONS(SlowDown);
}
