/*
 * Builds physics objects for tests through chained calls. Thing creates its scene object at once
 * and changes it with each call, whereas Car merely collects position, angles and mass until Place
 * builds the body and four wheels out of Things. The result of a Car is a PlacedCar, through which
 * a test applies drive or brake torque to the wheels.
 */
#pragma once
#include <string_view>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Wheel.h"

/// Solid things of a test level: `Thing("Crate").At(0, 5, 0).Box(1, 1, 1).Dynamic(20).Place()`.
class Thing {
public:
    // The object exists from here on, even if Place is never called; Place just hands out the
    // pointer.
    explicit Thing(std::string_view name, engine::SceneObject* parent = nullptr)
        : object(engine::SceneObject::Create(name, parent)) {}

    Thing& At(float x, float y, float z) {
        object->SetLocalPosition({x, y, z});
        return *this;
    }
    Thing& Turned(float x, float y, float z) {
        object->SetLocalAngles({x, y, z});
        return *this;
    }
    Thing& Layer(int layer) {
        object->layer = layer;
        return *this;
    }
    /// Edge lengths, about `centre`.
    Thing& Box(float x, float y, float z, const engine::Vector3& centre = {}) {
        auto* box = object->Add<engine::BoxCollider>();
        box->size = {x, y, z};
        box->centre = centre;
        return *this;
    }
    Thing& Ball(float radius) {
        object->Add<engine::SphereCollider>()->radius = radius;
        return *this;
    }
    /// All shapes so far become volumes.
    Thing& Trigger() {
        for (auto* collider : object->GetAll<engine::Collider>()) collider->isTrigger = true;
        return *this;
    }
    // Adds the body, as Kinematic does too, so a chain takes one of the two.
    Thing& Dynamic(float mass = 1) {
        object->Add<engine::Body>()->mass = mass;
        return *this;
    }
    Thing& Kinematic() {
        object->Add<engine::Body>()->kinematic = true;
        return *this;
    }
    Thing& Weightless() {
        // Needs Dynamic or Kinematic earlier in the chain, since the body is used without a check.
        object->Get<engine::Body>()->useGravity = false;
        return *this;
    }
    template <class T>
    Thing& With(T*& component) {
        // Sets the caller's pointer, so the new component can be reached without breaking the
        // chain.
        component = object->Add<T>();
        return *this;
    }
    engine::SceneObject* Place() const { return object; }

private:
    engine::SceneObject* object;
};

/// Level ground at height 0.
inline engine::SceneObject* Ground(float size = 1000) {
    // The box is 10 high and centred at -5, so its top lies at 0.
    return Thing("Ground").At(0, -5, 0).Box(size, 10, size).Place();
}

/// A car that stands on four simulated wheels.
struct PlacedCar {
    engine::SceneObject* object;
    engine::Body* body;
    std::vector<engine::Wheel*> wheels;  ///< front left, front right, rear left, rear right

    void Drive(float torqueOfEachWheel) const {
        for (engine::Wheel* wheel : wheels) wheel->motorTorque = torqueOfEachWheel;
    }
    void Brake(float torqueOfEachWheel) const {
        for (engine::Wheel* wheel : wheels) wheel->brakeTorque = torqueOfEachWheel;
    }
};

/// `auto car = Car().At(0, 2, 0).Mass(1500).Place();`
class Car {
public:
    Car& At(float x, float y, float z) {
        position = {x, y, z};
        return *this;
    }
    Car& Turned(float x, float y, float z) {
        angles = {x, y, z};
        return *this;
    }
    Car& Mass(float kilograms) {
        mass = kilograms;
        return *this;
    }

    // Changes nothing in the builder, so calling it again places another car with the same
    // settings.
    PlacedCar Place() const {
        PlacedCar car{Thing("Car")
                          .At(position.x, position.y, position.z)
                          .Turned(angles.x, angles.y, angles.z)
                          .Box(1.8f, 1, 4.2f, {0, 0.3f, 0})
                          .Dynamic(mass)
                          .Place(),
                      nullptr,
                      {}};
        car.body = car.object->Get<engine::Body>();
        // Fixed at the object's origin, although the box is centred 0.3 above it; this keeps the
        // weight low and level with the wheel mounts.
        car.body->centreOfMass = engine::Vector3(0, 0, 0);
        for (const engine::Vector3& place :
             {engine::Vector3(-0.8f, 0, 1.3f), {0.8f, 0, 1.3f}, {-0.8f, 0, -1.3f}, {0.8f, 0, -1.3f}})
            car.wheels.push_back(
                Thing("Wheel", car.object).At(place.x, place.y, place.z).Place()->Add<engine::Wheel>());
        // A separate pass, so the carried mass is asked for when the four wheels are in place.
        for (engine::Wheel* wheel : car.wheels) TuneSuspension(*wheel);
        return car;
    }

private:
    /// Ten swings of the suspension in 2 pi seconds, nearly without overshoot; it rests in the middle of its travel.
    static void TuneSuspension(engine::Wheel& wheel) {
        // Both values grow with the carried mass m. A spring of 100 m swings at sqrt(100) = 10
        // radians per second; critical damping would be 2 * 10 * m = 20 m, so 16 m is a ratio of
        // 0.8. For 375 kg on a wheel that gives 37500 and 6000.
        const float carried = wheel.CarriedMass();
        wheel.spring.spring = carried * 100;
        wheel.spring.damper = carried * 16;
        // At rest the spring gives way by 9.81 / 100, about 0.098, whatever the mass. Dividing by
        // the target turns this into the full travel: a target of 0.5 gives about 0.196. The
        // target must not be 0.
        wheel.travel = 9.81f / (wheel.spring.target * 100);
        wheel.forceHeight = wheel.radius - 0.03f;
    }

    engine::Vector3 position, angles;
    float mass = 1500;
};
