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

constexpr int Interval = 43200;

NewCarCounterManager& Roster() {
    return SmallEconomy::Roster();
}
void PassTime(double seconds) {
    Clock::SetUtc(Clock::UtcNow() + TimeSpan::Seconds(seconds));
}
void OpenWithVideos(const SmallEconomy& economy = {}) {
    AnswerRemoteConfig({{"_GAME_VERSION_ON_STORE", "1.0.0"}});
    OpenSceneWithBridge(2, economy.Scene());
}
std::vector<int> Unlocked() {
    std::vector<int> found;
    for (int i = 0; i < CarCount; ++i)
        if (Roster().IsCarUnlocked(i)) found.push_back(i);
    return found;
}

}  // namespace

TEST(Unlocks, AVideoOpensAVehicleForOneRun) {
    OpenWithVideos();
    AdMediation::answers.rewards = false;
    Roster().TryCarByVideo(CarC);
    RunFor(8);
    EXPECT_FALSE(Roster().IsCarUnlockedTemporary(CarC)) << "closed early";

    AdMediation::answers = {};
    Roster().TryCarByVideo(CarC);
    RunFor(8);
    EXPECT_EQ(Roster().SelectedCarID(), CarC);
    EXPECT_TRUE(Roster().IsCarUnlockedTemporary(CarC));
    EXPECT_FALSE(Roster().CanTryCarByVideo(CarC));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));

    GameManager::Instance()->StartGameplay();
    EXPECT_EQ(Roster().CurrentLoadingOrLoadedCarName(), "CarC");
    SmallEconomy::Reload();
    EXPECT_EQ(Roster().SelectedCarID(), CarA);
    EXPECT_TRUE(Roster().CanTryCarByVideo(CarC));
}

TEST(Unlocks, VideosUnlockANormalVehicleAtOnceAndASpecialOneAfterThree) {
    OpenWithVideos();
    std::vector<int> counts;
    NewCarCounterManager::WatchedVideoCarEvent.Subscribe([&](const auto&, int count) { counts.push_back(count); });
    for (int carID : {CarD, ForVisit, ForVisit}) {
        Roster().UnlockCarByVideo(carID);
        RunFor(8);
    }
    EXPECT_THAT(counts, ElementsAre(1, 2));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarD));
    Roster().UnlockCarByVideo(ForVisit);
    RunFor(8);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarD, ForVisit));
    EXPECT_EQ(Roster().SelectedCarID(), ForVisit);
}

TEST(Unlocks, ATriedSpecialVehicleStaysSelectedWhenItIsUnlocked) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarC"})";
    OpenWithVideos(economy);
    Roster().TryCarByVideo(ForVisit);
    RunFor(8);
    EXPECT_EQ(Roster().SelectedCarID(), ForVisit);
    Roster().UnlockCarBySocial(Utils::Socials::SocialTypeEnum::TWITTER);
    EXPECT_TRUE(Roster().IsCarUnlocked(ForVisit));
    EXPECT_EQ(Roster().SelectedCarID(), ForVisit);
}

TEST(Unlocks, VisitsUnlockTheVehiclesThatRewardThem) {
    SmallEconomy().Open();
    using Utils::Socials::SocialTypeEnum;
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::NONE);
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::YOUTUBE);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));
    Utils::Socials::SocialController::IsSocialRewardClaimEvent.Raise(SocialTypeEnum::TWITTER);
    DisplayAppController::AppDisplayedEvent.Raise(DisplayAppEnumType(3));
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, ForVisit, ForApp));
    EXPECT_EQ(Roster().SelectedCarID(), ForApp);
}

TEST(Unlocks, TheTimerUnlocksOneNormalVehicleAfterTheOther) {
    SmallEconomy().Open();
    EXPECT_NEAR(Roster().GetSecondsToNextCarUnlock(), Interval, 2);
    PassTime(Interval);
    RunFor(2.2);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
    EXPECT_EQ(Roster().SelectedCarID(), CarB);
    EXPECT_NEAR(Roster().GetSecondsToNextCarUnlock(), Interval, 2);

    PassTime(3 * Interval);  // with the app closed
    World::Restart();
    SmallEconomy().Open();
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB, CarC)) << "one, however long it took";

    PassTime(Interval / 2);
    Roster().UnlockCarManually(ForGems1, false);
    EXPECT_LT(Roster().GetSecondsToNextCarUnlock(), Interval) << "the timer ran for another one";
    Roster().UnlockCarManually(CarD, false);
    EXPECT_FALSE(Roster().AnyCarIsWaitingForUnlock());
    EXPECT_TRUE(FindObject("NoTimer")->IsActive());
    EXPECT_FALSE(Roster().timerObject->IsActive());
}

TEST(Unlocks, TheTimerWaitsForTheEndOfARun) {
    SmallEconomy().Open();
    GameManager::Instance()->StartGameplay();
    GameManager::Instance()->EndGameplay();
    PassTime(Interval);
    RunFor(2.2);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA));
    SmallEconomy::Reload();
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
}

TEST(Unlocks, TheNextWaitingVehicleIsALockedOne) {
    SmallEconomy().Open();
    Roster().UnlockCarManually(CarC, false);
    ASSERT_TRUE(Roster().NextCarIsWaitingForUnlock());
    Roster().UnlockNextFirstWaitingCar(true);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarC, CarD));
    EXPECT_FALSE(Roster().NextCarIsWaitingForUnlock());
    EXPECT_EQ(Roster().WaitingForUnlockCarID(), CarB);
    Roster().UnlockFirstWaitingCar(true);
    EXPECT_FALSE(Roster().AnyCarIsWaitingForUnlock());
}

TEST(Unlocks, AVehicleUnlockedOnALevelWithoutTimerIsNotAnnouncedLater) {
    SmallEconomy economy;
    economy.scene.levels = R"({"sceneName": "Level01", "prefsID": 1, "forcedHero": "CarA"})";
    economy.Open();
    EXPECT_FALSE(Roster().AnyCarIsWaitingForUnlock());
    Roster().UnlockCarManually(CarB, false);
    PassTime(Interval);
    World::Restart();
    SmallEconomy().Open();
    EXPECT_EQ(Roster().WaitingForUnlockCarID(), CarC);
    EXPECT_THAT(Unlocked(), ElementsAre(CarA, CarB));
    EXPECT_NEAR(Roster().GetSecondsToNextCarUnlock(), Interval, 2);
}

TEST(Unlocks, EachEditionHasItsWaits) {
    const struct {
        MultiProject::MultiProjectTypeEnum edition;
        int first, later;
    } cases[] = {{Edition02, 43200, 43200}, {Edition17, 240, 43200}, {Edition09, 10800, 21600}};
    for (const auto& wait : cases) {
        World::StartAfresh();
        SmallEconomy economy;
        economy.scene.edition = wait.edition;
        economy.Open();
        EXPECT_EQ(Roster().timeIntervalForNewCar(), wait.first) << NameOf(wait.edition);
        Roster().UnlockFirstWaitingCar(false);
        EXPECT_EQ(Roster().timeIntervalForNewCar(), wait.later) << NameOf(wait.edition);
    }
}
