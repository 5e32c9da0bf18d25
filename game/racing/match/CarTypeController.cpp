/*
 * Runs the match race from the setup of a level to its end. OnCreate builds two matching sets of
 * vehicles, CreateLevel picks the types on offer and places both sides, and ButtonPlay starts the
 * race. From then on OnUpdate compares positions until GameEnd, and after a victory it also waits
 * for the roll-out. Swaps of both sides take the same path: look up the vehicle, check permission,
 * hand over the motion, count perfect swaps and raise the event.
 */
#include "game/racing/match/CarTypeController.h"

#include "engine/math/Random.h"
#include "game/core/flow/GameManager.h"
#include "game/economy/vehicle_store/CarSelectPanel.h"
#include "game/racing/match/CarType.h"
#include "game/racing/match/ChunkFinish.h"
#include "game/racing/match/ChunkTypeController.h"

using namespace engine;

void CarTypeController::OnCreate() {
    SceneSingleton::OnCreate();
    // Collected before the copies are made, so that this list holds none of the opponent's.
    for (auto* car : AllBelow<CarType>()) cars.push_back(car);
    for (CarTypeParams& params : carParams) params.isUnlocked = IsCarUnlocked(params.carType);
    // Each owned vehicle overwrites the one before, so the last owned one in the list remains.
    for (const auto& car : cars)
        if (IsCarUnlocked(car->carType)) UI::CarSelect::CarSelectPanel::ShowSliderOnID = int(car->carType);
    for (const auto& car : cars) {
        CarType* copy = Copy(car, opponentParent, Keep::World);
        copy->SetOpponent();
        opponentCars.push_back(copy);
        // Both start switched off; TakeOver enables the one that is driven.
        car->Disable(true);
        copy->Disable(true);
    }
    if (auto* game = GameManager::Instance()) {
        game->OnGameplayStart.Subscribe(this, &CarTypeController::HandleGameplayStart);
        game->OnGameplayStop.Subscribe(this, &CarTypeController::HandleGameplayStop);
    }
    ChunkTypeController::ChunkTypeChangedEvent.Subscribe(this, &CarTypeController::ChunkTypeChanged);
    ChunkTypeController::OpponentChunkTypeChangedEvent.Subscribe(this, &CarTypeController::OpponentChunkTypeChanged);
}

// Levels

int CarTypeController::ChunksLengthPerLevel() const {
    const int current = CurrentLevel();
    if (current == 0) return 3;
    if (current < 5) return Random::Shared().Range(4, 6);
    return current < 10 ? Random::Shared().Range(4, 7) : Random::Shared().Range(5, 8);
}

void CarTypeController::CreateLevel(bool useLegendary) {
    auto* road = ChunkTypeController::Instance();
    road->GenerateChunks(useLegendary);
    // Without a road the former lists and vehicles stay, and no LevelCreatedEvent is raised.
    if (road->chunks.empty()) return;
    AvailableCarTypes.clear();
    OpponentAvailableCarTypes.clear();
    AvailableCars.clear();
    AvailableCarSprites.clear();
    // One pass fills all four lists, which keeps their indexes in step. The opponent's type is
    // drawn separately and may differ from the player's for the same template.
    for (const auto& chunk : road->AvailableChunks) {
        const CarTypeEnum type = chunk->BestCarType();
        AvailableCarTypes.push_back(type);
        OpponentAvailableCarTypes.push_back(chunk->RandomBestCarType());
        AvailableCars.push_back(GetCar(type, false));
        AvailableCarSprites.push_back(GetSprite(type));
    }
    CurrentCarType = OpponentCurrentCarType = CarTypeEnum(-1);
    CurrentPerfects = OpponentCurrentPerfects = StartPerfectsCount;
    PlayerPosition = 1;
    OpponentPosition = 2;
    // Force is needed here: outside the race CanChange would refuse. Both vehicles must be chosen
    // before the road places them and before the event hands them out.
    ChangeCar(road->GetCurrentBestCar(false), true);
    ChangeOpponentCar(road->GetCurrentBestCar(true), true);
    road->StartChunkAndSetPositions(CurrentCar);
    LevelCreatedEvent.Raise(CurrentCar, OpponentCurrentCar, AvailableCars);
}

// Swapping vehicles

CarType* CarTypeController::GetCar(CarTypeEnum carType, bool forOpponent) const {
    for (const auto& car : forOpponent ? opponentCars : cars)
        if (car->carType == carType) return car;
    return nullptr;
}

bool CarTypeController::CanChange(CarTypeEnum current, CarTypeEnum next, bool force) const {
    return force || (IsGame && next != current);
}

/// `place`: where the first vehicle of a scene starts.
void CarTypeController::TakeOver(Ref<CarType>& current, CarType* next, Vector3 place) const {
    Quaternion rotation;
    float speed = 0;
    // The old vehicle's motion is read before it is disabled. That matters when a forced change
    // picks the vehicle already in use: it is switched off and then enabled again with the values
    // saved here.
    if (current) {
        place = current->LocalPosition();
        rotation = current->Rotation();
        speed = current->Velocity;
        current->Disable(true);
    }
    // A vehicle at (40, 2, 0) with speed 8 hands over (40, 0, 0) and speed 8, or keeps the height
    // of 2 if the reset is off.
    if (resetHeightAfterChange) place.y = 0;
    current = next;
    next->Enable(place, rotation, speed);
}

bool CarTypeController::CountSwap(const CarType* car, bool forOpponent, int& perfects) const {
    const bool isPerfect = ChunkTypeController::Instance()->CheckPerfectSwitch(car, forOpponent);
    // With a start value of 1, two perfect swaps in a row lead to 2 and 3, and the next imperfect
    // one returns to 1.
    perfects = isPerfect ? perfects + 1 : StartPerfectsCount;
    return isPerfect;
}

bool CarTypeController::ChangeCar(CarTypeEnum carType, bool force) {
    CarType* car = GetCar(carType, false);
    // An unknown type or a refused change leaves before anything is altered, so the streak of
    // perfect swaps survives it.
    if (!car || !CanChange(CurrentCarType, carType, force)) return false;
    CurrentCarType = carType;
    TakeOver(CurrentCar, car, {});
    const bool isPerfect = CountSwap(car, false, CurrentPerfects);
    CarTypeChangedEvent.Raise(car, isPerfect, CurrentPerfects);
    return true;
}

void CarTypeController::ChangeOpponentCar(CarTypeEnum carType, bool force) {
    CarType* car = GetCar(carType, true);
    if (!car || !CanChange(OpponentCurrentCarType, carType, force)) return;
    OpponentCurrentCarType = carType;
    // The place counts only for the opponent's first vehicle, 3 behind the player's start at 0.
    // Later ones take over where the last one was.
    TakeOver(OpponentCurrentCar, car, {-3, 0, 0});
    const bool isPerfect = CountSwap(car, true, OpponentCurrentPerfects);
    OpponentCarTypeChangedEvent.Raise(car, isPerfect, OpponentCurrentPerfects);
}

void CarTypeController::ChunkTypeChanged(ChunkType* chunk, ChunkType* previousChunk, ChunkType* nextChunk) {
    // There is no vehicle until the first ChangeCar, and chunk events may come earlier.
    if (CurrentCar) CurrentCar->RefreshChunkParameters(chunk, previousChunk, nextChunk);
}

// The race

void CarTypeController::ButtonPlay() {
    // Must be set before the routine starts, which ends at once when no race is on.
    IsGame = true;
    // All vehicles are started, not just the two in use, as any of them may be swapped in later.
    for (const auto& car : cars) car->StartGame();
    for (const auto& car : opponentCars) car->StartGame();
    const auto* road = ChunkTypeController::Instance();
    CurrentCar->RefreshChunkParameters(road->CurrentChunk, nullptr, road->NextChunk);
    OpponentCurrentCar->RefreshChunkParameters(road->OpponentCurrentChunk, nullptr, road->OpponentNextChunk);
    // False asks for the longer first wait of a race start, not the short one after a chunk
    // change.
    StartRoutine(OpponentRoutine(false), "OpponentRoutine");
    LevelStartedEvent.Raise(CurrentCar, OpponentCurrentCar, AvailableCars);
}

void CarTypeController::ButtonRestart() {
    GameManager::Instance()->ResetGameplay();
}

void CarTypeController::OnUpdate() {
    if (IsGame) FollowRace();
    // The flag is tested first because ChunkFinish has a winner to measure only after a victory.
    // While CheckPosition is true, the winner is still rolling.
    if (!IsFinishAnim || ChunkFinish::Instance()->CheckPosition()) return;
    IsFinishAnim = false;
    CurrentCar->EndGame();
    OpponentCurrentCar->EndGame();
    SetEnabled(false);
}

void CarTypeController::FollowRace() {
    // At equal positions the player counts as first.
    const bool isAhead = CurrentCar->WorldPosition().x >= OpponentCurrentCar->WorldPosition().x;
    PlayerPosition = isAhead ? 1 : 2;
    OpponentPosition = isAhead ? 2 : 1;
    auto* road = ChunkTypeController::Instance();
    // A false answer ends the race for that side. The player is asked first and so wins if both
    // get there in the same frame.
    if (!road->CheckPosition(CurrentCar))
        GameEnd(true);
    else if (!road->CheckOpponentPosition(OpponentCurrentCar))
        GameEnd(false);
}

void CarTypeController::GameEnd(bool victory) {
    // Cleared first, so that from here on only forced swaps get through.
    IsGame = false;
    ItsVictory = victory;
    StopRoutine("OpponentRoutine");
    OpponentCurrentCar->EndGame();
    if (victory) {
        // After a victory this component stays enabled, since OnUpdate has to stop the vehicle
        // near its platform. After a defeat both vehicles end at once.
        IsFinishAnim = true;
        CurrentCar->FinishAnim();
        ChunkFinish::Instance()->EnableChunk(CurrentCar, CurrentPerfects);
    } else {
        CurrentCar->EndGame();
        SetEnabled(false);
    }
    LevelEndedEvent.Raise(CurrentCar, OpponentCurrentCar, ItsVictory, CurrentLevel());
    GameManager::Instance()->EndGameplay();
}

DESCRIBE(CarTypeController, Component) {
    FIELDS(defaultUnlockedCars, resetHeightAfterChange, vehicleSpeed, opponentParent, carParams, StartPerfectsCount);
    OPERATIONS(ButtonPlay, ButtonRestart);
}
