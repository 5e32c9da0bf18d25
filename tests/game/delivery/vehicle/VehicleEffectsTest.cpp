/*
 * Checks what is attached to a vehicle and follows its movement: exhaust smoke, dirt from the
 * wheels, a swaying ship, a trailer and a running sign. The effects work frame by frame, so a test
 * sets an angle, a speed or a position, runs frames and reads the particle system, transform or
 * text. Several checks return to the starting position to show that nothing adds up over time.
 */
#include <gtest/gtest.h>

#include "engine/render/Text3D.h"
#include "engine/render/effects/ParticleSystem.h"
#include "game/delivery/stops/TrainLevelManager.h"
#include "game/delivery/vehicle/BusTextController.h"
#include "game/delivery/vehicle/VehicleEffects.h"
#include "game/delivery/vehicle/VehicleSway.h"
#include "tests/support/Boards.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

/// The player's vehicle with a speed that the test sets.
static TrainContainer* AddHeldVehicle(const DeliveryTrain& world) {
    TrainContainer* vehicle = world.Add({RailcarType::locomotive});
    world.game->mainTrain = vehicle;
    // The container would otherwise go on driving and overwrite what the test sets.
    vehicle->SetEnabled(false);
    return vehicle;
}

TEST(VehicleEffects, SmokeShowsTheSlopeAndTellsTheVehicle) {
    DeliveryTrain world(Edition37);
    TrainContainer* truck = AddHeldVehicle(world);
    auto* chimney = SceneObject::Create("Chimney", truck->Host());
    auto* smoke = SceneObject::Create("Smoke", chimney)->Add<ParticleSystem>();
    smoke->rateOverDistance = 2;
    auto* controller = smoke->Host()->Add<SmokeController>();
    controller->downhillRateOverTime = Curve::Constant(7);
    RunFrames(2);
    // Read after the start, when the controller has its base rate; level ground has to bring
    // exactly this back.
    const float rate = controller->baseEmissionRateOverTime;

    chimney->SetAngles({30, 0, 0});  // nose down, steeper than `slopeMax`
    RunFrames(1);
    EXPECT_EQ(truck->targetNormalizedSlopeFactor, 1);
    EXPECT_EQ(smoke->rate, 7);
    // Downhill doubles the rate over distance, 2 to 4. It must be derived from the base value, or
    // it would double again with each frame.
    EXPECT_EQ(smoke->rateOverDistance, 4);
    chimney->SetAngles({});
    RunFrames(1);
    EXPECT_EQ(smoke->rate, rate);
    EXPECT_EQ(smoke->rateOverDistance, 2);
    EXPECT_EQ(smoke->startColor.Evaluate(0), (Color{0.64f, 0.64f, 0.64f, 1}));
}

TEST(VehicleEffects, WheelsThrowWhatTheGroundIsMadeOf) {
    using Type = TruckParticlesController::ParticleType;
    DeliveryTrain world(Edition37);
    TrainContainer* truck = AddHeldVehicle(world);
    auto* object = SceneObject::Create("Dirt", truck->Host());
    auto* emitter = SceneObject::Create("Left", object)->Add<ParticleSystem>();
    auto* dirt = object->Add<TruckParticlesController>();
    dirt->railcarController = truck->railcars[0];
    dirt->particlesInfo = {{Type::mud, Color::Red, 2, 10}};
    RunFrames(2);
    // Nothing in the test assigns this field: the effect has made itself known to the train of its
    // unit.
    ASSERT_EQ(truck->truckParticlesController, dirt);
    EXPECT_EQ(emitter->rate, 0);

    truck->railcars[0]->currentWheelSpeed = 9;
    dirt->SetParticles(Type::mud);
    // The setting for mud is 10, so the limit is 3 * 10 = 30.
    EXPECT_EQ(emitter->rate, 30) << "no more than three times the setting";
    truck->railcars[0]->currentWheelSpeed = 0;
    // The list has an entry for mud alone. A type without one leaves the emitter as it was, even
    // with the wheels at rest.
    dirt->SetParticles(Type::none);
    RunFrames(2);
    EXPECT_EQ(emitter->rate, 30) << "nothing says how plain ground looks";
}

TEST(VehicleEffects, ShipSwaysWithinItsWay) {
    const auto swayIn = [](float halfWidth) {
        auto* goals = SceneObject::Create("Goals")->Add<TrainLevelManager>();
        goals->maxLateralOffsetPerLevel = {halfWidth};
        auto* ship = SceneObject::Create("Ship")->Add<ModelSteerOffset>();
        // Steers far longer and harder than the way allows, so the result is the limit: 4 - 1 = 3
        // m, and 0 rather than a negative width for 0.5 - 1.
        for (int i = 0; i < 200; ++i) {
            RunFrames(1);
            ship->ApplySteerVisual(100);
        }
        // The next call brings goals of its own; the frame lets the old ones disappear first.
        Destroy(goals->Host());
        RunFrames(1);
        return ship->Host()->LocalPosition().x;
    };
    EXPECT_NEAR(swayIn(4), 3, 1e-3) << "half of the model is 1 m wide";
    EXPECT_EQ(swayIn(0.5f), 0) << "narrower than the ship";
}

TEST(VehicleEffects, TrailerFollowsItsTruck) {
    auto* truck = SceneObject::Create("Truck");
    auto* trailer = SceneObject::Create("Trailer", truck)->Add<TrailerRotationFollower>();
    RunFrames(1);
    const auto fold = [&] { return SignedAngle(truck->Forward(), trailer->Host()->Forward(), Vector3::Up); };

    truck->SetAngles({0, 120, 0});
    RunFrames(1);
    // The trailer lags behind the sudden turn of 120 degrees but may not fold further than 85.
    EXPECT_NEAR(fold(), -85, 0.01f);
    for (int i = 0; i < 200; ++i) {
        // 200 steps of 0.2 m make 40 m, enough for the angle to wear off.
        truck->Move({0, 0, 0.2f});
        RunFrames(1);
    }
    EXPECT_NEAR(fold(), 0, 0.5f) << "it rolls into line";

    truck->SetAngles({});
    // A jump of 500 m in one frame is no driving, so the trailer is lined up at once.
    truck->SetPosition({0, 0, 500});
    RunFrames(1);
    EXPECT_NEAR(fold(), 0, 1e-3) << "moved too far to have rolled";
}

TEST(VehicleEffects, DestinationRunsThroughTheSign) {
    auto* sign = SceneObject::Create("Sign")->Add<BusTextController>();
    sign->textMesh = sign->Host()->Add<Text3D>();
    sign->visibleLetters = 6;
    sign->letterDelay = 0.1f;
    sign->waitTime = 1;
    RunFrames(1);
    // The number stays on the left while the destination enters from the right, filling up the six
    // visible letters.
    EXPECT_EQ(sign->textMesh->text, "01   B");
    // Two delays of 0.1 s have passed, so the text has moved by two letters: "01  BU", then "01
    // BUS".
    RunFor(0.28);
    EXPECT_EQ(sign->textMesh->text, "01 BUS");
    // Some of these letters take more than one byte in UTF-8, so the sign has to count letters,
    // not bytes.
    sign->SetText("02 Łódź");
    RunFor(2);
    // Switching off and on starts the run again: first "02   Ł", and one step later the text
    // expected below.
    sign->SetEnabled(false);
    sign->SetEnabled(true);
    RunFrames(1);
    RunFor(0.12);
    EXPECT_EQ(sign->textMesh->text, "02  Łó");
}
