/*
 * Checks that progress is counted, saved as JSON under SaveKey and sent to the game platform once
 * the player is signed in. Place builds a manager with one custom achievement and two
 * leaderboards, and Trial::Platform stands in for the real service and keeps a list of what
 * reaches it. Progress made while signed out, or lost to an error, stays pending and goes out with
 * a later sync. World::Restart followed by Place plays a new start of the game over the same saved
 * settings.
 */
#include "game/services/achievements/MobileGameServicesManager.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"
#include "game/services/achievements/LevelAchievementTrigger.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/core/IGameServicesService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "tests/support/Frames.h"

using namespace engine;
using Manager = MobileGameServicesManager;

namespace Trial {

/// A platform that signs in when asked and notes what it hears.
class Platform : public Quorvane::CoreService<Quorvane::GameServices::IGameServicesService> {
public:
    // While isBroken is set, a report throws before it is noted, so the list holds only what got
    // through.
    bool isSignedIn = false, isBroken = false;
    std::vector<std::string> reports;

    void LogIn() override {
        isSignedIn = true;
        // Raised inside LogIn itself, so whatever the manager sends on signing in is already in
        // reports when the call returns.
        LogInSuccessful.Raise();
    }
    bool IsLoggedIn() const override { return isSignedIn; }
    std::string PlayerID() const override { return ""; }
    bool IsAchievementReached(const std::string&) const override { return false; }
    void ReportAchievement(const std::string& id, double) override { Note(id); }
    void ResetAchievements() override {}
    void ShowAchievements() override { Note("achievements"); }
    void ReportScore(int32_t score, const std::string& id) override { Note(id + " " + std::to_string(score)); }
    void ShowLeaderboards(Quorvane::GameServices::TimeScope) override {}

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}

private:
    void Note(const std::string& report) {
        if (isBroken) throw std::runtime_error("no connection");
        reports.push_back(report);
    }
};
DESCRIBE(Platform, Quorvane::GameServices::IGameServicesService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

}  // namespace Trial

namespace {

Manager* Place() {
    auto* object = SceneObject::Create("Achievements");
    // The object stays inactive until the lists are filled, so the manager does not come to life
    // without them.
    object->SetActive(false);
    auto* manager = object->Add<Manager>();
    manager->customAchievements = {{true, "truckUnlocked_2", ""}};
    // The fourth value sets how scores combine: best_score keeps the highest, deliveries adds them
    // up.
    manager->leaderboards = {{true, "best_score", true, false, ""}, {true, "deliveries", true, true, ""}};
    object->SetActive(true);
    return manager;
}

// The largest signed 32-bit and 64-bit numbers, used to push the counters to their limits.
constexpr int MaxInt = 2147483647;
constexpr int64_t MaxLong = 9223372036854775807;

}  // namespace

TEST(Achievements, SurviveARestartInTheirFormat) {
    Manager* manager = Place();
    // Twelve attempts in one call pass the marks at 1 and 10, so both keys are unlocked; adding 0
    // changes nothing.
    manager->RegisterAttempt(12);
    manager->RegisterAttempt(0);
    EXPECT_TRUE(manager->UnlockCustomAchievement("truckUnlocked_2"));
    // False means that nothing new was unlocked: here the key is already held, in the next line it
    // is not in the configured list.
    EXPECT_FALSE(manager->UnlockCustomAchievement("truckUnlocked_2"));
    EXPECT_FALSE(manager->UnlockCustomAchievement("truckUnlocked_3"));
    manager->ReportScoreForDefaultLeaderboard(7);
    manager->ReportScoreForDefaultLeaderboard(5);
    manager->ReportLeaderboardScore("deliveries", 3);
    manager->ReportLeaderboardScore("deliveries", 4);
    // The text is compared whole, so renaming or reordering a field breaks this test. The two
    // sevens differ in origin: the best of 7 and 5, and the sum 3 + 4. Nothing is reported yet
    // because nobody has signed in.
    EXPECT_EQ(SettingsStore::GetText(Manager::SaveKey),
              R"({"totalAttempts":12,"totalCoinsEarned":0,"totalUpgradesPurchased":0,"totalLevelsCompleted":0,)"
              R"("unlockedKeys":["attempt_1","attempt_10","truckUnlocked_2"],"reportedKeys":[],"leaderboardProgress":[)"
              R"({"localKey":"best_score","bestScore":7,"accumulatedScore":0,"hasPendingSync":true},)"
              R"({"localKey":"deliveries","bestScore":0,"accumulatedScore":7,"hasPendingSync":true}],)"
              R"("bestScore":0,"hasPendingLeaderboardSync":false})");

    World::Restart();
    manager = Place();
    EXPECT_EQ(manager->TotalAttempts(), 12);
    EXPECT_EQ(manager->GetStoredLeaderboardValue("deliveries"), 7);
    EXPECT_FALSE(manager->UnlockCustomAchievement("truckUnlocked_2"));
}

TEST(Achievements, ALevelUnlocksItsOwn) {
    Manager* manager = Place();
    auto* trigger = SceneObject::Create("Garage")->Add<LevelAchievementTrigger>();
    trigger->achievementLocalKey = "truckUnlocked_2";
    trigger->TriggerAchievement();
    // The key is in the configured list, so false can only mean that the trigger has unlocked it
    // before.
    EXPECT_FALSE(manager->UnlockCustomAchievement("truckUnlocked_2")) << "the player has it already";
}

TEST(Achievements, CountsStopAtTheirLargestNumber) {
    Manager* manager = Place();
    manager->RegisterCoinsEarned(MaxInt);
    // A plain sum would overflow here and in the leaderboard below; both totals stay at the
    // maximum instead.
    manager->RegisterCoinsEarned(MaxInt);
    EXPECT_EQ(manager->TotalCoinsEarned(), MaxInt);
    manager->ReportLeaderboardScore("deliveries", MaxLong);
    manager->ReportLeaderboardScore("deliveries", 5);
    EXPECT_EQ(manager->GetStoredLeaderboardValue("deliveries"), MaxLong);
}

TEST(Achievements, ADamagedRecordIsCleanedOrReplaced) {
    SettingsStore::SetText(Manager::SaveKey, R"({"totalAttempts":-5,"unlockedKeys":["a",""," ","a"],)"
                                             R"("leaderboardProgress":[{"localKey":"best_score","bestScore":-3}]})");
    Manager* manager = Place();
    // The saved -5 counts as 0, so one attempt makes 1. Of the four stored keys one "a" remains:
    // the repeat, the empty and the blank one are dropped. The negative best score becomes 0 too.
    manager->RegisterAttempt(1);
    EXPECT_EQ(manager->TotalAttempts(), 1);
    EXPECT_EQ(manager->GetStoredLeaderboardValue("best_score"), 0);
    EXPECT_NE(SettingsStore::GetText(Manager::SaveKey).find(R"("unlockedKeys":["a","attempt_1"])"), std::string::npos);

    // Broken JSON, a null and a list instead of an object each lead to an empty record. The text
    // is stored before Place so that the new manager loads it.
    for (const char* record : {"{]", "null", "[1]"}) {
        World::Restart();
        SettingsStore::SetText(Manager::SaveKey, record);
        EXPECT_EQ(Place()->TotalAttempts(), 0) << record;
    }
}

TEST(Achievements, ReachThePlatformWithTheNextSignIn) {
    Manager* manager = Place();
    auto* platform = Core::GetService<Trial::Platform>();
    ASSERT_TRUE(platform);
    manager->RegisterAttempt(1);
    manager->ReportLeaderboardScore("deliveries", MaxLong);
    EXPECT_TRUE(platform->reports.empty());
    // The button signs in, which sends what is pending, and then opens the achievements. The
    // stored 64-bit total is cut to the largest 32-bit number, as ReportScore takes an int32_t.
    manager->OnSettingsPlayGamesPressed();
    EXPECT_EQ(platform->reports, (std::vector<std::string>{"attempt_1", "deliveries 2147483647", "achievements"}));

    platform->isBroken = true;
    // The total goes from 1 to 11 and passes the mark at 10. The platform's exception must not
    // escape from this call, and the sync below sends the failed key alone, not the earlier ones
    // again.
    manager->RegisterAttempt(10);
    platform->isBroken = false;
    platform->reports.clear();
    manager->ForceSyncAllPending();
    EXPECT_EQ(platform->reports, std::vector<std::string>{"attempt_10"}) << "what failed is sent again";
}

TEST(Achievements, SignInOnceMoreSomeTimeAfterTheStart) {
    Manager* manager = Place();
    auto* platform = Core::GetService<Trial::Platform>();
    manager->RegisterAttempt(1);
    // The automatic sign-in comes between 7.8 and 8.2 s after the start and takes the waiting
    // attempt along.
    RunFor(7.8);
    EXPECT_FALSE(platform->isSignedIn);
    RunFor(0.4);
    EXPECT_EQ(platform->reports, std::vector<std::string>{"attempt_1"});
    // Signing out by hand makes a second automatic sign-in visible. The new manager gets 9 s,
    // longer than the first one needed, and must not try again.
    platform->isSignedIn = false;
    Destroy(manager->Host());
    RunFrames(1);
    Place();
    RunFor(9);
    EXPECT_FALSE(platform->isSignedIn) << "only once while the game runs";
}
