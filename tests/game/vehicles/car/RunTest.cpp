/*
 * Plays whole vehicle runs on a ramp level with a clock advanced by hand and checks how they end
 * and how far they go. Ride holds the vehicle, the edition and the scripted input. Its Play builds
 * a new world, feeds the input frame by frame until gameplay stops, and returns an Outcome to
 * compare. The remaining tests set up shorter scenes themselves for endings that need a special
 * start. The world and clock are reset before the scene is opened, and the vehicle is in place
 * before gameplay starts.
 */
#include <gtest/gtest.h>

#include "engine/core/Enums.h"
#include "game/core/ui/BoardManager.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/hud/DistanceManager.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/MainScene.h"
#include "tests/support/RampLevel.h"
#include "tests/support/Run.h"

using namespace engine;

namespace {

/// A volume of the level that ends the run in its own way.
class EndVolume : public Component {
public:
    // Must be set before a vehicle enters, because calling an empty std::function throws. Play
    // assigns it before the first frame runs.
    std::function<void(RearWheelDrive&)> end;
    void OnTriggerEnter(Collider& other) override {
        if (auto* car = other.Above<RearWheelDrive>()) end(*car);
    }
};

// The defaults describe a run that never started, so a test on ended fails unless Play has filled
// it in.
struct Outcome {
    bool ended = false;
    double seconds = 0;
    float distance = 0;
    int shown = 0, told = 0;  ///< by the counter and by the result page, metres
};

/// One run at 60 frames a second on a fresh device.
struct Ride {
    Vehicle vehicle;
    MultiProject::MultiProjectTypeEnum edition = Edition01;
    // The default of 1000 lies beyond the 60 seconds that Play allows, so by default the finger is
    // never lifted and the run is never skipped.
    double holdsFrom = 0, holdsTo = 1000;      ///< seconds in which the finger is down
    std::function<void(RearWheelDrive&)> end;  ///< by a volume 120 m behind the jump
    double skipsAt = 1000;

    // Can be called repeatedly on one Ride, as it begins with a fresh world each time. The vehicle
    // is placed above the ramp, 78 before the jump.
    Outcome Play() {
        World::StartAfresh();
        Clock::ByHand();
        MainScene{.edition = edition, .components = R"({"type": "DistanceManager"}, {"type": "ResultScreenManager"})"}
            .Open();
        RampLevel level;
        RearWheelDrive* car = vehicle.At(0, 30.6f, -78).Place();
        if (end) Thing("End").At(0, 10, 120).Box(200, 40, 4).Trigger().Place()->Add<EndVolume>()->end = end;
        RunFor(1);
        GameManager::Instance()->StartGameplay();
        Outcome outcome;
        // The limit is 3600 frames, or 60 seconds. A run that reaches it still has inGameplay set
        // and is reported as not ended.
        for (int frame = 0; frame < 60 * 60 && GameManager::inGameplay; ++frame) {
            const double time = frame / 60.0;
            // Input goes in before the frame is run, so it takes effect in the frame whose time
            // made it due.
            if (IsDue(time, holdsFrom)) Input::Feed(InputEvent::Press(0, {500, 500}));
            if (IsDue(time, holdsTo)) Input::Feed(InputEvent::Release(0));
            if (IsDue(time, skipsAt)) car->TrySoftResetGameplay();
            RunFrames(1, 1 / 60.0);
            outcome.seconds = time;
        }
        // Gameplay being over isn't enough: the result page has to be the current board and the
        // vehicle script has to be switched off.
        outcome.ended = !GameManager::inGameplay &&
                        BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::resultPage) && !car->IsEnabled();
        outcome.distance = car->currentDistanceFloat;
        outcome.shown = DistanceManager::Instance()->currentDistance;
        outcome.told = ResultScreenManager::Instance()->totalDistance;
        return outcome;
    }

private:
    // Picks the first frame at or after the moment. For 5.01, frame 300 at 5.0 is too early, frame
    // 301 at 5.017 fits, and for frame 302 the previous frame had already reached the moment.
    static bool IsDue(double time, double moment) { return time >= moment && time - 1 / 60.0 < moment; }
};

}  // namespace

TEST(VehicleRun, EndsInEveryWay) {
    // Runs ended by the volume must measure 118 to 125 metres: it is 4 deep and centred at 120, so
    // its near face is at 118.
    const struct {
        const char* name;
        Ride ride;
        float shortest, longest;  ///< metres
    } cases[] = {
        {"rolls to rest", {}, 250, 400},
        {"let go on the ramp", {.holdsTo = 5}, 10, 200},
        {"goal",
         {.end =
              [](RearWheelDrive& car) {
                  // The win flag is set before SceneWin is called, so the call finds the run
                  // already won.
                  GameManager::win = true;
                  car.SceneWin();
              }},
         118,
         125},
        {"finish", {.end = [](RearWheelDrive& car) { car.DoEndGame(false); }}, 118, 125},
        {"reset volume", {.end = [](RearWheelDrive& car) { car.SoftResetGameplay(false); }}, 118, 125},
        {"destroyed", {.end = [](RearWheelDrive& car) { car.SoftResetGameplay(true); }}, 118, 125},
        {"skipped", {.skipsAt = 9}, 20, 200},
        {"skipped without a body of its own", {.edition = Edition42, .skipsAt = 9}, 0, 0},
    };
    for (const auto& way : cases) {
        // A copy is needed because Play changes the vehicle, while the table is const.
        Ride ride = way.ride;
        const Outcome outcome = ride.Play();
        EXPECT_TRUE(outcome.ended) << way.name;
        EXPECT_GE(outcome.distance, way.shortest) << way.name;
        EXPECT_LE(outcome.distance, way.longest) << way.name;
        EXPECT_EQ(outcome.shown, outcome.told) << way.name;
    }
}

// The vehicle starts low and already past the jump, and Jump is called by hand. The run has 15
// seconds to end by itself, with no skip and no volume.
TEST(VehicleRun, EndsWhenNothingButTheWheelsTouchedTheGround) {
    World::StartAfresh();
    Clock::ByHand();
    MainScene{.edition = Edition01}.Open();
    RampLevel level;
    RearWheelDrive* car = Vehicle().At(0, 0.6f, 60).Place();
    RunFor(1);
    GameManager::Instance()->StartGameplay();
    car->Jump();
    RunFor(15);
    EXPECT_FALSE(GameManager::inGameplay);
}

// Skipping a flight with liveOps set has to lead to the bonus result page rather than the ordinary
// one. The flag is set after the scene is open and before gameplay starts.
TEST(VehicleRun, EndRunLeadsFromABonusFlightToItsPay) {
    World::StartAfresh();
    Clock::ByHand();
    MainScene{.edition = Edition01}.Open();
    RampLevel level;
    RearWheelDrive* car = Vehicle().At(0, 30.6f, -78).Place();
    RunFor(1);
    GameManager::liveOps = true;
    GameManager::Instance()->StartGameplay();
    car->Jump();
    RunFor(0.5);
    car->TrySoftResetGameplay();
    RunFor(1.5);
    EXPECT_FALSE(GameManager::inGameplay);
    EXPECT_TRUE(BoardManager::Instance()->CurrentBoardIs(BoardManager::Board::liveOps_resultPage));
}

// A break is due because an interstitial is forced, but it must wait while the vehicle still
// moves. The slower time scale shows that slow motion after a win doesn't change this.
TEST(VehicleRun, TheAdBreakWaitsUntilTheWinnerRests) {
    for (const float timeScale : {1.0f, 0.35f}) {
        World::StartAfresh();
        Clock::ByHand();
        AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
        OpenSceneWithBridge();
        TQPluginsBinding::Instance()->ForceInterstitialOnNextShow(true);
        RearWheelDrive* car = Vehicle().At(0, 50, 0).Place();
        GameManager::Instance()->StartGameplay();
        // Without gravity the vehicle neither lands nor slows on the ground, so it is still moving
        // after three seconds.
        car->rigid->useGravity = false;
        car->rigid->SetVelocity({0, 0, 20});
        car->SceneWin();
        Clock::SetTimeScale(timeScale);
        RunFor(3);
        EXPECT_FALSE(GameManager::IsTryingShowAdBreakWithInterstitial) << timeScale;
        // Once it stands still, 0.1 seconds must be enough for the break to be tried.
        car->rigid->SetVelocity({});
        RunFor(0.1);
        EXPECT_TRUE(GameManager::IsTryingShowAdBreakWithInterstitial) << timeScale;
    }
}

// Holding the finger to the end must beat letting go at 7 seconds by a fifth, and a strength of
// 1.5 must beat that again by a fifth. The margins keep small changes in handling from passing as
// success.
TEST(VehicleRun, BoostAndStrengthCarryFarther) {
    const Outcome held = Ride().Play();
    const Outcome letGo = Ride{.holdsTo = 7}.Play();
    const Outcome strong = Ride{.vehicle = Vehicle().Strength(1.5f)}.Play();
    EXPECT_GT(held.distance, letGo.distance * 1.2f);
    EXPECT_GT(strong.distance, held.distance * 1.2f);
}

// Compared without tolerance, so anything random or left over from the first run that changes the
// distance or duration makes it fail.
TEST(VehicleRun, TheSameInputGivesTheSameDistance) {
    Ride ride{.holdsTo = 8};
    const Outcome first = ride.Play(), second = ride.Play();
    EXPECT_EQ(first.distance, second.distance);
    EXPECT_EQ(first.seconds, second.seconds);
}
