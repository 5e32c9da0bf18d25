/*
 * Checks two controls of the driver's desk. The gear lever asks for a change that the vehicle
 * carries out when it is almost at rest, and its knob follows the gear the vehicle is in. The
 * gauge turns a number into text, with snapping, rounding or words, and switches a warning on
 * above a threshold.
 */
#include <gtest/gtest.h>

#include "engine/ui/UiText.h"
#include "game/delivery/driving/DrivingControls.h"
#include "tests/support/Boards.h"
#include "tests/support/DeliveryTrain.h"

using namespace engine;
using RailcarType = TrainGameManager::RailcarType;

TEST(DeliveryGearbox, GearChangesAtRest) {
    DeliveryTrain world(Edition39);
    TrainContainer* bus = world.Add({RailcarType::locomotive});
    world.game->mainTrain = bus;
    bus->SetEnabled(false);
    auto* lever = Placed<BusGearbox>(SceneObject::Create("Gearbox"), [](BusGearbox& gears) {
        gears.knobTrans = SceneObject::Create("Knob");
        // This is the forward position; the other one is left at the origin, where the knob stands
        // in reverse.
        gears.knobPos1 = {0, 10, 0};
    });
    RunFor(0.5);
    EXPECT_NEAR(lever->knobTrans->LocalPosition().y, 10, 1e-3);

    // At this speed the change has to wait: the knob moves and input is blocked, but the gear
    // stays the same.
    bus->currentSpeed = 1;
    lever->ButtonDown();
    lever->ButtonUp();
    lever->Host()->SetActive(false);  // another board has come
    RunFor(1);
    EXPECT_EQ(lever->knobTrans->LocalPosition(), Vector3());
    EXPECT_TRUE(bus->gearShiftBlockInput);
    EXPECT_FALSE(bus->inReverseGear);
    // 0.03 counts as standing still. The waiting change goes through although the lever is
    // inactive, so input can't stay blocked.
    bus->currentSpeed = 0.03f;
    RunFrames(2);
    EXPECT_FALSE(bus->gearShiftBlockInput);
    EXPECT_TRUE(bus->inReverseGear);

    lever->Host()->SetActive(true);
    bus->inReverseGear = false;  // a stop sends it on forwards
    RunFor(0.5);
    EXPECT_TRUE(lever->currentStateD);
    EXPECT_NEAR(lever->knobTrans->LocalPosition().y, 10, 1e-3);

    // A press without a release must be forgotten when the lever is hidden, or the knob would stay
    // held or change gear later.
    lever->ButtonDown();
    lever->Host()->SetActive(false);  // so it doesn't hear the finger go
    RunFor(0.5);
    lever->Host()->SetActive(true);
    RunFor(0.5);
    EXPECT_NEAR(lever->knobTrans->LocalPosition().y, 10, 1e-3);
}

TEST(DeliveryGauge, ShowsValuesInItsWay) {
    struct Case {
        bool snaps, rounds, words;
        float value;
        const char* text;
        bool warns;
    };
    // With snapping, 75 lies halfway between 50 and 100 and takes the lower one. The warning goes
    // by the raw value: 76 shows 100% but stays below the threshold of 80, and 80.4 warns although
    // it shows 80%. Exactly 80 does not warn.
    const Case cases[] = {{false, true, false, 80.4f, "80%", true},    {false, true, false, 80, "80%", false},
                          {true, false, false, 74, "50%", false},      {true, false, false, 75, "50%", false},
                          {true, false, false, 76, "100%", false},     {false, false, true, 99, "high%", true},
                          {false, false, false, 12.5f, "12.5%", false}};
    for (const Case& one : cases) {
        auto* gauge = SceneObject::Create("Gauge")->Add<CustomIndicator>();
        gauge->textValue = SceneObject::Create("Text")->Add<UiText>();
        gauge->useOnlyAllowedValues = one.snaps;
        gauge->roundTxtToInt = one.rounds;
        gauge->useWordsInsteadOfValues = one.words;
        gauge->allowedValuesTxt = gauge->allowedValuesFill = {0, 50, 100};
        gauge->allowedValuesTxtToWordsTable = {"none", "some", "high"};
        gauge->useWarningObject = true;
        gauge->warningObjectAnim = SceneObject::Create("Warning");
        gauge->warningObjectTreshold = 0.8f;
        gauge->SetValue(one.value);
        RunFor(3);
        EXPECT_EQ(gauge->textValue->Text(), one.text);
        EXPECT_EQ(gauge->warningObjectAnim->IsActive(), one.warns) << one.value;
    }
}
