#pragma once
#include "game/vehicles/car_2d/Car2D.h"

/// A 2D car that is launched from the sling. Its shot ends when it lies still after its first hit.
class CarSlingshotController : public Car2D {
public:
    Refs<engine::Collider2D> wheelColliders;

    float boostFactor = 0;
    bool freeze = false;  ///< held in the band

    engine::Vector3 MyPosition() const { return Position(); }
    /// Takes the wheels along.
    void SetMyPosition(const engine::Vector3& position);
    void SetVehicleParameters(int upgradeLevel);
    /// Whether it lies still.
    bool CheckVelocity() const { return MyVelocity().Length() < 1.25f; }

    void FreezeCar();
    void UnFreezeCar();

    /// Ends the shot, once, and asks for the next car.
    void GameOver(bool destroyCar);
    void TryGameOver() { GameOver(true); }

    void OnCreate() override;
    void OnUpdate() override;
    void OnContactEnter2D(const engine::Contact2D& contact) override;
    void OnContactStay2D(const engine::Contact2D& contact) override;

private:
    bool IsFlying() const { return afterJump && !freeze; }
    void SeatWheels() const;
    engine::Routine CheckCarStop();
};
