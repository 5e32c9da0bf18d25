/*
 * Moves a racer on once its road has ended, one step for each call from OnLateUpdate. With end
 * positions, the first step claims a spot and stores speed and distance, later steps close in on
 * it, and on arrival the vehicle turns round. Without them the holder coasts on at the last
 * measured velocity, which stays fixed because OnLateUpdate returns before it measures again.
 */
#include "engine/core/Clock.h"
#include "engine/physics/Body.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/GameplayEndPositions.h"

using namespace engine;

static constexpr float Arrived = 0.1f;     ///< metres from the end position
static constexpr float BrakingWay = 0.2f;  ///< share of the way to the end position

void BaseAnimController::DriveOnAfterEnd() {
    if (!GameplayEndPositions::IsAvailable)
        CoastOn();
    else if (playerObject)
        DriveToEndPosition();
}

void BaseAnimController::DriveToEndPosition() {
    const Vector3 place = playerObject->Position();
    if (!isGameplayEndPositionReady) {
        isGameplayEndPositionReady = true;
        gameplayEndPosition = GameplayEndPositions::Instance()->GetPositionForOpponent(false);
        // The point where the vehicle left the road; ReachEndPosition later turns it to face back
        // there.
        gameplayEndLookAt = place;
        gameplayEndMagnitude = GameplayVelocity.Length();
        gameplayEndTotalDistance = Distance(place, gameplayEndPosition);
        if (itsPlayer()) OnGameplayEndPositionReadyStaticEvent.Raise();
    }
    const float distance = Distance(place, gameplayEndPosition);
    if (distance <= Arrived) return ReachEndPosition();
    // With 50 metres in total the last 10 are braked, so 5 metres before the spot the speed is
    // halved.
    const float slowing = std::min(distance / (BrakingWay * gameplayEndTotalDistance), 1.0f);
    playerObject->SetPosition(
        MoveToward(place, gameplayEndPosition, gameplayEndMagnitude * slowing * Clock::FrameTime()));
}

void BaseAnimController::ReachEndPosition() {
    // Runs each frame after the arrival, but the exchange lets the event out once.
    if (!std::exchange(isGameplayEndAnimFired, true)) {
        canRotateToDirection = false;
        const auto* race = GameplayAnimController::Instance();
        // An opponent in place 2 has won against a player in place 3.
        const bool isWon =
            itsPlayer() ? CurrentPlaceIndex() == 1 : race && CurrentPlaceIndex() < race->CurrentPlaceIndex();
        OnMetaAnimStartEvent.Raise(isWon, CurrentPlaceIndex());
    }
    // After a lost race physics hold the vehicle: it stays on its wheels.
    if (auto* body = itsPlayer() ? playerObject->Get<Body>() : nullptr)
        body->frozen = Freeze::RotationX | Freeze::RotationZ;
    if (!GameplayEndPositions::Instance()->CanPlayersLookAtMetaOnEnd()) return;
    const Quaternion back = Quaternion::Look(gameplayEndLookAt - playerObject->Position(), playerParent->Up());
    playerObject->SetRotation(Blend(playerObject->Rotation(), back, ExpDecayFactor(targetRotLerpSpeed)));
}

void BaseAnimController::CoastOn() {
    const bool isOnRoad = gameAnim && (gameAnim->IsPlaying(gameEndAnimName) || gameAnim->IsPlaying(gameAnimName));
    if (isOnRoad || Distance(Position(), playerParent->Position()) >= endDistanceAfterAnim) return;
    playerParent->SetPosition(playerParent->Position() + GameplayVelocity * Clock::FrameTime());
}
