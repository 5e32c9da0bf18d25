/*
 * Checks that the pattern panel follows PatternSelectorBase: it starts without patterns, fills
 * when the shared ParameterDict has changed and its event is raised, and its buttons act on the
 * loaded rules.
 */
#include "sdk/ads/tester/PatternSelectorFoldout.h"

#include <gmock/gmock.h>

#include "engine/storage/Resources.h"
#include "sdk/ads/selectors/ParametersLoader.h"
#include "sdk/ads/selectors/PatternSelectorBase.h"
#include "tests/sdk/privacy_analytics/business_logic/Receivers.h"
#include "tests/sdk/tester_menu/FilledPanel.h"

using namespace engine;
using namespace Quorvane::Advertisements::Selectors;
using Quorvane::CrossPromo::AdUnit;

TEST(PatternSelectorPanel, FollowsThePatterns) {
    BringOwnNeighbours("sdk_privacy_analytics_business_logic");
    Quorvane::Utility::ThreadUtility::SetMainThreadId();
    Resources::Provide("Core/config.json", R"({"PatternSelectorConfigNode":{"loadRemoteSelectorConfiguration":false,
        "selectorConfigManual":{"defaultPattern":"cmm","payerPattern":"m","payerPatternOn":true,"ecpmOn":false}}})");
    ASSERT_TRUE(Core::IsInitialized());
    const FilledPanel<PatternSelectorFoldout> panel;
    EXPECT_TRUE(panel.Find<panels::Label>("No patterns loaded"));
    EXPECT_FALSE(panel.Find<panels::Button>("Simulate Purchase"));

    const auto rules = std::make_shared<ParametersLoader>(AdUnit::Rewarded);
    (void)rules->EnsureConfigLoaded({});
    RunFrames(3);
    rules->SetCurrentPlayer(rules->DefaultPatternPlayer());
    PatternSelectorBase::ParameterDict[AdUnit::Rewarded] = rules;
    PatternSelectorBase::ParameterDict[AdUnit::Banner] = nullptr;
    // The panel hears of the two entries through this event, so both are written first. The null
    // one for the banner must show as a line of text and not keep the other from being shown.
    PatternSelectorBase::parameterDictUpdated.Raise();
    EXPECT_TRUE(panel.Find<panels::Label>("Pattern config provider is null"));
    EXPECT_FALSE(panel.Find<panels::Label>("Ecpm threshold"));
    EXPECT_TRUE(panel.Find<panels::Label>("Pattern Payer Index: 0 loop: False "));

    panel.Press("Advance Player");
    // The current player is the default one, so the press moves it along "cmm" from 0 to 1.
    // Brackets and green mark the step it stands on, the first m.
    EXPECT_TRUE(panel.Find<panels::Label>("[Pattern Default] Index: 1 loop: True "));
    EXPECT_TRUE(panel.Find<panels::Label>("c [<color=green>m</color>] m  Mediation"));

    panel.Press("Simulate Purchase");
    EXPECT_TRUE(rules->DidUserBuySomething());
}
