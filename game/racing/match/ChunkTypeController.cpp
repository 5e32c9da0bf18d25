/*
 * Follows player and opponent along the finished road and judges their vehicle swaps. After
 * GenerateChunks, StartChunkAndSetPositions fixes start and end; then CheckPosition and
 * CheckOpponentPosition store each side's place and move it on to its next chunk. Both sides share
 * this logic through SideOf, but only the player's moves start and stop chunk effects. The swap
 * checks look at how near a side is to the ends of its previous, current and next chunk.
 */
#include "game/racing/match/ChunkTypeController.h"

#include "game/racing/match/CarType.h"
#include "game/racing/match/ChunkFinish.h"
#include "game/vehicles/hud/DistanceManager.h"

using namespace engine;

void ChunkTypeController::OnCreate() {
    SceneSingleton::OnCreate();
    SetUp();
}

void ChunkTypeController::StartChunkAndSetPositions(CarType* startCar) {
    startLevelPos = chunks.front()->StartPosition();
    // Distance counts from the vehicle, not from the start of the road: with the vehicle at 0 and
    // the road's end at 285, the level is 285 m long.
    startLevelPos.x = startCar->WorldPosition().x;
    endLevelPos = chunks.back()->EndPosition();
    maxLevelDistance = RoundToInt(endLevelPos.x - startLevelPos.x);
    if (auto* meter = DistanceManager::Instance()) {
        std::vector<float> borders;
        // The end of the last chunk is the finish and gets no marker: five chunks have four
        // borders.
        for (size_t i = 0; i + 1 < chunks.size(); ++i) borders.push_back(chunks[i]->EndPosition().x);
        meter->SetMarkers(borders, float(maxLevelDistance));
    }
    CurrentChunk->StartChunk(startCar);
}

// Along the road

ChunkTypeController::Side ChunkTypeController::SideOf(bool forOpponent) {
    // The result refers to the controller's own members, so whatever EnterNextChunk writes through
    // it changes the side itself.
    if (forOpponent)
        return {OpponentCurrentChunk, OpponentPreviousChunk, OpponentNextChunk, opponentChunkIndex,
                opponentCurrentPosition};
    return {CurrentChunk, PreviousChunk, NextChunk, chunkIndex, currentPosition};
}

bool ChunkTypeController::EnterNextChunk(const Side& side) const {
    if (!side.next || !side.next->ItsOn(side.position)) return false;
    side.previous = side.current;
    side.current = side.next;
    // With three chunks, a side at index 0 moves to 1 and its next chunk is chunks[2]; after
    // another move there is none. One call moves a side by one chunk at most.
    const size_t next = ++side.index + 1;
    side.next = next < chunks.size() ? chunks[next] : nullptr;
    return true;
}

bool ChunkTypeController::CheckPosition(CarType* carType) {
    currentPosition = carType->WorldPosition();
    if (auto* meter = DistanceManager::Instance())
        meter->SetDistance(RoundToInt(currentPosition.x - startLevelPos.x), maxLevelDistance);
    // Only the last chunk has no next one, so passing its end means the finish.
    if (!NextChunk && CurrentChunk->ItsBehind(currentPosition)) {
        CurrentChunk->StopChunk();
        return false;
    }
    if (EnterNextChunk(SideOf(false))) {
        // EnterNextChunk has already moved the side on, so the chunk just left is now the previous
        // one. Its effects stop before the new ones start, and listeners hear of the change after
        // both.
        PreviousChunk->StopChunk();
        CurrentChunk->StartChunk(carType);
        ChunkTypeChangedEvent.Raise(CurrentChunk, PreviousChunk, NextChunk);
    } else {
        CurrentChunk->UpdateParticles(carType);
    }
    return true;
}

bool ChunkTypeController::CheckOpponentPosition(CarType* carType) {
    opponentCurrentPosition = carType->WorldPosition();
    if (auto* meter = DistanceManager::Instance())
        meter->SetOpponentDistance(RoundToInt(opponentCurrentPosition.x - startLevelPos.x), maxLevelDistance);
    if (!OpponentNextChunk && OpponentCurrentChunk->ItsBehind(opponentCurrentPosition)) {
        CurrentChunk->StopChunk();  // the race is over for the player, too
        return false;
    }
    if (EnterNextChunk(SideOf(true)))
        OpponentChunkTypeChangedEvent.Raise(OpponentCurrentChunk, OpponentPreviousChunk, OpponentNextChunk);
    return true;
}

float ChunkTypeController::GetLevelPercentage(bool forOpponent) const {
    const float x = forOpponent ? opponentCurrentPosition.x : currentPosition.x;
    // Uses the place stored by the last position check: from 0 to 200, a side at 50 gives 0.25.
    return (x - startLevelPos.x) / (endLevelPos.x - startLevelPos.x);
}

// Which vehicle fits

float ChunkTypeController::PerfectTolerance() const {
    // With the default of 5 m this gives 7.5 m on level 4, 6.5 m on level 6 and 5 m on level 9.
    return perfectTolerance * Lerp(1.5f, 1, float(currentLevel - 4) / 5);
}

static bool IsNearEnd(const ChunkType* chunk, const Vector3& position, float reach) {
    // Counts along the road only, on both sides of the end. A missing chunk is never near, so
    // callers can pass a null previous or next one.
    return chunk && std::fabs(chunk->EndPosition().x - position.x) <= reach;
}

bool ChunkTypeController::IsCloseEnough(const ChunkType* chunk, const Vector3& position) const {
    return IsNearEnd(chunk, position, PerfectTolerance());
}

bool ChunkTypeController::IsCloseEnoughFinish(const ChunkType* chunk, const Vector3& position) const {
    // Wider than at other borders and the same on every level: 8.75 m with the default.
    return IsNearEnd(chunk, position, 1.75f * perfectTolerance);
}

static CarTypeEnum BestCarOf(ChunkType& chunk, bool forOpponent) {
    return forOpponent ? chunk.RandomBestCarType() : chunk.BestCarType();
}

CarTypeEnum ChunkTypeController::GetCurrentBestCar(bool forOpponent) {
    const Side side = SideOf(forOpponent);
    // On a short chunk both of its ends can be near; then the side counts as just arrived and the
    // current chunk decides. Being near the end of the next chunk goes before that.
    const bool isLeaving = IsCloseEnough(side.next, side.position) ||
                           (IsCloseEnough(side.current, side.position) && !IsCloseEnough(side.previous, side.position));
    return BestCarOf(side.next && isLeaving ? *side.next : *side.current, forOpponent);
}

bool ChunkTypeController::CheckPerfectPosition(const CarType* carType, bool forOpponent, ChunkType*& chunk) {
    const Side side = SideOf(forOpponent);
    const Vector3 position = carType->WorldPosition();
    chunk = nullptr;
    // True with a null chunk is the sign for the finish, where CheckPerfectSwitch accepts every
    // vehicle.
    if (!side.next && IsCloseEnoughFinish(side.current, position)) return true;
    if (IsCloseEnough(side.next, position))
        chunk = side.next;
    else if (IsCloseEnough(side.previous, position))
        chunk = side.current;
    else if (IsCloseEnough(side.current, position))
        chunk = side.next;
    return chunk;
}

bool ChunkTypeController::CheckPerfectSwitch(const CarType* carType, bool forOpponent) {
    ChunkType* chunk = nullptr;
    if (!CheckPerfectPosition(carType, forOpponent, chunk)) return false;
    return !chunk || carType->MyCarType() == BestCarOf(*chunk, forOpponent);
}

DESCRIBE(ChunkPair) {
    FIELDS(chunk1, chunk2);
}
DESCRIBE(ChunkTypeController, Component) {
    FIELDS(perfectTolerance, finishChunk, ignoreChunkPairs);
}
