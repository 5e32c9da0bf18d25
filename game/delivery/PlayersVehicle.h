#pragma once
#include "engine/physics/Collider.h"
#include "game/delivery/TrainContainer.h"
#include "game/vehicles/car/RearWheelDrive.h"

/// Null outside a delivery game.
inline TrainContainer* PlayersVehicle() {
    const auto* game = TrainGameManager::Instance();
    return game ? game->mainTrain.Get() : nullptr;
}

/// Whether what has entered a volume on the route is the body of the player's vehicle.
inline bool IsPlayersVehicle(const engine::Collider& other) {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle && other.Host()->layer == RearWheelDrive::CarLayerValue() &&
           other.Above<TrainContainer>() == vehicle;
}
