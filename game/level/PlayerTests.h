#pragma once
#include "engine/physics/Collider.h"
#include "game/core/edition/ProjectTypeHelper.h"

class RearWheelDrive;

// How the things of a level recognise who touches them.

bool IsOnCarLayer(const engine::Collider& other);
/// The vehicle that a shape belongs to, or null.
RearWheelDrive* VehicleOf(const engine::Collider& other);
/// The main body of the vehicle or rider that a shape belongs to, or null.
engine::Body* PlayerBodyOf(const engine::Collider& other);
/// The rider, or the vehicle where nobody rides it.
bool IsRiderOrEmptyVehicle(const engine::Collider& other);
