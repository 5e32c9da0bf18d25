/*
 * Covers the small helpers around the bridge, each in a test of its own: pause events, debug
 * switches, objects swapped during a review, localized texts, region, time stamps, the review page
 * and outside links. Components are added to bare scene objects and driven by direct calls, by
 * raised events or by letting time run. Helpers without a scene object are called with edge
 * values, and opened links are looked up in the journal.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/device/Device.h"
#include "game/core/utils/OutsideLink.h"
#include "game/services/bridge/ApplicationPauseHelper.h"
#include "game/services/bridge/DebugEnabler.h"
#include "game/services/bridge/DebugValueChecker.h"
#include "game/services/bridge/IgnoreLabelParameters.h"
#include "game/services/bridge/InReviewObjectActivator.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/services/bridge/RegionUtils.h"
#include "game/services/bridge/SetTextParameter.h"
#include "game/services/bridge/TimeUtils.h"
#include "sdk/foundation/localization/Label.h"
#include "tests/game/services/bridge/BridgeScene.h"
#include "tests/support/RemoteConfig.h"
#include "tests/support/SpokenTexts.h"

using namespace engine;
using namespace Utils;
using namespace Utils::Localizations;

TEST(ApplicationPause, IsToldOnceForEachWay) {
    auto* helper = SceneObject::Create("Pause")->Add<ApplicationPauseHelper>();
    std::vector<bool> told;
    ApplicationPauseHelper::ApplicationPausedEvent.Subscribe([&](bool paused) { told.push_back(paused); });
    // The phone reports one departure twice, as a pause and as lost focus, and the return
    // likewise. Four calls must therefore give two events, true and then false.
    helper->OnPause(true);
    helper->OnFocus(false);
    helper->OnFocus(true);
    helper->OnPause(false);
    EXPECT_EQ(told, (std::vector{true, false}));
}

TEST(DebugSwitches, ShowAndHideWhatWatchesThem) {
    auto* hud = SceneObject::Create("Hud");
    auto* checker = SceneObject::Create("Checker")->Add<VavurIvir::Debug::DebugValueChecker>();
    // The null entry checks that an empty slot in the list is passed over.
    checker->objects = {hud, nullptr};
    int changes = 0;
    DebugController::DebugValueChangedEvent.Subscribe([&](DebugValueType, bool) { ++changes; });
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, true);
    EXPECT_EQ(changes, 0) << "it was on";
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, false);
    EXPECT_FALSE(hud->IsActive());
    DebugController::SetDebugValue(DebugValueType::HUD_ENABLED, true);
    EXPECT_TRUE(hud->IsActive());
}

TEST(DebugSwitches, RemoteConfigurationRevealsTheirPanel) {
    auto* panel = SceneObject::Create("Panel");
    auto* enabler = SceneObject::Create("Debug")->Add<DebugEnabler>();
    enabler->debugPanel = panel;
    RunFrames(2);
    EXPECT_FALSE(panel->IsActive());
    ProvideRemoteValues({{"_GAME_DEBUG", "true"}});
    // The test raises the event itself, as it has no bridge; on hearing it the enabler looks at
    // the remote values and reveals the panel.
    TQPluginsBinding::InitializationEvent.Raise();
    EXPECT_TRUE(panel->IsActive() && DebugController::IsDebugEnabled);
}

TEST(InReview, SwapsObjectsAndSettlesWithTheAnswer) {
    auto* activator = SceneObject::Create("Review")->Add<InReviewObjectActivator>();
    auto* offers = SceneObject::Create("Offers");
    activator->objectsToDisableIfInReview = {offers};
    activator->reviewScales = {{offers, Vector3(2, 2, 2), {}}};
    // No answer has been given yet, and the offers count as under review: hidden and at the scale
    // of 2.
    RunFor(2.5);
    EXPECT_FALSE(offers->IsActive());
    EXPECT_EQ(offers->LocalScale().x, 2);
    TQPluginsBinding::isInReview = false;
    RunFor(1);
    EXPECT_TRUE(offers->IsActive());
    EXPECT_EQ(offers->LocalScale().x, 1);
    // Once the answer is known the activator switches itself off, so it does no more work in later
    // frames.
    EXPECT_FALSE(activator->IsEnabled());
}

TEST(Texts, FallBackToEnglish) {
    EXPECT_EQ(LocalizeString::GetLocalize("no_such_key", "No video"), "No video");
    // Without a fallback text the key itself is shown, with its underscores turned into spaces.
    EXPECT_EQ(LocalizeString::GetLocalizeOrReplaceKey("no_such_key"), "no such key");
    EXPECT_EQ(LocalizeString::GetStringFormat("no_such_key", "{0} of {1}", {"2", "5"}), "2 of 5");
}

TEST(Texts, SpeakTheLanguageOfThePlayer) {
    auto& speech = StartSpeaking();
    EXPECT_EQ(LocalizeString::GetLocalize("cancel", "No"), "Cancel");
    // The key exists, so the empty fallback is not used and the slash comes from the localized
    // text.
    EXPECT_EQ(LocalizeString::GetStringFormat("target", "", {"2", "5"}), "TARGET 2/5");

    auto* label = SceneObject::Create("Label")->Add<Quorvane::UI::Label>();
    label->SetText("target", {"2", "5"});
    label->Host()->Add<IgnoreLabelParameters>()->ignoreLanguages = {"Polish"};
    // The label loses its parameters in a listed language and must get both back in another, so
    // they may not be thrown away for good.
    speech.SetActiveLanguage("Polish");
    EXPECT_TRUE(label->Parameters().empty());
    speech.SetActiveLanguage("English");
    EXPECT_EQ(label->Parameters().size(), 2u);
}

TEST(Texts, ALabelHasItsOwnWordsAroundAValue) {
    auto* plain = SceneObject::Create("Plain")->Add<UiText>();
    auto* label = SceneObject::Create("Label")->Add<Quorvane::UI::Label>();
    // A plain text gets the prefix and the bare digits. A label takes its words from its localized
    // text, so the "x" is dropped and only the grouped number is passed as a parameter. A null
    // target is ignored.
    SetTextParameter::SetValueTxt(plain, 12345, "x", "");
    SetTextParameter::SetValueTxt(label, 12345, "x", "");
    SetTextParameter::SetValueTxt(nullptr, 12345, "x", "");
    EXPECT_EQ(plain->Text(), "x12345");
    EXPECT_EQ(label->Parameters(), std::vector<std::string>{"12,345"});
}

TEST(Region, IsReadFromThePhone) {
    // Lower case is accepted, and the result is in capitals.
    EXPECT_EQ(RegionUtils::ConvertISO3ToISO2("deu"), "DE");
    EXPECT_EQ(RegionUtils::ConvertISO3ToISO2("ZWE"), "ZW");
    // An unknown, empty or two-letter code falls back to US; "DE" is no three-letter code,
    // although it is a valid short one.
    for (const char* unknown : {"XYZ", "", "DE", "UAF"}) EXPECT_EQ(RegionUtils::ConvertISO3ToISO2(unknown), "US");
    Device::facts.locale = "zh-TW";
    EXPECT_TRUE(RegionUtils::IsChineseRegion());
    Device::facts.locale = "pl-PL";
    // The changed locale is only expected to count after a restart, not while the game runs.
    World::Restart();
    EXPECT_FALSE(RegionUtils::IsChineseRegion());
    EXPECT_EQ(RegionUtils::CurrentRegion(), "PL");
}

TEST(Time, StampsStayInRange) {
    Clock::SetUtc(DateTime::Unix(1700000000.5));
    EXPECT_EQ(TimeUtils::GetNowSeconds(), 1700000000) << "halves go to the even neighbour";
    // The year 2040 lies beyond January 2038, where a signed 32-bit count of seconds ends, so the
    // stamp stays at the largest int.
    Clock::SetUtc(DateTime::Of(2040, 1, 1));
    EXPECT_EQ(TimeUtils::GetNowSeconds(), 2147483647);
    EXPECT_EQ(TimeUtils::GetTimeString(3599), "59:59");
    // 360000 seconds are 100 hours: the hours neither wrap at 24 nor stop at two digits. The hour
    // part is missing below one hour, as 3599 shows.
    EXPECT_EQ(TimeUtils::GetTimeString(360000), "100:00:00");
    EXPECT_EQ(TimeUtils::GetTimeString(-5), "00:00");
}

TEST(ReviewPage, IsThatOfTheStoreForWantOfAnInAppReview) {
    Resources::Provide("Core/config.json", R"({"servicesFacade": {"initializeCoreAutomatically": false}})");
    auto* bridge = SceneObject::Create("Bridge")->Add<TQPluginsBinding>();
    const auto opens = [&](const char* address) {
        // The mark limits the search to this call. The address is matched by its beginning, so an
        // empty one matches whatever was opened, and opens("") is false only if nothing was.
        const uint64_t mark = Journal::Mark();
        bridge->DisplayAppReviewPage();
        return Journal::Has(std::string("OpenUrl(\"") + address, mark);
    };
    EXPECT_TRUE(opens("https://store.example.invalid/store/apps/details?id=com.demo.game"));
    // Each of the two placeholders is replaced by the package id.
    ProvideRemoteValues({{"PM_REVIEW_URL", "https://example.invalid/%@/rate?app=%@"}});
    EXPECT_TRUE(opens("https://example.invalid/com.demo.game/rate?app=com.demo.game"));
    // An address that is no web page is refused, and the store page is not opened in its place.
    ProvideRemoteValues({{"PM_REVIEW_URL", "file:///data/%@"}});
    EXPECT_FALSE(opens(""));
}

TEST(OutsideLinks, OpenOnlyWebPagesTheStoreAndKnownApps) {
    EXPECT_TRUE(OutsideLink::Open("https://example.invalid/a?b=c"));
    EXPECT_TRUE(OutsideLink::Open("market://details?id=com.demo.game"));
    // The scheme is accepted because the caller names it; the same address without that list is
    // among the refused ones below.
    EXPECT_TRUE(OutsideLink::Open("app://page/1", {"app"}));
    for (const char* refused : {"", "file:///etc/passwd", "intent://x", "app://page/1", "no address"})
        EXPECT_FALSE(OutsideLink::Open(refused)) << refused;
}
