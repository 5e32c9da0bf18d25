/*
 * Checks the ways a vehicle is unlocked or lent: videos, visits to social pages and apps, the
 * timer, and direct calls. The tests open a scene, cause the event, let time run, then read the
 * unlocked list and the selected ID. Tests with videos open the scene with the service bridge, the
 * others open SmallEconomy alone. World::Restart stands for closing the app: what was stored must
 * survive it, while the scene has to be opened again.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/outside/AdMediation.h"
#include "game/services/promotion/DisplayAppController.h"
#include "game/services/promotion/SocialController.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;
using testing::ElementsAre;
using enum SmallEconomy::Car;

namespace {

// Seconds, as PassTime takes them: 12 hours of 3600.
constexpr int Interval = 43200;

NewCarCounterManager& Vehicles() {
    return SmallEconomy::Roster();
}
// Moves the UTC clock without running a frame, so the garage can't react until the test runs
// frames or opens the scene again.
void PassTime(double seconds) {
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(seconds));
}
void OpenWithVideos(const SmallEconomy& economy = {}) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, economy.Scene());
}
// The IDs come out in rising order, which ElementsAre relies on. A vehicle lent for one run isn't
// among them.
std::vector<int> Unlocked() {
    std::vector<int> found;
    for (int i = 0; i < CarCount; ++i)
        if (Vehicles().IsCarUnlocked(i)) found.push_back(i);
    return found;
}

}  // namespace

TEST(Unlocks, AVideoOpensAVehicleForOneRun) {
    OpenWithVideos();
    // The video is shown but gives no reward, so nothing may be lent.
    AdMediation::answers.rewards = false;
    Vehicles().TryCarByVideo(CarC);
    RunFor(8);
    EXPECT_FALSE(Vehicles().IsCarUnlockedTemporary(CarC)) << "closed early";

    // Going back to the default answers makes the next video pay.
    AdMediation::answers = {};
    Vehicles().TryCarByVideo(CarC);
    RunFor(8);
    EXPECT_EQ(Vehicles().SelectedCarID(), CarC);
    EXPECT_TRUE(Vehicles().IsCarUnlockedTemporary(CarC));
    // A vehicle on trial can't be tried again until that trial is over, as the last line of the
    // test shows.
    EXPECT_FALSE(Vehicles().CanTryCarByVideo(CarC));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));

    SmallEconomy::Reload();
    EXPECT_EQ(Vehicles().SelectedCarID(), CarC) << "not driven yet";
    // Unlocking a new vehicle would normally select it, but a trial that hasn't been driven keeps
    // the selection.
    Vehicles().UnlockFirstWaitingCar(false);
    EXPECT_EQ(Vehicles().SelectedCarID(), CarC) << "not even for a new one";
    // The start of gameplay uses the trial up. The vehicle still stays for this run, including a
    // revive that loads the scene again.
    GameManager::Instance()->StartGameplay();
    EXPECT_EQ(Vehicles().CurrentLoadingOrLoadedCarName(), "CarC");
    ReviveController::ItsRevive = true;
    Scenes::Load("Main");
    RunFrames(10);
    EXPECT_EQ(Vehicles().SelectedCarID(), CarC) << "the same run goes on";
    // With the flag down, the next reload counts as the end of the run and the trial is taken
    // back.
    ReviveController::ItsRevive = false;
    SmallEconomy::Reload();
    EXPECT_EQ(Vehicles().SelectedCarID(), CarA);
    EXPECT_TRUE(Vehicles().CanTryCarByVideo(CarC));
}

TEST(Unlocks, ATrialIsNotLostWithTheApp) {
    OpenWithVideos();
    Vehicles().TryCarByVideo(CarC);
    RunFor(8);
    World::Restart();
    OpenWithVideos();
    EXPECT_EQ(Vehicles().SelectedCarID(), CarC) << "not driven yet";
    // The use is remembered from the start of the run. Closing the app before its end doesn't save
    // the trial.
    GameManager::Instance()->StartGameplay();
    World::Restart();
    OpenWithVideos();
    EXPECT_EQ(Vehicles().SelectedCarID(), CarA);
    EXPECT_TRUE(Vehicles().CanTryCarByVideo(CarC));
}

TEST(Unlocks, VideosUnlockANormalVehicleAtOnceAndASpecialOneAfterThree) {
    OpenWithVideos();
    std::vector<int> counts;
    NewCarCounterManager::WatchedVideoCarEvent.Subscribe([&](const auto&, int count) { counts.push_back(count); });
    // CarD opens with its first video and raises no count. The two videos for ForVisit raise 1 and
    // 2 and leave it locked until the third one below.
    for (int carID : {CarD, ForVisit, ForVisit}) {
        Vehicles().UnlockCarByVideo(carID);
        RunFor(8);
    }
    EXPECT_THAT(counts, ElementsAre(1, 2));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarD));
    Vehicles().UnlockCarByVideo(ForVisit);
    RunFor(8);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarD, ForVisit));
    EXPECT_EQ(Vehicles().SelectedCarID(), ForVisit);
}

TEST(Unlocks, ATriedSpecialVehicleStaysSelectedWhenItIsUnlocked) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC"})";
    OpenWithVideos(economy);
    Vehicles().TryCarByVideo(ForVisit);
    RunFor(8);
    EXPECT_EQ(Vehicles().SelectedCarID(), ForVisit);
    // On a level with a forced vehicle, choosing the selected special one again gives it back. The
    // unlock must not act as such a second choice, or CarC would return.
    Vehicles().UnlockCarBySocial(Utils::Socials::SocialTypeEnum::TWITTER);
    EXPECT_TRUE(Vehicles().IsCarUnlocked(ForVisit));
    EXPECT_EQ(Vehicles().SelectedCarID(), ForVisit);
}

TEST(Unlocks, VisitsUnlockTheVehiclesThatRewardThem) {
    SmallEconomy().Open();
    using Utils::Socials::SocialTypeEnum;
    // Neither of these two rewards belongs to a vehicle, so the list must stay as it was.
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::NONE);
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::YOUTUBE);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::TWITTER);
    // App 3 is the one ForApp is tied to. The vehicle unlocked last ends up selected.
    DisplayAppController::AppDisplayedEvent.Raise(DisplayAppEnumType(3));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, ForVisit, ForApp));
    EXPECT_EQ(Vehicles().SelectedCarID(), ForApp);
}

TEST(Unlocks, TheTimerUnlocksOneNormalVehicleAfterTheOther) {
    SmallEconomy().Open();
    EXPECT_NEAR(Vehicles().GetSecondsToNextCarUnlock(), Interval, 2);
    PassTime(Interval);
    // The clock has jumped, but the timer needs a little running time to notice it.
    RunFor(2.2);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
    EXPECT_EQ(Vehicles().SelectedCarID(), CarB);
    EXPECT_NEAR(Vehicles().GetSecondsToNextCarUnlock(), Interval, 2);

    // Three intervals are 36 hours, yet opening the scene again gives one vehicle and not three.
    PassTime(3 * Interval);  // with the app closed
    World::Restart();
    SmallEconomy().Open();
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB, CarC)) << "one, however long it took";

    PassTime(Interval / 2);
    // ForGems1 isn't a vehicle the timer works towards, so the half interval already waited still
    // counts.
    Vehicles().UnlockCarManually(ForGems1, false);
    EXPECT_LT(Vehicles().GetSecondsToNextCarUnlock(), Interval) << "the timer ran for another one";
    // CarD is the last normal vehicle still locked. Without a next one, the timer gives way to the
    // "NoTimer" object.
    Vehicles().UnlockCarManually(CarD, false);
    EXPECT_FALSE(Vehicles().AnyCarIsWaitingForUnlock());
    EXPECT_TRUE(FindObject("NoTimer")->IsActive());
    EXPECT_FALSE(Vehicles().timerObject->IsActive());
}

TEST(Unlocks, TheTimerWaitsForTheEndOfARun) {
    SmallEconomy().Open();
    GameManager::Instance()->StartGameplay();
    // The run has ended but its scene is still there, so the interval that passes now must not
    // unlock anything before the reload.
    GameManager::Instance()->EndGameplay();
    PassTime(Interval);
    RunFor(2.2);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));
    SmallEconomy::Reload();
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
}

TEST(Unlocks, TheNextWaitingVehicleIsALockedOne) {
    SmallEconomy().Open();
    // With C open, B is the first waiting vehicle and D the next. Taking D leaves B waiting with
    // none after it.
    Vehicles().UnlockCarManually(CarC, false);
    ASSERT_TRUE(Vehicles().NextCarIsWaitingForUnlock());
    Vehicles().UnlockNextFirstWaitingCar(true);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarC, CarD));
    EXPECT_FALSE(Vehicles().NextCarIsWaitingForUnlock());
    EXPECT_EQ(Vehicles().WaitingForUnlockCarID(), CarB);
    Vehicles().UnlockFirstWaitingCar(true);
    EXPECT_FALSE(Vehicles().AnyCarIsWaitingForUnlock());
}

TEST(Unlocks, AVehicleUnlockedOnALevelWithoutTimerIsNotAnnouncedLater) {
    SmallEconomy economy;
    // A forced vehicle leaves the level without a timer, so nothing waits there even though
    // vehicles are locked.
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarA"})";
    economy.Open();
    EXPECT_FALSE(Vehicles().AnyCarIsWaitingForUnlock());
    Vehicles().UnlockCarManually(CarB, false);
    PassTime(Interval);
    World::Restart();
    // Back on a level with a timer, the wait starts anew for CarC. The interval that passed in
    // between neither unlocks it nor shortens the wait.
    SmallEconomy().Open();
    EXPECT_EQ(Vehicles().WaitingForUnlockCarID(), CarC);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
    EXPECT_NEAR(Vehicles().GetSecondsToNextCarUnlock(), Interval, 2);
}

TEST(Unlocks, EachEditionHasItsWaits) {
    // Waits in seconds, before and after the first vehicle from the timer: 240 is 4 minutes, 10800
    // is 3 hours, 21600 is 6 and 43200 is 12.
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        int first, later;
    } cases[] = {{Edition02, 43200, 43200}, {Edition17, 240, 43200}, {Edition09, 10800, 21600}};
    for (const auto& wait : cases) {
        // Without a fresh world, the unlock at the end of one case would give the next its later
        // wait at the start.
        World::StartAfresh();
        SmallEconomy economy;
        economy.scene.edition = wait.edition;
        economy.Open();
        EXPECT_EQ(Vehicles().timeIntervalForNewCar(), wait.first) << NameOf(wait.edition);
        Vehicles().UnlockFirstWaitingCar(false);
        EXPECT_EQ(Vehicles().timeIntervalForNewCar(), wait.later) << NameOf(wait.edition);
    }
}
