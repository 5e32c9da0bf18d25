#pragma once
#include "game/vehicles/car_2d/Car2D.h"

/// A 2D car that is launched from the sling. Its shot ends when it lies still after its first hit.
class CarSlingshotController : public Car2D {
public:
    Refs<engine::Collider2D> wheelColliders;

    int longestRoll = 15;  ///< seconds after the first hit
    bool tapEnds = false;  ///< a tap after the first hit ends the shot: nobody has to wait for a car that rolls out

    float boostFactor = 0;
    bool freeze = false;  ///< held in the band

    engine::Vector3 MyPosition() const { return Position(); }
    /// Takes the wheels along.
    void SetMyPosition(const engine::Vector3& position);
    void SetVehicleParameters(int upgradeLevel);
    bool IsFlying() const { return afterJump && !freeze; }
    /// Whether it lies still.
    bool CheckVelocity() const { return MyVelocity().Length() < 1.25f; }

    void FreezeCar();
    void UnFreezeCar();
    /// What a push of a single step on the body leads to, once the springs have taken the wheels along.
    engine::Vector2 VelocityAfter(engine::Vector2 force) const;

    /// Ends the shot, once, and asks for the next car.
    void GameOver(bool destroyCar);
    void TryGameOver() { GameOver(true); }

    void OnCreate() override;
    void OnUpdate() override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;
    void OnContactStay2D(const engine::Contact2D& contact) override;

private:
    void SeatWheels() const;
    engine::Routine CheckCarStop();
};
