/*
 * Calls the trigger and pointer handlers directly and collects what subscribers hear as a string
 * of signs, so that both the number and the order of events are checked. The zones must treat a
 * vehicle with several colliders as one visitor, and the button must tell a click from a long
 * press.
 */
#include <gtest/gtest.h>

#include "engine/physics2d/Collider2D.h"
#include "game/core/utils/Collider2DTriggerEvent.h"
#include "game/core/utils/ColliderButton.h"
#include "game/core/utils/ColliderTriggerEvent.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/car_2d/CarController.h"
#include "tests/support/Bodies.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(ColliderTriggerEvent, AVehicleOfTwoShapesComesAndGoesOnce) {
    auto* zone = Thing("Zone").Box(1, 1, 1).Place()->Add<ColliderTriggerEvent>();
    std::string heard;
    zone->TriggerEnterEvent.Subscribe([&](Collider*) { heard += '+'; });
    zone->TriggerExitEvent.Subscribe([&](Collider*) { heard += '-'; });
    SceneObject* vehicle = Thing("Vehicle").Layer(VehicleLayers::CarLayerValue()).Box(1, 1, 1).Box(2, 2, 2).Place();
    const auto shapes = vehicle->GetAll<Collider>();
    // Both shapes enter, then leave one after the other. The dot marks the moment when the first
    // is out and the second still inside.
    const auto pass = [&] {
        for (Collider* shape : shapes) zone->OnTriggerEnter(*shape);
        zone->OnTriggerExit(*shapes[0]);
        heard += '.';
        zone->OnTriggerExit(*shapes[1]);
    };
    // The crate isn't on the car layer, so it must neither be announced nor use up the zone's
    // single turn.
    zone->OnTriggerEnter(*Thing("Crate").Box(1, 1, 1).Place()->Get<Collider>());
    pass();
    pass();
    // The first pass gives "+.-", with the exit heard after the last shape has left. The second
    // pass adds just its dot, since this zone works once.
    EXPECT_EQ(heard, "+.-.");
    heard.clear();

    zone = Thing("Zone").Box(1, 1, 1).Place()->Add<ColliderTriggerEvent>();
    zone->canUseManyTimes = true;
    zone->TriggerEnterEvent.Subscribe([&](Collider*) { heard += '+'; });
    pass();
    pass();
    // A reusable zone announces both passes. There is no '-' because nothing here listens to its
    // exit event.
    EXPECT_EQ(heard, "+.+.");
}

TEST(Collider2DTriggerEvent, TheEndOfTheRunWaitsWhileTheCarIsInside) {
    auto* zone = SceneObject::Create("Zone")->Add<Collider2DTriggerEvent>();
    zone->ignoreGameOverVelocity = true;
    std::string heard;
    Collider2DTriggerEvent::IgnoreGameOverVelocityEvent.Subscribe([&](bool on) { heard += on ? '+' : '-'; });
    SceneObject* car = SceneObject::Create("Car");
    car->layer = Layers::Number("car2D");
    auto *front = car->Add<BoxCollider2D>(), *back = car->Add<BoxCollider2D>();
    zone->OnTriggerEnter2D(*front);
    zone->OnTriggerEnter2D(*back);
    zone->OnTriggerExit2D(*front);
    // The back shape is still inside, so the exit of the front one must not end the protection.
    EXPECT_TRUE(CarController::IgnoreGameOverVelocity);
    // The zone was asked to ignore velocity alone, so the upside-down flag stays off.
    EXPECT_FALSE(CarController::IgnoreGameOverUpsideDown);
    zone->OnTriggerExit2D(*back);
    EXPECT_FALSE(CarController::IgnoreGameOverVelocity);
    EXPECT_EQ(heard, "+-");
}

TEST(ColliderButton, ALongPressIsNoClickUnlessAnyLengthCounts) {
    // The press lasts 0.6 s. A limit of 0.5 leaves just the 'd', a limit of 0.7 lets release and
    // click through, and 0 means no limit.
    for (const auto& [longest, heardWanted] : {std::pair(0.5f, "d"), std::pair(0.7f, "duc"), std::pair(0.0f, "duc")}) {
        auto* button = SceneObject::Create("Button")->Add<ColliderButton>();
        button->maxTimeToClick = longest;
        std::string heard;
        button->OnButtonDown.Subscribe([&] { heard += 'd'; });
        button->OnButtonUp.Subscribe([&] { heard += 'u'; });
        button->OnButtonUpAsButton.Subscribe([&] { heard += 'c'; });
        button->OnPointerDown({});
        RunFor(0.6);
        button->OnPointerUp({});
        button->OnPointerClick({});
        EXPECT_EQ(heard, heardWanted) << longest;
    }
}
