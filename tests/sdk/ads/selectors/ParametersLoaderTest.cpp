/*
 * Checks that a ParametersLoader takes its rules from the server or falls back to its own, and
 * what a purchase does to the payer pattern. The first two tests script the server's answer
 * through Scripted::Source; the third turns remote rules off and gives manual ones in
 * Core/config.json. Source, world and settings are static and shared, so a test sets them up
 * before it makes its loader.
 */
#include "sdk/ads/selectors/ParametersLoader.h"

#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"
#include "tests/sdk/crosspromo/core/Neighbours.h"

using engine::SettingsStore;
using Quorvane::Advertisements::Selectors::ParametersLoader;
using Quorvane::CrossPromo::AdUnit;
using Quorvane::CrossPromo::SelectorData;

namespace Shop {

/// Tells of purchases and of nothing else.
class Purchases : public Quorvane::BusinessLogic::BusinessLogicService {
protected:
    void OnInitialize() override {
        iapRevenueTracking = std::make_shared<Quorvane::BusinessLogic::IapRevenueTracking>(
            std::make_shared<Quorvane::BusinessLogic::Configuration::BusinessLogicConfigNode>());
    }
    void OnDeinitialize() override {}
};
DESCRIBE(Purchases, Quorvane::ICoreService) {
    MARK(Quorvane::RequiredServicesAttribute());
}

static void Buy() {
    Core::GetService<Purchases>()->iapRevenueTracking->TrackCustomPurchase(1, "USD", "car");
}

}  // namespace Shop

TEST(ParametersLoader, TakesTheServersRulesOrItsOwn) {
    SelectorData sent;
    sent.defaultPattern = "cb";
    sent.timeoutMs = 7000;
    const struct {
        std::optional<SelectorData> sent;
        const char* pattern;
        int timeoutMs;
    } cases[] = {{sent, "cb", 7000}, {{}, "m", 45000}};
    for (const auto& one : cases) {
        engine::World::StartAfresh();
        Scripted::Source::selectorData = one.sent;
        Scripted::StartCrossPromo();
        ParametersLoader loader(AdUnit::Banner);
        // Both cases start from 45000, so in the first the later 7000 proves that the sent rules
        // were taken.
        EXPECT_EQ(loader.TimeoutMs(), 45000) << "before they are loaded";
        EXPECT_TRUE(loader.EnsureConfigLoaded({}).IsDone());
        EXPECT_EQ(loader.DefaultPatternString(), one.pattern);
        EXPECT_EQ(loader.TimeoutMs(), one.timeoutMs);
    }
}

TEST(ParametersLoader, WaitsForTheServerOnlyAMomentAndTakesItsRulesLate) {
    Scripted::Source::selectorData = SelectorData();
    Scripted::Source::selectorData->defaultPattern = "cb";
    Scripted::Source::secondsToAnswer = 20.0;
    Scripted::StartCrossPromo();
    ParametersLoader loader(AdUnit::Banner);
    // The answer takes 20 seconds. At 3.1 the wait has given up and the loader plays its own "m";
    // at 20.1 the server's "cb" is in place without a second call of EnsureConfigLoaded.
    const auto wait = loader.EnsureConfigLoaded({});
    RunFor(3.1);
    EXPECT_TRUE(wait.IsDone());
    EXPECT_EQ(loader.DefaultPatternString(), "m");
    RunFor(17);
    EXPECT_EQ(loader.DefaultPatternString(), "cb");
}

TEST(ParametersLoader, APurchaseStartsThePatternOfPayersAnew) {
    constexpr const char* key = "PatternSelector_PayerPatternIndex_Rewarded";
    for (const bool isKept : {true, false}) {
        engine::World::StartAfresh();
        BringOwnNeighbours("");
        engine::Resources::Provide("Core/config.json",
                                   R"({"PatternSelectorConfigNode":{"loadRemoteSelectorConfiguration":false,
                                   "selectorConfigManual":{"payerPattern":"cmm","persistData":)" +
                                       std::string(isKept ? "true" : "false") + "}}}");
        // The pattern "cmm" has steps 0 to 2. With persistData the stored 5 is cut to 2 and
        // written back; without it the player starts at 0 and the stored 5 stays untouched.
        SettingsStore::SetInt(key, 5);
        ParametersLoader loader(AdUnit::Rewarded);
        EXPECT_TRUE(loader.EnsureConfigLoaded({}).IsDone());
        EXPECT_EQ(loader.PayerPatternPlayer()->Index(), isKept ? 2 : 0);
        EXPECT_EQ(SettingsStore::GetInt(key), isKept ? 2 : 5);
        EXPECT_FALSE(loader.DidUserBuySomething());

        Shop::Buy();
        EXPECT_TRUE(loader.DidUserBuySomething());
        // The reset is written in both rounds, also where persistData is false.
        EXPECT_EQ(SettingsStore::GetInt(key), 0);

        // A new loader for the same unit remembers the purchase if persistData is on, and
        // otherwise starts as if nobody had bought.
        ParametersLoader next(AdUnit::Rewarded);
        EXPECT_TRUE(next.EnsureConfigLoaded({}).IsDone());
        EXPECT_EQ(next.DidUserBuySomething(), isKept);
    }
}
