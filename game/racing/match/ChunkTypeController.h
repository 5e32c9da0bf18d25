#pragma once
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/racing/match/ChunkType.h"

class ChunkFinish;

/// Two templates that never stand in the same level.
struct ChunkPair {
    engine::Ref<ChunkType> chunk1, chunk2;

    bool Contains(const ChunkType* chunk) const { return chunk1 == chunk || chunk2 == chunk; }
    ChunkType* GetPair(const ChunkType* chunk) const { return chunk1 == chunk ? chunk2 : chunk1; }
};

/// The road of the match race: lays out each level, follows both sides along it and knows which vehicle fits where.
class ChunkTypeController : public Utils::SceneSingleton<ChunkTypeController> {
public:
    /// The side's new current, previous and next chunk.
    using ChunkTypeEvent = engine::Event<ChunkType*, ChunkType*, ChunkType*>;

    static inline engine::Static<ChunkTypeEvent> ChunkTypeChangedEvent, OpponentChunkTypeChangedEvent;
    /// The next level begins with the chunk of this vehicle type; -1 = none.
    static inline engine::Static<int> LastUnlockedCarValue{-1};

    float perfectTolerance = 5;  ///< metres around the end of a chunk in which a swap is perfect
    engine::Ref<ChunkFinish> finishChunk;
    std::vector<ChunkPair> ignoreChunkPairs;

    Refs<ChunkType> AvailableChunks;  ///< the templates of the level
    Refs<ChunkType> chunks;           ///< the level: copies of them in order of the road

    // Where each side is. There is no previous chunk on the first one and no next on the last.
    engine::Ref<ChunkType> CurrentChunk, PreviousChunk, NextChunk;
    engine::Ref<ChunkType> OpponentCurrentChunk, OpponentPreviousChunk, OpponentNextChunk;

    /// Without any chunk that the player has a vehicle for there is no level.
    void GenerateChunks(bool useLegendary);
    void StartChunkAndSetPositions(CarType* startCar);

    // Each frame of the race; false once the side has passed the end.
    bool CheckPosition(CarType* carType);
    bool CheckOpponentPosition(CarType* carType);
    /// How much of the level lies behind a side; below 0 and above 1 outside of it.
    float GetLevelPercentage(bool forOpponent) const;

    /// The one that fits where the side is or soon will be.
    CarTypeEnum GetCurrentBestCar(bool forOpponent);
    /// Whether a swap to this vehicle is made in time and to the right type.
    bool CheckPerfectSwitch(const CarType* carType, bool forOpponent);
    /// Whether the vehicle is where chunks meet. `chunk`: the one it has to fit; null near the finish, where all do.
    bool CheckPerfectPosition(const CarType* carType, bool forOpponent, ChunkType*& chunk);
    /// Generous on the first levels.
    float PerfectTolerance() const;
    bool IsCloseEnough(const ChunkType* chunk, const engine::Vector3& position) const;
    bool IsCloseEnoughFinish(const ChunkType* chunk, const engine::Vector3& position) const;

    void OnCreate() override;

private:
    /// Everything that is kept about one side.
    struct Side {
        engine::Ref<ChunkType>&current, &previous, &next;
        int& index;  ///< of the current chunk
        engine::Vector3& position;
    };
    Side SideOf(bool forOpponent);
    /// False when it hasn't reached its next chunk.
    bool EnterNextChunk(const Side& side) const;

    // Laying out a level
    void SetUp();
    void FindOwnedTemplates(bool useLegendary);
    ChunkType* TakeFeaturedTemplate();
    void DrawTemplates(ChunkType* featured);
    void PlaceChunks(ChunkType* featured);
    ChunkType* AddCopy(ChunkType* original);
    Refs<ChunkType> IgnoredChunksFor(const ChunkType* chunk) const;

    Refs<ChunkType> chunksPool;  ///< all templates
    bool isReady = false;
    int currentLevel = 0;

    engine::Vector3 startLevelPos, endLevelPos;
    int maxLevelDistance = 0;  ///< metres
    int chunkIndex = 0, opponentChunkIndex = 0;
    engine::Vector3 currentPosition, opponentCurrentPosition;
};
