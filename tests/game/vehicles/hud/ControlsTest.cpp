/*
 * Checks the on-screen controls: the steering wheel, touch feedback objects, a promotion button,
 * and objects that hide by time or by the number of ended runs. The wheel tests share a fixture
 * whose car they write to directly, while the others build their own scene. Results are read from
 * active states, panel flags and the journal.
 */
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/DisableToggles.h"
#include "game/vehicles/hud/DisplayAppButton.h"
#include "game/vehicles/hud/EnableOnInput.h"
#include "game/vehicles/hud/SteeringWheel.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

class WheelOnScreen : public testing::Test {
protected:
    void SetUp() override {
        SmallEconomy().Open();
        car = SmallEconomy::Roster().CarScript();
        const Screen screen;
        Element root("Steering", screen);
        panel = Element("Panel", root).Size(400, 400).With<GuiRectAnim>();
        wheel = Placed<SteeringWheel>(root, [&](SteeringWheel& wheel) {
            wheel.content = SceneObject::Create("Content", panel->Host());
            wheel.rotTrans = SceneObject::Create("Wheel", wheel.content);
        });
        RunFrames(1);
    }
    // Sets the flag before raising the event, because the wheel decides on hearing of the
    // selection whether to show its content.
    void Select(bool isTurnedByDragging) const {
        car->useInputRotation = isTurnedByDragging;
        NewCarCounterManager::SelectedCarEvent.Raise(SmallEconomy::Roster().SelectedCarSettings());
    }
    // The car component is switched off after the start, so the input fields keep what the tests
    // write into them.
    void StartRun() const {
        GameManager::Instance()->StartGameplay();
        car->SetEnabled(false);
    }
    // Measures from 0 as a signed difference, so a turn to the other side reads as -90 and not as
    // 270.
    float AngleAt(float dragged) const {
        car->inputRotationZ = dragged;
        RunFrames(1);
        return AngleDifference(0, wheel->rotTrans->LocalAngles().z);
    }

    RearWheelDrive* car = nullptr;
    GuiRectAnim* panel = nullptr;
    SteeringWheel* wheel = nullptr;
};

TEST_F(WheelOnScreen, TurnsWithTheDragUntilTheFirstHit) {
    Select(true);
    EXPECT_FALSE(panel->show);
    StartRun();
    EXPECT_TRUE(panel->show);
    EXPECT_NEAR(AngleAt(45), 45, 0.01f);
    // A drag beyond the limit is clamped: -500 turns the wheel to -90.
    EXPECT_NEAR(AngleAt(-500), -90, 0.01f);

    car->afterFirstHit = car->useInputConstantForce = true;
    EXPECT_NEAR(AngleAt(0), 0, 0.01f) << "it still steers";
    EXPECT_TRUE(wheel->IsEnabled());
    // After the first hit the constant force is the last reason to keep the wheel; without it the
    // component disables itself and hides its content.
    car->useInputConstantForce = false;
    RunFrames(1);
    EXPECT_FALSE(wheel->IsEnabled());
    EXPECT_FALSE(wheel->content->IsActiveSelf());
}

TEST_F(WheelOnScreen, ShowsOnlyForVehiclesThatTurn) {
    Select(false);
    EXPECT_FALSE(wheel->content->IsActiveSelf());
    Select(true);
    EXPECT_TRUE(wheel->content->IsActiveSelf()) << "the next vehicle has a use for it";
    Select(false);
    StartRun();
    EXPECT_FALSE(panel->show);
}

TEST(InputFeedback, ShowsTouchAndRelease) {
    SceneObject* down = SceneObject::Create("Down");
    SceneObject* up = SceneObject::Create("Up");
    const auto place = [](SceneObject* down, SceneObject* up) {
        return Placed<EnableOnInput>(SceneObject::Create("Feedback"), [&](EnableOnInput& feedback) {
            feedback.inputDownObject = down;
            feedback.inputUpObject = up;
        });
    };
    place(down, up);
    // With one of its two objects absent the feedback turns itself off instead of reacting to
    // touches.
    const auto* half = place(SceneObject::Create("Alone"), nullptr);
    RunFrames(1);
    EXPECT_FALSE(half->IsEnabled());
    EXPECT_FALSE(down->IsActive() || up->IsActive());
    Finger finger;
    finger.Down();
    EXPECT_TRUE(down->IsActive() && !up->IsActive());
    finger.Up();
    EXPECT_TRUE(!down->IsActive() && up->IsActive());
}

TEST(AppButton, OpensThePageOutsideOfRuns) {
    // With a raycast the page opens on the press, otherwise on the release; during a run it opens
    // in neither case. In the raycast row the release is true as well because both checks look
    // back to the same mark.
    const struct {
        bool useRaycast, isRun, opensWhenPressed, opensWhenReleased;
    } cases[] = {{false, false, false, true},
                 {true, false, true, true},
                 {false, true, false, false},
                 {true, true, false, false}};
    for (const auto& way : cases) {
        World::StartAfresh();
        Clock::ByHand();
        Resources::Provide("DisplayAppCrossPromoConfig.json",
                           R"({"asset": "DisplayAppCrossPromoConfig", "android_displayAppID": ["com.example.zero"]})");
        const Screen screen;
        SceneObject* eye = SceneObject::Create("Eye");
        eye->tag = "MainCamera";
        eye->Add<Camera>();
        SceneObject* object = SceneObject::Create("Billboard");
        object->SetPosition({0, 0, 10});
        object->Add<BoxCollider>();
        Placed<DisplayAppButton>(object, [&](DisplayAppButton& button) {
            button.displayApp = DisplayAppEnumType::PromoApp00;
            button.useRaycast = way.useRaycast;
        });
        RunFrames(2);
        GameManager::inGameplay = way.isRun;
        const uint64_t mark = Journal::Mark();
        Finger finger;
        finger.At(540, 960).Down();
        EXPECT_EQ(Journal::Has("com.example.zero", mark), way.opensWhenPressed);
        finger.Up();
        EXPECT_EQ(Journal::Has("com.example.zero", mark), way.opensWhenReleased);
    }
}

TEST(TimedObject, WaitsAnewEachTimeItIsShown) {
    SceneObject* hint = SceneObject::Create("Hint");
    hint->Add<DisableAfterTime>();
    RunFor(2);
    hint->SetActive(false);
    hint->SetActive(true);
    // The wait lies between 2.9 and 3.1 seconds and starts over when the object is shown again.
    // Were the first 2 seconds counted, it would be gone after 1 more.
    RunFor(2.9);
    EXPECT_TRUE(hint->IsActive());
    RunFor(0.2);
    EXPECT_FALSE(hint->IsActive());
}

TEST(ObjectForLater, IsHiddenUntilEnoughRunsAreOver) {
    SmallEconomy().Open();
    GameManager::Instance()->SetAttemptsEndCounter(2);
    const auto place = [](int runs, bool returns) {
        SceneObject* object = SceneObject::Create("Offer");
        Placed<DisableGameObjectAtAttemts>(object, [&](DisableGameObjectAtAttemts& hiding) {
            hiding.disableAtAttemptsEnd = runs;
            hiding.reenableAtGameplayStart = returns;
        });
        RunFrames(1);
        return object;
    };
    // With 2 ended runs a threshold of 3 hides the object, while 2 is reached and -1 sets no
    // threshold.
    const SceneObject *early = place(3, false), *returning = place(3, true);
    EXPECT_TRUE(place(2, false)->IsActive());
    EXPECT_TRUE(place(-1, false)->IsActive());
    EXPECT_FALSE(early->IsActive() || returning->IsActive());
    GameManager::Instance()->StartGameplay();
    EXPECT_TRUE(!early->IsActive() && returning->IsActive());

    TQPluginsBinding::isInReview = true;
    // Both flags are set before the frames run; the hidden object then comes back although its
    // threshold of 3 is still not reached.
    Utils::RemoteValue::isRemoteConfigReady = true;
    RunFrames(3);
    EXPECT_TRUE(early->IsActive()) << "reviewers see everything";
}

}  // namespace
