/*
 * Checks the gates that change the player's multiplier: the arithmetic, the values dealt to the
 * walls, which gate of a row counts, and the label that shows the result. PlaceRows builds the
 * tree of rows and walls, and the controller deals the walls their sums once the tree is switched
 * on. Tests then read those sums, overwrite them, or bypass the walls and call the controller. The
 * outcome is read through the static MultiplierValue or the change event.
 */
#include <gtest/gtest.h>

#include "engine/render/MeshRenderer.h"
#include "engine/render/Text3D.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/level/math_gates/MathMultiplierIndicator.h"
#include "game/level/math_gates/MathWallRow.h"
#include "tests/support/Boards.h"
#include "tests/support/PlayerCar.h"

using namespace engine;
using Gates = MathMultiplierController;
using Action = Gates::MathActionEnum;

namespace {

/// Rows of two gates each, 20 m apart, the gates 3 m to the left and right.
Gates* PlaceRows(int rows) {
    SceneObject* root = SceneObject::Create("Gates");
    // Kept inactive while it is built, so that the components start with the whole tree and both
    // materials in place.
    root->SetActive(false);
    for (int i = 0; i < rows; ++i) {
        SceneObject* row = Thing("Row", root).At(0, 0, 20.0f * float(i + 1)).Place();
        row->Add<MathWallRow>();
        for (const float x : {-3.0f, 3.0f}) {
            // The boxes reach from 0.05 to 5.95 m on either side of the middle, a gap of 0.1 m
            // that a car can straddle.
            SceneObject* gate = Thing("Gate", row).At(x, 0, 0).Box(5.9f, 4, 1).Trigger().Place();
            gate->Add<MathWall>();
            gate->Add<Text3D>();
            gate->Add<MeshRenderer>();
        }
    }
    auto* gates = root->Add<Gates>();
    gates->matPositive = Make<Material>();
    gates->matNegative = Make<Material>();
    root->SetActive(true);
    return gates;
}

}  // namespace

TEST(MathGates, Sums) {
    // Halves round to the even number: 7 / 2 = 3.5 gives 4, but 5 / 2 = 2.5 gives 2. A result
    // below zero stops at 0, division by 0 leaves the value alone, and 6,000,000,000 is held at
    // the largest int.
    const struct {
        int before;
        Action action;
        int value, after;
    } cases[]{{7, Action::add, 5, 12},     {0, Action::multiply, 3, 0},
              {4, Action::subtract, 7, 0}, {7, Action::divide, 2, 4},
              {5, Action::divide, 2, 2},   {9, Action::divide, 3, 3},
              {7, Action::divide, 0, 7},   {2'000'000'000, Action::multiply, 3, std::numeric_limits<int>::max()}};
    Gates* gates = PlaceRows(0);
    std::pair<int, int> heard;
    Gates::MultiplierValueChangedEvent.Subscribe([&](int before, int after) { heard = {before, after}; });
    for (const auto& [before, action, value, after] : cases) {
        gates->multiplierValue = before;
        gates->DoMath({action, value});
        EXPECT_EQ(heard, std::pair(before, after)) << NameOf(action) << " " << value;
        EXPECT_EQ(Gates::MultiplierValue(), after);
    }
}

TEST(MathGates, TheFirstRowAddsAndMaterialsFollowTheSign) {
    const Gates* gates = PlaceRows(30);
    const auto walls = gates->AllBelow<MathWall>();
    for (size_t i = 0; i < walls.size(); ++i) {
        const auto& [action, value, sign] = walls[i]->mathActionParams;
        // Walls 0 and 1 form the first row; later ones may hold other actions and pass this line
        // unchecked.
        EXPECT_TRUE(i >= 2 || (action == Action::add && value >= 5 && value <= 20));
        EXPECT_EQ(walls[i]->Get<Text3D>()->text, sign + std::to_string(value));
        const bool isPositive = sign == "+" || sign == "x";
        EXPECT_EQ(walls[i]->Get<MeshRenderer>()->FirstMaterial(), isPositive ? gates->matPositive : gates->matNegative);
    }
}

TEST(MathGates, OneGateOfEachRowCounts) {
    PlayerCar car;
    const Gates* gates = PlaceRows(2);
    const auto rows = gates->AllBelow<MathWallRow>();
    const auto set = [&](int row, int left, int right) {
        rows[row]->walls[0]->mathActionParams = {Action::add, left};
        rows[row]->walls[1]->mathActionParams = {Action::add, right};
    };
    set(0, 1, 10);
    set(1, 100, 1000);
    Thing("Prop").At(-3, 0, 40).Ball(0.2f).Dynamic().Weightless();  // uses its gate up
    RunFrames(2);
    // The gate centres are 2.7 m and 3.3 m away. In 1 s at 20 m/s the car gets from z = 10 to 30,
    // through the row at 20 and short of the one at 40.
    car.body->SetPosition({0.3f, 0, 10});  // touches both gates, the right one is nearer
    car.body->SetVelocity({0, 0, 20});
    RunFor(1);
    EXPECT_EQ(Gates::MultiplierValue(), 10);
    EXPECT_FALSE(rows[0]->Host()->IsActive());
    car.body->SetVelocity({});
    // The prop has spent this left gate, so its 100 is not added; the right gate of the same row
    // still works and makes 10 + 1000.
    car.body->SetPosition({-4, 0, 40});
    RunFrames(2);
    EXPECT_EQ(Gates::MultiplierValue(), 10);
    car.body->SetPosition({4, 0, 40});
    RunFrames(2);
    EXPECT_EQ(Gates::MultiplierValue(), 1010);
}

TEST(MathGates, TheLabelShowsASpeedUntilTheJump) {
    Screen screen;
    auto* panel = Element("Panel", screen).With<GuiRectAnim>();
    SceneObject* label = Element("Label", panel->Host());
    auto* text = label->Add<UiText>();
    Placed<MathMultiplierIndicator>(label, [](MathMultiplierIndicator& indicator) { indicator.useMph = true; });
    panel->ShowImmediately();
    Gates* gates = PlaceRows(1);
    RunFrames(1);
    EXPECT_EQ(text->Text(), "20 mph");
    // 20 + 1214 = 1234, and the label must follow within the call, as no frame runs before the
    // check.
    gates->AddCustomValue(1214);
    EXPECT_EQ(text->Text(), "1,234 mph");
    RearWheelDrive::AdditionalEvents::OnCarJumpEvent.Raise();
    RunFor(0.7);
    EXPECT_TRUE(panel->show);
    RunFor(0.1);
    EXPECT_FALSE(panel->show);
}
