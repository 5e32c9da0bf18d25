/*
 * Checks a cockpit gauge that turns the height, speed and roll of the vehicle into text, scrolling
 * images and tilted panels. The fixture starts a run, hangs the gauge's parts on a screen and lays
 * the ground; each test then moves the run's body, lets time pass and reads the parts.
 */
#include <gtest/gtest.h>

#include "engine/text/Font.h"
#include "engine/ui/UiTexture.h"
#include "game/core/picture/QualityManager.h"
#include "game/level/props/Rotate.h"
#include "game/vehicles/dashboard/DashboardAltitudeController.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/support/Boards.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

// Members are initialised in the order they are declared, so the run and the screen exist before
// the gauge is placed on that screen. The spinner starts disabled, which lets the tests see
// whether the gauge turns it on.
struct Altimeter : testing::Test {
    StartedRun run;
    Screen screen;
    DashboardAltitudeController* gauge = Element("Gauge", screen).With<DashboardAltitudeController>();

    Altimeter() {
        gauge->tilingRawImageHeight = {Element("Tape", screen).With<UiTexture>()};
        gauge->mapTilingImage = Element("Map", screen).With<UiTexture>();
        gauge->dashboardRotateTrans = SceneObject::Create("Panel", screen);
        gauge->zRotationIndicator = SceneObject::Create("Roll", screen);
        auto* spinner = SceneObject::Create("Spinner", screen)->Add<Rotate>();
        spinner->SetEnabled(false);
        gauge->altitudeGaugeRotationAnim = {spinner};
        Ground();
    }
};

}  // namespace

TEST_F(Altimeter, ShowsTheHeightAboveTheLevel) {
    gauge->heightTxt =
        Placed<Quorvane::UI::Label>(Element("Height", screen), [](auto& label) { label.SetFont(Font::BuiltIn()); });
    run.body->SetPosition({0, 12.34f, 0});
    // The drone hovers right below the vehicle with its top at 8.5. It must not pass for the
    // ground: the text shows ten times 12.34 without the fraction, 123.
    Thing("Drone").At(0, 8, 0).Box(1, 1, 1).Kinematic();
    RunFor(0.1);
    EXPECT_EQ(gauge->heightTxt->Text(), "123");
    EXPECT_TRUE(gauge->altitudeGaugeRotationAnim[0]->IsEnabled());
    const float tape = gauge->tilingRawImageHeight[0]->area.y;
    run.body->SetVelocity({0, 10, 5});
    RunFor(0.5);
    // Climbing gives the spinner a negative multiplier. In 0.5 s at this velocity the body moves
    // 2.5 along z and 5 up, for which the map scrolls 0.25 forward and the tape 0.1 back.
    EXPECT_NEAR(gauge->altitudeGaugeRotationAnim[0]->speerMultiplier, -2, 0.01f);
    EXPECT_NEAR(gauge->mapTilingImage->area.y, 0.25f, 0.02f);
    EXPECT_NEAR(gauge->tilingRawImageHeight[0]->area.y, tape - 0.1f, 0.02f);
}

TEST_F(Altimeter, LeansWithTheVehicleWithinItsBounds) {
    run.body->SetPosition({0, 50, 0});
    run.body->SetRotation(Quaternion::Euler(0, 0, 30));
    RunFor(2);
    // The panel leans the same way as the vehicle but stops at 4 degrees, while the indicator
    // turns the full 30 the other way: 360 - 30 = 330.
    EXPECT_NEAR(gauge->dashboardRotateTrans->Angles().z, 4, 0.1f);
    EXPECT_NEAR(gauge->zRotationIndicator->Angles().z, 330, 0.1f);
    run.body->SetRotation({0, 1, 0, 0});  // half a turn about y: no roll can be read from it
    RunFor(2);
    // The signed difference is compared because an angle just below 0 reads as nearly 360.
    EXPECT_NEAR(AngleDifference(0, gauge->dashboardRotateTrans->Angles().z), 0, 0.1f);
}

TEST_F(Altimeter, RestsInLowQuality) {
    QualityManager::HqEnabledStatic = false;
    run.body->SetPosition({0, 50, 0});
    RunFor(0.1);
    EXPECT_FALSE(gauge->IsEnabled());
    EXPECT_FALSE(gauge->altitudeGaugeRotationAnim[0]->IsEnabled());
}
