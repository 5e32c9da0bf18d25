/*
 * Checks that the lamp lights within a frame of the boost and goes out between 0.1 and 0.2 seconds
 * after it ends, so a gap of 0.1 seconds doesn't show.
 */
#include <gtest/gtest.h>

#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

TEST(BoostIndicator, StaysLitForAMoment) {
    SmallEconomy economy;
    economy.objects = R"({"name": "Indicator", "components": [{"type": "BoostIndicator", "indicatorObject": "#Lamp"}]},
        {"name": "Lamp", "active": false})";
    economy.Open();
    RearWheelDrive* car = SmallEconomy::Roster().CarScript();
    ASSERT_TRUE(car);
    car->addFlyingBoost = true;
    RunFrames(1);
    EXPECT_TRUE(FindObject("Lamp"));
    car->addFlyingBoost = false;
    RunFor(0.1);
    EXPECT_TRUE(FindObject("Lamp"));
    RunFor(0.1);
    EXPECT_FALSE(FindObject("Lamp"));
}
