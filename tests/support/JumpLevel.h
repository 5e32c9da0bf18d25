/*
 * Opens the main scene, assembles a car from code and a wheel file, and starts the gameplay once
 * both have had two frames. A test then holds a running car, which Fly puts into undisturbed
 * flight and TakeWheelsOff reduces to its body. Scene is separate from the constructor, so the
 * same scene can be opened without a car.
 */
#pragma once
#include "engine/storage/Files.h"
#include "game/vehicles/car_2d/CarController.h"
#include "game/vehicles/car_2d/WheelCollisions.h"
#include "tests/support/SlingshotLevel.h"

/// The main scene of the 2D jump edition with a run of its car under way: `JumpLevel level({0, 20}); level.Fly({30,
/// 0});`
struct JumpLevel {
    CarController* car;
    engine::Body2D* body;

    explicit JumpLevel(engine::Vector2 place = {0, 50}, bool withTrackers = true) {
        Scene().Open();
        car = Car(place, withTrackers);
        body = car->carRigid;
        RunFrames(2);
        GameManager::Instance()->StartGameplay();
        RunFrames(1);
    }

    /// With upgrades, their buttons and a result page.
    static MainScene Scene() {
        // A line gives two points as x, y, x, y. The price goes from 50 at 0 to 2050 at 200, which
        // is 10 for each step: 150 at 10. Boost power, boost time and time scale are flat, so they
        // stay the same at every level. The names after # are those of the objects listed below.
        return {.edition = Edition05,
                .components = R"({"type": "ResultScreenManager"}, {"type": "Car2DParameters",
            "engineUpgradeButton": "#EngineButton", "boostUpgradeButton": "#BoostButton",
            "earningsUpgradeButton": "#BonusButton", "priceCurve": {"line": [0, 50, 200, 2050]},
            "parameterBoostPowerCurve": {"line": [0, 0.1, 200, 0.1]}, "parameterBoostTimeCurve": {"line": [0, 0.5, 200, 0.5]},
            "parameterSpeedCurve": {"line": [0, 1200, 100, 5000]}, "parameterTorqueCurve": {"line": [0, 800, 100, 4000]},
            "parameterFrictionCurve": {"line": [0, 1, 100, 1.6]}, "coinBonusCurve": {"line": [0, 1, 200, 5]},
            "timeScaleCurve": {"line": [0, 1, 200, 1]}})",
                .objects = R"({"name": "EngineButton", "components": [{"type": "UpgradeButton"}]},
            {"name": "BoostButton", "components": [{"type": "UpgradeButton"}]},
            {"name": "BonusButton", "components": [{"type": "UpgradeButton"}]})"};
    }

    /// Jumped, boosted, weightless and in the air, turned by nothing.
    void Fly(engine::Vector2 velocity) const {
        // Boost and turning are cleared before the velocity is set, so that they do not alter it
        // in the frames run here.
        car->boostTime = 0;
        car->boostFactor = car->angularVelocitySpeed = 0;
        // The wheels are bodies of their own, tied to the car by joints. If they kept their weight
        // they would pull the car down with them.
        for (engine::Body2D* one : {body, car->frontwheel->connectedBody.Get(), car->backwheel->connectedBody.Get()})
            one->gravityScale = one->angularDrag = 0;
        car->SetMyVelocity(velocity);
        car->Jump();
        RunFrames(2);
    }

    /// Nothing but the body is left, whose movement nothing disturbs.
    void TakeWheelsOff() const {
        // The wheels are switched off, not destroyed, and the joints stay on the car.
        for (const auto& joint : car->wheelJoints2D) joint->connectedBody->Host()->SetActive(false);
    }

private:
    static CarController* Car(engine::Vector2 place, bool withTrackers) {
        auto* root = engine::SceneObject::Create("Car");
        // The car stays inactive until shape, body and both wheels are in place; the controller
        // would otherwise start without its wheels.
        root->SetActive(false);
        root->SetPosition(place);
        root->layer = CarController::CarLayerValue();
        // The wheel comes from the source tree and is provided as a resource here, because
        // AddWheel looks it up by that name.
        const engine::Bytes file = engine::Files::Read(PROJECT_SOURCES "/content/common/resources/SideCars/Wheel.json");
        engine::Resources::Provide("SideCars/Wheel.json", std::string(file.begin(), file.end()));
        root->Add<engine::BoxCollider2D>()->size = {4, 1.2f};
        root->Add<engine::Body2D>()->mass = 60;
        auto* car = root->Add<CarController>();
        car->motorSpeedLerpSpeed = 3;
        // The box reaches 2 to each side and 0.6 down. Wheel centres at 1.3 and -1.3 lie within
        // its length, and at -0.8 they are 0.2 below its bottom.
        car->frontwheel = AddWheel(*root, 1.3f, withTrackers);
        car->backwheel = AddWheel(*root, -1.3f, withTrackers);
        root->SetActive(true);
        return car;
    }
    static engine::WheelJoint2D* AddWheel(engine::SceneObject& car, float x, bool withTracker) {
        auto* wheel = Copy(engine::Resources::Find<engine::SceneObject>("SideCars/Wheel"), &car);
        wheel->SetLocalPosition({x, -0.8f});
        auto* joint = car.Add<engine::WheelJoint2D>();
        joint->connectedBody = wheel->Get<engine::Body2D>();
        // The same point as the wheel's local position, so the joint starts without any offset to
        // pull together.
        joint->anchor = {x, -0.8f};
        if (!withTracker) Destroy(wheel->Below<WheelCollisions>());
        return joint;
    }
};
