#pragma once
#include "engine/math/Vector.h"

/// How the player's current vehicle moves, or its rider once he flies by himself. At rest in the origin without one.
struct VehicleMotion {
    static constexpr float minVelocityMagnitude = 0.5f;  ///< metres per second that count as standing

    static engine::Vector3 Velocity();
    static engine::Vector3 AngularVelocity();
    static engine::Vector3 WorldPos();
    static bool IsMinVelocityReached() { return Velocity().Length() <= minVelocityMagnitude; }
    static bool IsMinVelocityTwiceReached() { return Velocity().Length() <= minVelocityMagnitude * 2; }
    /// From the player's own axes to the world's.
    static engine::Vector3 ConvertCurrentPlayerPosToForce(const engine::Vector3& vector);
};
