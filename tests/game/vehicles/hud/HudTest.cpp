/*
 * Checks the gauges of the HUD and the result train: distance meter, boost bar, speedometer, speed
 * lines and falling wagons. The tests build each component by hand, feed it values and read texts,
 * bar fills, angles and positions. The two tests with tables start a fresh world and set the
 * edition before making the component.
 */
#include <gtest/gtest.h>

#include "engine/render/effects/ParticleSystem.h"
#include "engine/ui/UiText.h"
#include "game/economy/result/MultiplierIndicator.h"
#include "game/vehicles/hud/BoostBar.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "game/vehicles/hud/EndScreenTrainAnim.h"
#include "game/vehicles/hud/SpeedParticlesController.h"
#include "game/vehicles/hud/Speedometer.h"
#include "tests/support/Bodies.h"
#include "tests/support/Edition.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// A distance meter with a counter, a bar and a mark on a line from x = 0 to 100.
struct Meter {
    DistanceManager* manager = SceneObject::Create("Meter")->Add<DistanceManager>();
    SceneObject* mark = SceneObject::Create("Mark", manager->Host());

    Meter() {
        manager->counterTxt = Element("Counter", manager->Host()).With<UiText>();
        manager->barImage = Element("Bar", manager->Host()).With<UiImage>();
        manager->startTrans = SceneObject::Create("Start", manager->Host());
        manager->endTrans = SceneObject::Create("End", manager->Host());
        manager->endTrans->SetLocalPosition({100, 0, 0});
        manager->middleObjects = {mark};
        mark->SetLocalPosition({0, 5, 0});
        RunFrames(1);
    }
};

}  // namespace

TEST(DistanceMeter, ShowsWholeMetresByTheRulesOfTheEdition) {
    // The bar is distance over goal and isn't clamped: 250 / 200 = 1.25 and -3 / 200 = -0.015. The
    // mark is held between the two ends, so these give 100 and 0. The text depends on the edition:
    // Edition20 shows -3 as 0, and Edition36 keeps the greatest distance, 120, while its bar falls
    // back to 80 / 200 = 0.4.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        std::vector<int> distances;
        const char* text;
        float bar, mark;
    } cases[] = {{Edition02, {-3}, "-3", -0.015f, 0},
                 {Edition20, {-3}, "0", -0.015f, 0},
                 {Edition02, {120, 80}, "80", 0.4f, 40},
                 {Edition36, {120, 80}, "120", 0.4f, 40},
                 {Edition02, {250}, "250", 1.25f, 100}};
    for (const auto& run : cases) {
        World::StartAfresh();
        Clock::ByHand();
        PlayEdition(run.edition);
        Meter meter;
        EXPECT_EQ(meter.manager->counterTxt->Text(), "0");
        for (const int distance : run.distances) meter.manager->SetDistance(distance, 200);
        EXPECT_EQ(meter.manager->counterTxt->Text(), run.text);
        EXPECT_FLOAT_EQ(meter.manager->barImage->fill, run.bar);
        EXPECT_EQ(meter.mark->LocalPosition(), Vector3(run.mark, 5, 0));
    }
}

TEST(DistanceMeter, KeepsItsMarksForLater) {
    PlayEdition(Edition01);
    Meter meter;
    meter.manager->marker = SceneObject::Create("Border", meter.manager->Host());
    meter.manager->SetMarkers({10, 20, 30}, 100);
    // Fewer marks than before reuse the existing objects: the first moves to 50 / 100 of the line,
    // which is x = 50, and the other two are hidden but stay in the list.
    meter.manager->SetMarkers({50}, 100);
    ASSERT_EQ(meter.manager->markerList.size(), 3u);
    EXPECT_FLOAT_EQ(meter.manager->markerList[0]->LocalPosition().x, 50);
    EXPECT_FALSE(meter.manager->markerList[1]->IsActiveSelf());
    EXPECT_FALSE(meter.manager->markerList[2]->IsActiveSelf());
}

TEST(BoostBar, TurnsItsNeedleAndWarnsOnce) {
    SceneObject* object = SceneObject::Create("Bar");
    // Kept inactive until its fields are filled, so the component starts up with its image, needle
    // and warning in place.
    object->SetActive(false);
    auto* bar = object->Add<BoostBar>();
    bar->barImage = Element("Fill", object).With<UiImage>();
    bar->indicatorParent = SceneObject::Create("Needle", object);
    SceneObject* warning = SceneObject::Create("Warning", object);
    bar->boostBarAnimations.push_back({.startOnBoostPercent = 0.25f, .enableWithAnim = {warning}});
    object->SetActive(true);

    bar->BarFillAmount(0.5f);
    EXPECT_NEAR(bar->indicatorParent->LocalAngles().z, 90, 0.01f);
    EXPECT_FALSE(warning->IsActiveSelf());
    // The warning comes on as soon as the fill is down to its threshold of 0.25, and filling the
    // bar again doesn't take it away.
    bar->BarFillAmount(0.25f);
    EXPECT_TRUE(warning->IsActiveSelf());
    bar->BarFillAmount(1);
    EXPECT_TRUE(warning->IsActiveSelf());
}

TEST(ResultTrain, EachFallenWagonLowersTheMultiplier) {
    SceneObject* page = SceneObject::Create("Page");
    auto* indicator = page->Add<MultiplierIndicator>();
    SceneObject* object = SceneObject::Create("Train", page);
    auto* train = object->Add<EndScreenTrainAnim>();
    const auto place = [&](const char* name, float x) {
        SceneObject* placed = SceneObject::Create(name, object);
        placed->SetLocalPosition({x, 0, 0});
        return placed;
    };
    train->trainParent = place("Wagons", 0);
    for (int i = 0; i < 6; ++i)
        SceneObject::Create("Wagon", train->trainParent)->SetLocalPosition({float(-10 * i), 0, 0});
    train->barrierParent = place("Barrier", 0);
    train->barrierTrigger = place("Crash", 5);
    train->fallTrigger = place("End of track", 5);
    train->multiplierTxt = Element("Multiplier", object).With<UiText>();
    train->animPosition1 = {60, 0, 0};
    RunFrames(1);

    std::vector<int> indices;
    for (int wagon = 0; wagon < 6; ++wagon) {
        // The share of the way puts the train at x = 10 * wagon + 6, so on each turn one more
        // wagon has just passed the triggers at 5: for wagon 2 the train is at 26 and that wagon,
        // 20 behind, at 6.
        train->UpdateAnim(float(10 * wagon + 6) / 60);
        RunFrames(3);
        indices.push_back(indicator->powerMultiplierIndex);
    }
    // The index falls by one for each wagon and stops at 0, where the sixth wagon leaves it.
    EXPECT_EQ(indices, (std::vector{4, 3, 2, 1, 0, 0}));
    EXPECT_FALSE(train->allowLoopSound);
}

TEST(Speedometer, SpeaksTheUnitOfTheEdition) {
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        const char *atFirst, *speed, *jump;
        float shown;
    } cases[] = {{Edition01, "", "100 km/h", "2,000 km/h", 100}, {Edition02, "0 MPH", "62 MPH", "1,243 MPH", 62.1371f}};
    for (const auto& way : cases) {
        World::StartAfresh();
        Clock::ByHand();
        PlayEdition(way.edition);
        SceneObject* object = SceneObject::Create("Gauge");
        object->SetActive(false);
        auto* gauge = object->Add<Speedometer>();
        auto* text = Element("Speed", object).With<UiText>();
        gauge->speedometerTxt = text;
        gauge->indicatorParent = SceneObject::Create("Needle", object);
        // The needle takes the signed speed: -100 gives 30 degrees, whereas the text shows 100
        // without its sign.
        gauge->speedometerCurve = Curve::Linear(-100, 30, 100, -90);
        gauge->showTxt = true;
        object->SetActive(true);
        EXPECT_EQ(text->Text(), way.atFirst);
        gauge->SetSpeed(-100);
        EXPECT_EQ(text->Text(), way.speed);
        EXPECT_NEAR(gauge->indicatorParent->LocalRotation().Angles().z, 30, 0.01f) << "backwards";
        gauge->SetJumpSpeed(2000);
        // The first jump speed holds, so 10 is ignored. Neither call touches currentSpeed, which
        // stays at the converted 100 * 0.621371 = 62.1371 in miles.
        gauge->SetJumpSpeed(10);
        EXPECT_EQ(text->Text(), way.jump) << "counts once";
        EXPECT_FLOAT_EQ(gauge->currentSpeed, way.shown);
    }
}

TEST(SpeedLines, FollowTheVehicleAndFadeOut) {
    PlayEdition(Edition01);
    auto* particles = SceneObject::Create("Lines")->Add<ParticleSystem>();
    auto* lines = particles->Host()->Add<SpeedParticlesController>();
    lines->emissionFactor = 0.5f;
    lines->bodyRigid = Thing("Vehicle").Box(1, 1, 1).Dynamic().Weightless().Place()->Get<Body>();
    lines->bodyRigid->SetVelocity({10, 0, 0});
    RunFrames(2);
    EXPECT_EQ(particles->rate, 0);
    lines->ShowParticle();
    RunFrames(1);
    // The rate is speed times emissionFactor, 10 * 0.5 = 5.
    EXPECT_NEAR(particles->rate, 5, 0.01f);
    EXPECT_EQ(particles->Host()->Forward(), Vector3::Right);
    lines->FadeOutParticle();
    // The fade takes about half a second: after 0.25 seconds half of 5 is left, and after 0.55 the
    // rate is 0 and the component has switched itself off.
    RunFor(0.25);
    EXPECT_NEAR(particles->rate, 2.5f, 0.3f);
    RunFor(0.3);
    EXPECT_EQ(particles->rate, 0);
    EXPECT_FALSE(lines->IsEnabled());
}
