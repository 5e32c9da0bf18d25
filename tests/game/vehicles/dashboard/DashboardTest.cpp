/*
 * Checks the cockpit display during a run: throttle lever, speed needle, boost gauge, warning
 * lamps, progress label and the accessories beside them. Cockpit starts the run and builds a
 * dashboard with the parts that the tests share, and a callback adds what one test needs before
 * the first frame. The tests then steer through a simulated finger or through fields of the run's
 * car, let time pass and read the parts. Many expectations depend on the exact time that has
 * passed since the start.
 */
#include <gtest/gtest.h>

#include "engine/text/Font.h"
#include "engine/ui/UiImage.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/level/goals/SceneTarget.h"
#include "game/vehicles/dashboard/DashboardAccessories.h"
#include "game/vehicles/dashboard/DashboardAltitudeController.h"
#include "game/vehicles/dashboard/DashboardBrokenGlass.h"
#include "game/vehicles/dashboard/DashboardController.h"
#include "game/vehicles/hud/SteeringWheel.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/StartedRun.h"

using namespace engine;

namespace {

// The lamps start in one given state, so a test can tell which of them the dashboard has switched.
Refs<SceneObject> Lamps(int count, bool on = false) {
    Refs<SceneObject> all;
    for (int i = 0; i < count; ++i) {
        all.push_back(SceneObject::Create("Lamp"));
        all.back()->SetActive(on);
    }
    return all;
}

/// The cockpit of a run under way.
struct Cockpit {
    StartedRun run;
    Screen screen;
    SceneObject* content = nullptr;
    DashboardController* dashboard = nullptr;

    // The controller sits on the root and the drawn parts below Content, so Content can be hidden
    // without switching off the controller's own object. The callback runs after the shared parts
    // are set and may add to them or replace them.
    explicit Cockpit(MultiProject::MultiProjectTypeEnum edition = Edition01,
                     const std::function<void(DashboardController&)>& set = {})
        : run(edition) {
        const Element root("Dashboard", screen);
        content = SceneObject::Create("Content", root);
        dashboard = Placed<DashboardController>(root, [&](DashboardController& all) {
            all.throttleHandle = Element("Handle", content).With<UiImage>();
            all.boostFillImage = Element("Boost", content).With<UiImage>();
            all.boostRotateTrans = SceneObject::Create("Boost needle", content);
            all.smallSpeedometerRotateParent = SceneObject::Create("Needle", content);
            if (set) set(all);
        });
        RunFrames(1);
    }
};

}  // namespace

TEST(Dashboard, LeverAndNeedleFollowTheFinger) {
    const Cockpit cockpit;
    const DashboardController& dashboard = *cockpit.dashboard;
    // On the first frame the lever's image stands at 0.666, although nobody has touched the
    // throttle; from then on it follows throttleFactor.
    EXPECT_FLOAT_EQ(dashboard.throttleHandle->fill, 0.666f);
    Finger finger;
    finger.At(500, 500).Down();
    RunFrames(12, 1 / 60.0);
    EXPECT_GT(dashboard.throttleFactor, 0.9f);
    EXPECT_EQ(dashboard.throttleHandle->fill, dashboard.throttleFactor);
    RunFor(3.5);
    // After 0.2 + 3.5 = 3.7 s of pressing the needle is still on its way; half a second later it
    // has arrived.
    EXPECT_GT(dashboard.smallRotationFactor, 0.05f);
    RunFor(0.5);
    EXPECT_NEAR(dashboard.smallRotationFactor, 0, 0.01f);
    // Factor 0 stands for 494 degrees, which reads back as 494 - 360 = 134. Factor 1, the resting
    // position, stands for 226.5.
    EXPECT_NEAR(dashboard.smallSpeedometerRotateParent->Angles().z, 494 - 360, 10);
    finger.Up();
    RunFor(2);
    EXPECT_NEAR(dashboard.smallRotationFactor, 1, 0.02f);
    EXPECT_NEAR(dashboard.smallSpeedometerRotateParent->Angles().z, 226.5f, 10);
    EXPECT_LT(dashboard.throttleFactor, 0.01f);
}

TEST(Dashboard, BoostsByItselfUntilTheFirstTouch) {
    const Cockpit cockpit(Edition01, [](DashboardController& all) {
        all.forceThrottleUpAtStart = true;
        all.autoBoostOn = SceneObject::Create("Auto on");
        all.autoBoostOff = SceneObject::Create("Auto off");
    });
    const DashboardController& dashboard = *cockpit.dashboard;
    RunFor(0.5);
    // The automatic boost waits for the jump, so half a second on the ground changes nothing.
    EXPECT_EQ(dashboard.throttleFactor, 0);
    cockpit.run.car->afterJump = true;
    RunFor(1);
    EXPECT_GT(dashboard.throttleFactor, 0.95f);
    EXPECT_TRUE(dashboard.autoBoostOn->IsActive() && !dashboard.autoBoostOff->IsActive());
    // One short tap ends the automatic boost for good: the throttle falls back and the two signs
    // change places.
    Finger().At(500, 500).Down().Up();
    RunFor(1);
    EXPECT_LT(dashboard.throttleFactor, 0.01f);
    EXPECT_TRUE(!dashboard.autoBoostOn->IsActive() && dashboard.autoBoostOff->IsActive());
}

TEST(Dashboard, BoostGaugeFillsAtTheStart) {
    const Cockpit cockpit;
    EXPECT_EQ(cockpit.dashboard->boostFillImage->fill, 0);
    RunFor(0.4);
    // The gauge stays empty for a moment before it begins to fill.
    EXPECT_EQ(cockpit.dashboard->boostFillImage->fill, 0);
    RunFor(5);
    EXPECT_EQ(cockpit.dashboard->boostFillImage->fill, 1);
    // The factor settles at 1.105 * 0.82 = 0.9061 although the image is full, so the two values
    // must not be taken for the same.
    EXPECT_NEAR(cockpit.dashboard->boostFactor, 1.105f * 0.82f, 0.001f);
}

TEST(Dashboard, FirstHitSetsOffTheAlarm) {
    const Cockpit cockpit(Edition01, [](DashboardController& all) {
        all.lights1 = Lamps(4);
        all.lights2 = Lamps(3);
        // These three start lit, unlike the others, so the count of 1 below shows that the
        // dashboard has put two of them out.
        all.lights3 = Lamps(3, true);
        all.whiteNoiseObjectsToEnable = Lamps(1);
        all.whiteNoiseObjectsToDisable = Lamps(1, true);
        all.whiteNoiseObjectsToAnim = Lamps(1);
        all.brokenGlass = SceneObject::Create("Glass")->Add<DashboardBrokenGlass>();
        all.brokenGlass->brokenGlassTrans = Lamps(1)[0];
        all.dashboardWunderHalvornBaums = {SceneObject::Create("Tree")->Add<DashboardWunderHalvornBaum>()};
    });
    const DashboardController& dashboard = *cockpit.dashboard;
    const auto lit = [](const Refs<SceneObject>& lamps) {
        return std::ranges::count_if(lamps, [](SceneObject* lamp) { return lamp->IsActive(); });
    };
    RunFor(0.2);
    EXPECT_EQ(lit(dashboard.lights3), 1);
    // This covers two steps of 0.66 s with 0.1 s to spare, after which two of the four lamps are
    // lit.
    RunFor(0.66 * 2 + 0.1);
    EXPECT_EQ(lit(dashboard.lights1), 2);

    cockpit.run.car->afterFirstHit = true;
    // The extra 0.02 s puts the later samples between two flickers of 0.1 s instead of right on
    // one.
    RunFor(0.12);
    EXPECT_TRUE(dashboard.whiteNoiseObjectsToEnable[0]->IsActive());
    EXPECT_FALSE(dashboard.whiteNoiseObjectsToDisable[0]->IsActive());
    EXPECT_TRUE(dashboard.brokenGlass->brokenGlassTrans->IsActive());
    EXPECT_TRUE(dashboard.lights2[2]->IsActive());
    EXPECT_TRUE(dashboard.dashboardWunderHalvornBaums[0]->crashed);
    int flickers = 0;
    for (int i = 0; i < 10; ++i) {
        const bool before = dashboard.whiteNoiseObjectsToAnim[0]->IsActive();
        RunFor(0.1);
        // Adds 1 when the object has changed its state since the last sample. Nine of ten changes
        // are enough, as frame times may shift one of them across a sample.
        flickers += dashboard.whiteNoiseObjectsToAnim[0]->IsActive() != before;
        // The first two alarm lamps take turns, so at each sample exactly one of them is lit.
        EXPECT_NE(dashboard.lights2[0]->IsActive(), dashboard.lights2[1]->IsActive());
    }
    EXPECT_GE(flickers, 9);
    // A step that was under way at the hit may still finish; the count is taken after that. The
    // next 1.5 s would hold two more steps, so an equal count means the row has stopped.
    RunFor(0.66);
    const auto resting = lit(dashboard.lights1);
    RunFor(1.5);
    EXPECT_EQ(lit(dashboard.lights1), resting);
}

TEST(Dashboard, ShowsTheProgressInPercent) {
    const Cockpit cockpit(Edition01, [](DashboardController& all) {
        all.levelCompletedPercentage = Placed<Quorvane::UI::Label>(Element("Percent", all.Host()),
                                                                   [](auto& label) { label.SetFont(Font::BuiltIn()); });
    });
    const Quorvane::UI::Label& percent = *cockpit.dashboard->levelCompletedPercentage;
    // Neither a goal nor a result screen exists yet, and the label must cope with that by showing
    // zero.
    EXPECT_EQ(percent.Text(), "0%");
    SceneObject::Create("Goal")->Add<SceneTarget>()->SetPosition({0, 0, 1000});
    SceneObject::Create("Result")->Add<ResultScreenManager>();
    // 424 of 1000 is 42.4 percent, and the fraction is dropped.
    cockpit.run.car->currentDistance = 424;
    RunFor(0.2);
    EXPECT_EQ(percent.Text(), "42%");
}

TEST(Dashboard, CanBeTurnedOffInItsEdition) {
    // In Edition18 either the remote switch or the first-level rule is enough to turn the
    // dashboard off; Edition01 ignores both, even together.
    const struct {
        const char* name;
        MultiProject::MultiProjectTypeEnum edition;
        bool firstLevelRule;
        const char* remote;
        bool isOn;
    } cases[] = {{"plain", Edition18, false, "false", true},
                 {"remote switch", Edition18, false, "true", false},
                 {"first level", Edition18, true, "false", false},
                 {"another edition", Edition01, true, "true", true}};
    for (const auto& way : cases) {
        SCOPED_TRACE(way.name);
        World::StartAfresh();
        Clock::ByHand();
        // The remote value has to be in place before the cockpit is built, because the dashboard
        // decides at its start.
        ProvideRemoteValues({{"_GAME_DASHBOARD_DISABLE", way.remote}});
        SceneObject* wheel = nullptr;
        const Cockpit cockpit(way.edition, [&](DashboardController& all) {
            all.disableDashboardAtFirstLevel = way.firstLevelRule;
            all.Host()->Add<DashboardAltitudeController>();
            wheel = SceneObject::Create("Wheel", all.Host());
            wheel->SetLocalPosition({3, 4, 0});
            all.steeringWheelTrans = wheel;
            // The new parent lies outside the dashboard. With the dashboard off, the steering
            // wheel moves there and its local position becomes zero; otherwise it keeps its parent
            // and its x of 3.
            all.steeringWheelParentTrans = SceneObject::Create("Middle");
        });
        EXPECT_EQ(cockpit.dashboard->IsEnabled(), way.isOn);
        EXPECT_EQ(cockpit.dashboard->Get<DashboardAltitudeController>()->IsEnabled(), way.isOn);
        EXPECT_EQ(cockpit.content->IsActiveSelf(), way.isOn);
        EXPECT_EQ(wheel->Parent() == cockpit.dashboard->steeringWheelParentTrans, !way.isOn);
        EXPECT_EQ(wheel->LocalPosition().x, way.isOn ? 3 : 0);
    }
}

TEST(Dashboard, AccessoriesBelongToLevels) {
    const StartedRun run;
    // The run is on level index 0. Dice that begin at 1 are hidden, while a photo that ends at 0
    // is shown, so the upper bound is inclusive.
    auto* dice = Placed<DashboardAccessories>(SceneObject::Create("Dice"),
                                              [](DashboardAccessories& one) { one.unlockFromLevelIndex = 1; });
    auto* photo = Placed<DashboardAccessories>(SceneObject::Create("Photo"),
                                               [](DashboardAccessories& one) { one.unlockToLevelIndex = 0; });
    RunFrames(1);
    EXPECT_FALSE(dice->Host()->IsActive());
    EXPECT_TRUE(photo->Host()->IsActive());
}
