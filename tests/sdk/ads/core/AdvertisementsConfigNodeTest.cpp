#include "sdk/ads/core/AdvertisementsConfigNode.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAds.h"
#include "engine/core/Describe.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"

using namespace Quorvane::Advertisements;
using Configuration::AdvertisementsConfigNode;
using engine::Types;
using testing::ElementsAre;

/// In place of the real selectors, which another module has.
struct TestPatternSelector : ScriptedSelector {};
struct TestOtherSelector : ScriptedSelector {};
// The described name has no "`1" at its end although the settings write it, so the lookup has to
// match "…FirstReadySelector`1" with "…FirstReadySelector".
DESCRIBE_AS("Quorvane.Advertisements.Selectors.PatternSelector", TestPatternSelector, ISelector) {}
DESCRIBE_AS("Quorvane.Advertisements.Selectors.FirstReadySelector", TestOtherSelector, ISelector) {}

namespace {

constexpr const char *pattern = AdvertisementsConfigNode::PatternSelectorTypeName,
                     *firstReady = AdvertisementsConfigNode::AppOpenSelectorTypeName;

// Joins name and selector, as in "Mine Quorvane…FirstReadySelector`1", so one comparison covers
// the number of units, their order and both values.
std::vector<std::string> Units(const AdvertisementsConfigNode& config) {
    std::vector<std::string> units;
    for (const auto& unit : config.adUnitConfigs) units.push_back(unit.adUnitName + " " + unit.selectorType);
    return units;
}

}  // namespace

TEST(AdvertisementsConfig, HasSettingsForEveryUnitUnlessTheFileNamesThem) {
    ConfigureAds();
    const std::string selector = pattern;
    EXPECT_THAT(Units(*AdvertisementsExtensions::ConfigNode()),
                ElementsAre("Banner " + selector, "Interstitial " + selector, "Rewarded " + selector));

    // The second configuration needs a new world, as the first one has already been read. Its list
    // replaces the default units instead of adding to them: one entry in, one unit out.
    engine::World::StartAfresh();
    ConfigureAds(R"("adUnitConfigs":[{"adUnitName":"Mine","adUnitResultType":"IBannerAdResult",
        "selectorType":"Quorvane.Advertisements.Selectors.FirstReadySelector`1"}])");
    EXPECT_THAT(Units(*AdvertisementsExtensions::ConfigNode()), ElementsAre(std::string("Mine ").append(firstReady)));
}

/// Else later changes of the configuration would not reach it.
TEST(AdvertisementsConfig, IsMadeAnewWhenTheSdkStartsAgain) {
    ConfigureAds(R"("timeoutPrepareAfterMs":1)");
    Core::Initialize();
    EXPECT_EQ(AdvertisementsExtensions::ConfigNode()->timeoutPrepareAfterMs, 1);
    Core::Deinitialize();
    RunFrames(2);
    // Compares the nodes themselves and not their contents: a node kept from before the stop would
    // fail here even with equal settings.
    EXPECT_EQ(AdvertisementsExtensions::ConfigNode(),
              Core::Config()->GetConfigNode<AdvertisementsConfigNode>(AdvertisementsConfigNode::ConfigKey));
}

TEST(AdvertisementsConfig, MovesUnitsToTheSelectorsThatTheyMustHave) {
    constexpr const char *own = "Own.Selector`1", *old = "Quorvane.Advertisements.CrossPromoLast`1",
                         *last = "Quorvane.Advertisements.Selectors.CrossPromoLastSelector`1";
    // With locking, a rewarded unit loses its own selector to the pattern selector; without it,
    // the choice stands. A banner may not keep firstReady even when unlocked, an app-open unit may
    // keep it even when locked, and the old cross-promotion name is replaced by the present one.
    const struct {
        const char *unit, *selector;
        bool isLocking;
        const char* moved;
    } cases[] = {
        {"IRewardedAdResult", own, true, pattern},       {"IRewardedAdResult", own, false, own},
        {"IBannerAdResult", firstReady, false, pattern}, {"IBannerAdResult", old, false, last},
        {"IMoreGamesAdResult", last, true, last},        {"IAppOpenAdResult", firstReady, true, firstReady},
    };
    ConfigureAds();
    for (const auto& one : cases) {
        AdvertisementsConfigNode config;
        config.enableSelectorLocking = one.isLocking;
        config.adUnitConfigs = {{.adUnitResultType = one.unit, .selectorType = one.selector}};
        // The types are set up before the validation, which is the step whose outcome is checked.
        config.InitializeTypes();
        config.OnValidate();
        EXPECT_EQ(config.adUnitConfigs.front().selectorType, one.moved) << one.unit << " " << one.selector;
    }
}

TEST(AdvertisementsConfig, FindsTheSelectorOfAUnit) {
    ConfigureAds();
    AdvertisementsConfigNode config;
    const engine::Type& banner = Types::Of<IBannerAdResult>();
    // A reference into the node, so each assignment below changes what the next lookup reads. The
    // front unit is the banner, the first of the defaults.
    std::string& name = config.adUnitConfigs.front().selectorType;
    name = firstReady;
    EXPECT_EQ(config.GetSelectorTypeForAdUnit(banner), &Types::Of<TestOtherSelector>());
    name = "Gone.Selector`1";
    // A name that no described type bears falls back to the pattern selector instead of failing.
    EXPECT_EQ(config.GetSelectorTypeForAdUnit(banner), &Types::Of<TestPatternSelector>());
    name = "";
    EXPECT_THROW(config.GetSelectorTypeForAdUnit(banner), std::runtime_error);
    EXPECT_THROW(config.GetSelectorTypeForAdUnit(Types::Of<IAdResult>()), std::runtime_error);
}
