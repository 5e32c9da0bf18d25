/*
 * Checks how stunts, distances and hits become points, and how points become the reward on the
 * result page. Points() counts at once, while the reward arrives when a notification has run its
 * course, so several tests let time pass between the two. EarningRun opens the scene with both,
 * and a test that needs a clean count starts a fresh world or takes the reward out between steps.
 */
#include <gmock/gmock.h>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Contact.h"
#include "engine/ui/UiText.h"
#include "game/economy/scoring/PointsAddScript.h"
#include "game/level/goals/FinishTarget.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "tests/support/ResultPage.h"

using namespace engine;
using Score = PointsManager::PointsType;

namespace {

/// Turns a body in free flight about one of its axes.
void Turn(const Vector3& axis, float turns) {
    Body* body = SceneObject::Create("Tumbler")->Add<Body>();
    // Without gravity and drag the spin stays constant, so time alone decides how far the body
    // turns.
    body->useGravity = false;
    body->angularDrag = 0;
    body->SetSpin(axis * (2 * Pi));
    Points().ChangeTargetTrans(body);
    Points().StartCheckingPoints();
    // At one turn a second and 50 frames a second, 0.6 turns take 30 frames. The added 0.5 rounds
    // to the nearest frame instead of cutting down.
    RunFrames(int(turns * 50 + 0.5f));
    Points().ChangeTargetTrans(nullptr);
}

int Count(Score type) {
    return Points().currentPoints[size_t(type)];
}

}  // namespace

TEST(Points, ATurnCountsFromItsSecondHalf) {
    // The count goes up at each half turn: 0.4 gives 0, 0.6 gives 1, 1.4 still 1, and 1.6 gives 2.
    // Flips are told apart by direction, while barrel rolls count the same both ways.
    const struct {
        Vector3 axis;
        float turns;
        Score type;
        int count;
    } cases[] = {{Vector3::Right, 0.4f, Score::frontFlips, 0},
                 {Vector3::Right, 0.6f, Score::frontFlips, 1},
                 {Vector3::Left, 1.6f, Score::backFlips, 2},
                 {Vector3::Forward, 0.6f, Score::barrelRolls, 1},
                 {Vector3::Back, 1.4f, Score::barrelRolls, 1}};
    for (const auto& flight : cases) {
        World::StartAfresh();
        EarningRun().Open();
        Turn(flight.axis, flight.turns);
        EXPECT_EQ(Count(flight.type), flight.count) << NameOf(flight.type) << " " << flight.turns;
    }
}

TEST(Points, ARowOfTheSameKindIsPaidAsOne) {
    EarningRun{.points = R"("notificationTxtLabel": "#Title", "notificationTxtValue": "#Best")"}.Open();
    for (int i = 0; i < 3; ++i) {
        Points().ShowPointsNotification(Score::frontFlips, 100);
        // The next notification of the same kind comes while the last is still shown, so it joins
        // the row: the value grows from 100 to 300 and nothing is paid yet.
        RunFrames(3);
        EXPECT_EQ(Points().notificationTxtLabel->Text(), i ? "FRONT FLIP x" + std::to_string(i + 1) : "FRONT FLIP");
        EXPECT_EQ(Points().notificationTxtValue->Text(), std::to_string(100 * (i + 1)));
        EXPECT_EQ(Page().totalReward, 0);
    }
    // Once the row has run out, its sum is paid in one go and the coroutine stops.
    RunFor(2.5);
    EXPECT_EQ(Page().totalReward, 300);
    EXPECT_FALSE(Points().pointsNotificationCorutineRunning);
}

TEST(Points, TheEndOfARunPaysWhatWaitsWithoutShowingIt) {
    EarningRun().Open();
    Points().SetSpeedUp(true, true, false);
    Points().ShowPointsNotification(Score::jumpSpeed, 60);
    Points().ShowPointsNotification(Score::totalDistance, 250);
    RunFrames(2);
    // The first notification is paid within two frames because another waits behind it. The second
    // has none behind it and stays on display, so its 250 come later.
    EXPECT_EQ(Page().totalReward, 60);
    EXPECT_EQ(Points().currentShownNotificationType, Score::totalDistance);
    RunFor(1.5);
    EXPECT_EQ(Page().totalReward, 310);
    // With the third flag set, even the last notification is paid within two frames: 310 + 5.
    Points().SetSpeedUp(true, true, true);
    Points().ShowPointsNotification(Score::totalDistance, 5);
    RunFrames(2);
    EXPECT_EQ(Page().totalReward, 315);
}

TEST(Points, EachStreakPaysTheSumOfAllBeforeIt) {
    EarningRun().Open();
    Points().SetEnabled(true);
    Points().pointsToCoinsFactor[size_t(Score::airTime)] = 10;
    const auto fly = [](double seconds) {
        Points().StartAddAirTimePoints();
        RunFor(seconds);
        Points().StopAirTimePoints();
        // Takes the reward out and leaves 0, so each call returns what its own streak paid.
        return std::exchange(Page().totalReward, 0);
    };
    EXPECT_EQ(fly(3), 120);
    // The second streak adds its own 120 to the first 120. The third lasts one second, adds
    // nothing, and is paid the same sum again.
    EXPECT_EQ(fly(3), 240);
    EXPECT_EQ(fly(1), 240) << "too short to add anything";
}

TEST(Points, DistancesScoreOnceARun) {
    EarningRun().Open();
    // The second round offers 81 and 251, which must be ignored: the first 80 has given 160
    // points, and the total distance stays 250.
    for (int i = 0; i < 2; ++i) {
        Points().AddDistancePoints(80 + float(i));
        Points().AddTotalDistancePoints(250 + float(i));
    }
    EXPECT_EQ(Count(Score::landingDistance), 160);
    EXPECT_EQ(Points().GetCurrentTotalDistance(), 250);
    // A new start lets the total distance be set again, here to 300, while the landing points stay
    // at 160.
    GameManager::Instance()->OnGameplayStart.Raise();
    Points().AddDistancePoints(90);
    Points().AddTotalDistancePoints(300);
    EXPECT_EQ(Count(Score::landingDistance), 160);
    EXPECT_EQ(Points().GetCurrentTotalDistance(), 300);
}

TEST(Points, HitsMayTakePointsAwayAndEndWithTheGoal) {
    EarningRun().Open();
    const auto hit = [](int points, bool canLose) { Points().ShowHitNotification({}, points, true, canLose); };
    hit(30, true);
    EXPECT_EQ(Count(Score::hit), 30);
    // Taking 50 from 30 stops at 0 and doesn't go negative.
    hit(-50, true);
    EXPECT_EQ(Count(Score::hit), 0);
    EXPECT_EQ(Page().totalReward, 0);
    // Given no points, the manager picks an amount itself, so a range is checked.
    hit(0, false);
    EXPECT_GE(Count(Score::hit), 10);
    EXPECT_LE(Count(Score::hit), 30);
    FinishTarget::IsDone = true;
    const int before = Count(Score::hit);
    hit(100, false);
    EXPECT_EQ(Count(Score::hit), before);
    // After the goal, hits with given points are ignored, but this shorter form still adds at
    // least 20.
    Points().ShowHitNotification({}, true);
    EXPECT_GE(Count(Score::hit), before + 20);
}

TEST(PointsAddScript, GivesItsPointsToTheVehicleOnce) {
    EarningRun().Open();
    SceneObject* prop = SceneObject::Create("Crate");
    auto* shape = SceneObject::Create("Shape", prop)->Add<BoxCollider>();
    auto* script = prop->Add<PointsAddScript>();
    RunFrames(1);
    // After one frame the script has tagged its child shape too, not just its own object.
    EXPECT_EQ(shape->Host()->tag, "hitPointAdded");
    auto* other = SceneObject::Create("Other")->Add<BoxCollider>();
    script->OnTriggerEnter(*other);
    EXPECT_EQ(Page().totalReward, 0);
    // The layer decides who gets the points. The same collider earned nothing before it was put on
    // the vehicles' layer.
    other->Host()->layer = VehicleLayers::CarLayerValue();
    for (int i = 0; i < 2; ++i) script->OnTriggerEnter(*other);
    EXPECT_GE(Page().totalReward, 1000);
    EXPECT_LE(Page().totalReward, 1500);
}

TEST(PointsAddScript, BoundsInTheWrongOrderGiveTheFirst) {
    EarningRun().Open();
    auto* script = SceneObject::Create("Crate")->Add<PointsAddScript>();
    // The lower bound is above the upper one, so there is no range to pick from and the first
    // value, 7, is paid.
    script->pointsToAdd = {7, 3};
    RunFrames(1);
    auto* car = SceneObject::Create("Car")->Add<BoxCollider>();
    car->Host()->layer = VehicleLayers::CarLayerValue();
    script->OnContactEnter(Contact{.other = car});
    EXPECT_EQ(Page().totalReward, 7);
}
