#pragma once
#include <cstdint>

/// The vehicles of the match race. The numbers are stored, the names go to analytics; -1 is no vehicle.
// clang-format off
enum class CarTypeEnum : int32_t {
    Mustang, Jeep, Snowmobile, MoonRover, Tank, Train, FormulaF1, Cessna, Boat, MonsterTruck,
    Porche, Lambo, YellowJeep, Hummer, SnowWRC, SnowOldCar, MarsRover, Ufo, TankWheels, TankJeep,
    TrainSteam, TrainSpeed, Nascar, Dragster, Helicopter, Jetplane, Yacht, Submarine, MonsterBus, MonsterFlameTruck
};
// clang-format on
