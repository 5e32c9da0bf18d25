/*
 * Checks which gear a lever picks for a speed and how its knob moves between gears. The speed is
 * written into the speedometer, and the run's start is signalled by raising the event by hand,
 * with the game manager itself switched off.
 */
#include <gtest/gtest.h>

#include "game/core/flow/GameManager.h"
#include "game/vehicles/hud/GearboxPanel.h"
#include "game/vehicles/hud/Speedometer.h"
#include "tests/support/Boards.h"

using namespace engine;

namespace {

/// A lever with three gears in two columns, up to 10, 20 and 30 km/h. The neutral row is at 0.
struct Lever : testing::Test {
    GameManager* game = SceneObject::Create("Game")->Add<GameManager>();
    Speedometer* readout = SceneObject::Create("Speed")->Add<Speedometer>();
    SceneObject* knob = SceneObject::Create("Knob");
    GearboxPanel* lever = Placed<GearboxPanel>(SceneObject::Create("Lever"), [this](GearboxPanel& panel) {
        panel.handle = knob;
        panel.gearsPos = {{-1, 1}, {-1, -1}, {1, 1}};
        panel.gearsMaxSpeed = {10, 20, 30};
    });

    Lever() { game->SetEnabled(false); }
    Vector2 KnobAfter(double seconds) const {
        RunFor(seconds);
        return knob->LocalPosition().XY();
    }
};

}  // namespace

TEST_F(Lever, ChoosesTheGearBySpeed) {
    // A gear's top speed still belongs to it: 10 gives gear 0 and 10.1 gives gear 1. Above the
    // last limit the last gear stays.
    for (const auto& [speed, gear] : {std::pair(0.0f, 0), {10.0f, 0}, {10.1f, 1}, {20.0f, 1}, {30.0f, 2}, {99.0f, 2}})
        EXPECT_EQ(lever->GetGearIndex(speed), gear) << speed;
}

TEST_F(Lever, TravelsByTheNeutralRow) {
    EXPECT_EQ(KnobAfter(1), Vector2(0, 0));
    game->OnGameplayStart.Raise();
    EXPECT_EQ(KnobAfter(1), Vector2(-1, 1));
    // 25 calls for the gear at (1, 1). From (-1, 1) the knob first drops to y = 0 in its own
    // column, then crosses.
    readout->currentSpeed = 25;
    const Vector2 leaving = KnobAfter(0.06);
    EXPECT_EQ(leaving.x, -1);
    EXPECT_LT(leaving.y, 1);
    const Vector2 across = KnobAfter(0.2);
    EXPECT_GT(across.x, -1);
    EXPECT_NEAR(across.y, 0, 0.05f);
    readout->currentSpeed = 15;  // before it has arrived
    EXPECT_EQ(KnobAfter(1), Vector2(-1, -1));
}
