#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"
#include "game/core/flow/StoredValue.h"
#include "game/level/Refs.h"
#include "game/racing/match/CarTypeParams.h"

class CarType;
class ChunkType;

/// Leads the match race: both sides drive by themselves, each in the vehicle type that it has chosen last.
/// Also keeps the level and which types the player owns.
class CarTypeController : public Utils::SceneSingleton<CarTypeController> {
public:
    /// The new vehicle, whether the swap was perfect, and how many in a row were.
    using CarTypeEvent = engine::Event<CarType*, bool, int>;
    /// The player's vehicle, the opponent's, and those that the level offers.
    using LevelEvent = engine::Event<CarType*, CarType*, const Refs<CarType>&>;
    /// The player's vehicle, the opponent's, whether the player won, and the level.
    using LevelEndEvent = engine::Event<CarType*, CarType*, bool, int>;

    static constexpr const char* CurrentPlayedLevelName = "cpl";
    static constexpr const char* CarProgressToNextUnlockName = "cptnu";
    static constexpr const char* CarUnlockedPrefsName = "cu";  ///< and the type's number

    static inline engine::Static<CarTypeEvent> CarTypeChangedEvent, OpponentCarTypeChangedEvent;
    static inline engine::Static<LevelEvent> LevelCreatedEvent, LevelStartedEvent;
    static inline engine::Static<LevelEndEvent> LevelEndedEvent;
    static inline engine::Static<engine::Event<CarTypeEnum>> CarUnlockedEvent;
    static inline engine::Static<int> PlayerPosition{1}, OpponentPosition{2};  ///< places in the race

    std::vector<CarTypeEnum> defaultUnlockedCars;
    bool resetHeightAfterChange = true;  ///< else a vehicle starts at the height of the one it replaces
    float vehicleSpeed = 10;             ///< m/s on a road that fits the vehicle
    engine::Ref<engine::SceneObject> opponentParent;
    std::vector<CarTypeParams> carParams;  ///< one for each type
    int StartPerfectsCount = 1;            ///< after a swap that isn't perfect

    Refs<CarType> cars, opponentCars;  ///< one of each type, in the same order

    // The level; the same template stands behind the same place in each list.
    std::vector<CarTypeEnum> AvailableCarTypes, OpponentAvailableCarTypes;
    Refs<CarType> AvailableCars;
    Refs<engine::Sprite> AvailableCarSprites;

    // The race. Type -1: none yet.
    CarTypeEnum CurrentCarType{-1}, OpponentCurrentCarType{-1};
    engine::Ref<CarType> CurrentCar, OpponentCurrentCar;
    int CurrentPerfects = 0, OpponentCurrentPerfects = 0;  ///< perfect swaps in a row
    bool IsGame = false;
    bool ItsVictory = false;
    bool IsFinishAnim = false;  ///< the winner rolls out to its platform

    float VehicleSpeed() const { return vehicleSpeed; }

    // Levels, from 0
    int CurrentLevel() const { return level.ValueInt(); }
    void SetCurrentLevel(int now) { level.SetInt(now); }
    int UniqueChunksPerLevel() const { return CurrentLevel() <= 1 ? 2 : 3; }
    /// Drawn anew at each reading.
    int ChunksLengthPerLevel() const;
    /// Puts both sides at the start of a new level.
    void CreateLevel(bool useLegendary);

    /// Without force only during the race, and only another type.
    bool ChangeCar(CarTypeEnum carType, bool force);
    void ChangeOpponentCar(CarTypeEnum carType, bool force);
    CarType* GetCar(CarTypeEnum carType, bool forOpponent) const;
    /// Any type that the level offers but the best one, unless chance wants that.
    CarTypeEnum GetRandomOpponentCarType(float chanceToBest_0_1, CarTypeEnum bestTypeEnum) const;

    void ButtonPlay();
    void ButtonRestart();

    // Owned vehicles
    bool IsCarUnlocked(CarTypeEnum carType) const;
    bool IsAnyCarUnlocked(const std::vector<CarTypeEnum>& carTypes) const;
    bool CanUnlockAnyCar() const { return FirstLockedCar() != nullptr; }
    int UnlockedLevelsCount() const;
    /// -1 for a type without a price.
    int GetCoinsPrice(CarTypeEnum carType) const;
    engine::Sprite* GetSprite(CarTypeEnum carType) const;
    /// Of the vehicle that is unlocked next; null when all are.
    engine::Sprite* GetNextCarSprite() const;
    void UnlockCar(CarTypeEnum carType);
    void UnlockFirstLockedCar();
    void UnlockCarByVideo(CarTypeEnum carType);
    void UnlockCarByVideoSuccess();
    void CancelUnlockCarByVideo();

    /// Towards the next vehicle, which is unlocked at 1.
    float CurrentProgress_0_1() { return progress.ValueFloat(); }
    void SetCurrentProgress_0_1(float now);
    /// What a victory on that level adds.
    static float AddLevelProgress_0_1(int level);

    void OnCreate() override;
    void OnStart() override { CreateLevel(false); }
    void OnUpdate() override;

private:
    void HandleGameplayStart() { ButtonPlay(); }
    void HandleGameplayStop() { IsGame = false; }
    void ChunkTypeChanged(ChunkType* chunk, ChunkType* previousChunk, ChunkType* nextChunk);
    void OpponentChunkTypeChanged(ChunkType* chunk, ChunkType* previousChunk, ChunkType* nextChunk);

    bool CanChange(CarTypeEnum current, CarTypeEnum next, bool force) const;
    void TakeOver(engine::Ref<CarType>& current, CarType* next, engine::Vector3 place) const;
    /// Whether the swap was perfect.
    bool CountSwap(const CarType* car, bool forOpponent, int& perfects) const;

    void FollowRace();
    void GameEnd(bool victory);

    // What the opponent does
    engine::Routine OpponentRoutine(bool itsNewChunk);
    float FirstOpponentWait(bool itsNewChunk) const;
    float SwitchOpponentCar();

    const CarTypeParams* FindParams(CarTypeEnum carType) const;
    CarType* FirstLockedCar() const;

    mutable StoredValue level{CurrentPlayedLevelName, 0};
    StoredValue progress{CarProgressToNextUnlockName, 0.0f};
    int unlockCarVideoID = -1;  ///< the type that a video is being watched for; -1 = none
};
