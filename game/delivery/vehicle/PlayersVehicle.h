#pragma once
#include "engine/physics/Collider.h"
#include "game/delivery/vehicle/RailcarController.h"
#include "game/delivery/vehicle/TrainContainer.h"
#include "game/vehicles/VehicleLayers.h"

/// Null outside a delivery game.
inline TrainContainer* PlayersVehicle() {
    const auto* game = TrainGameManager::Instance();
    return game ? game->mainTrain.Get() : nullptr;
}

/// Its first unit: locomotive, truck, bus, plane or ship. Null while there is none.
inline RailcarController* PlayersFirstUnit() {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle ? vehicle->FirstUnit() : nullptr;
}

/// Whether what has entered a volume on the route is the body of the player's vehicle.
inline bool IsPlayersVehicle(const engine::Collider& other) {
    const TrainContainer* vehicle = PlayersVehicle();
    return vehicle && other.Host()->layer == VehicleLayers::CarLayerValue() && other.Above<TrainContainer>() == vehicle;
}
