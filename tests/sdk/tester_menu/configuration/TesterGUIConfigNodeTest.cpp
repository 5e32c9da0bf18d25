/*
 * Checks the menu's settings node: reading it from the app's configuration, deciding whether to
 * open at the start, letting a remote value switch the menu on or off, and choosing which panels
 * to show. Settings supplies the configuration and then fetches the node, whose fields the tests
 * change directly. The remote side is a scripted Java class, so a test decides what the answer is
 * and whether it comes at all. Updates run as tasks and need frames to finish, except when remote
 * values are turned off.
 */
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"

#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/device/JavaRemoteValues.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "tests/support/Frames.h"

using namespace engine;
using namespace Quorvane::TesterGUI;
using namespace Quorvane::TesterGUI::Configuration;

// The Java class under which the tests script the fetch and find the listener.
static constexpr const char* wrapper = "com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper";

/// The settings of an app whose configuration has this group.
static std::shared_ptr<TesterGUIConfigNode> Settings(const std::string& group = "{}") {
    // `group` is a complete JSON object with its braces. It has to be provided before the node is
    // requested in the next statement.
    Resources::Provide("Core/config.json", R"({"TesterGUIConfigNode":)" + group + R"(,
        "logger":{"releaseBuildFilterSettings":{"typeFilter":7,"autogenerateCategories":false}}})");
    return Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
}

static void AnswerFetches(const std::string& value) {
    // Has to be called before the update starts, since it sets what the fetch will answer.
    Java::Script(wrapper, "fetch", [value](const JavaCall& call) {
        call.Answer("FetchSucceeded", RemoteValues({{"testergui_enabled", value}}));
    });
}

TEST(TesterGUIConfig, ComesFromTheConfiguration) {
    const auto settings = Settings(R"({
        "generalConfiguration":{"fillContentMoment":1},
        "launcherConfiguration":{"sequence":[0,3],"cornerSize":0.1},
        "displayConfiguration":{"backgroundOpacity":0.5},
        "console":{"bufferLength":50},
        "fpsCounterSettings":{"initialRectNormalized":{"x":0.5,"y":0,"width":0.5,"height":0.1}}})");
    EXPECT_EQ(settings->generalConfiguration.fillContentMoment, FillContentMoment::OnTesterGUIOpened);
    EXPECT_EQ(settings->launcherConfiguration.sequence.size(), 2u);
    EXPECT_EQ(settings->displayConfiguration.backgroundOpacity, 0.5f);
    // Not named in the JSON above, although its group is: members left out keep their defaults.
    EXPECT_EQ(settings->displayConfiguration.layoutFileName, "TesterGUI_Layout");
    EXPECT_EQ(settings->console.bufferLength, 50);
    EXPECT_EQ(settings->fpsCounterSettings.initialRectNormalized, Rect(0.5f, 0, 0.5f, 0.1f));
}

TEST(TesterGUIConfig, ReopensAMenuThatWasOpen) {
    const auto settings = Settings();
    // A reference into the node, so each change below counts for the next ShouldShowOnStart. The
    // steps show the ranking: the stored 1 opens the menu while remembering is on, showOnStartup
    // opens it without that, and disableTesterGUI outweighs both.
    GeneralConfiguration& general = settings->generalConfiguration;
    EXPECT_FALSE(settings->ShouldShowOnStart());
    SettingsStore::SetInt("TesterGUIVisibilityKey", 1);
    EXPECT_TRUE(settings->ShouldShowOnStart());
    general.rememberStateBetweenSessions = false;
    EXPECT_FALSE(settings->ShouldShowOnStart());
    general.showOnStartup = true;
    EXPECT_TRUE(settings->ShouldShowOnStart());
    general.disableTesterGUI = true;
    EXPECT_FALSE(settings->ShouldShowOnStart());
}

TEST(TesterGUIConfig, ARemoteValueSwitchesTheMenu) {
    // " TRUE " shows that spaces and letter case are ignored. "0" is neither true nor false, so
    // the state is Unspecified and the flag keeps its former value.
    const struct {
        const char* value;
        bool wasDisabled, isDisabled;
        RemoteFlagState state;
    } cases[] = {
        {" TRUE ", true, false, RemoteFlagState::Enabled},
        {"false", false, true, RemoteFlagState::Disabled},
        {"0", true, true, RemoteFlagState::Unspecified},
    };
    for (const auto& [value, wasDisabled, isDisabled, state] : cases) {
        AnswerFetches(value);
        const auto settings = Settings();
        // Clears what an earlier round may have left behind, so that this round fetches its own
        // value and starts from wasDisabled.
        settings->firebaseChecker = {};
        settings->generalConfiguration.disableTesterGUI = wasDisabled;
        const auto update = settings->UpdateRemoteConfigAsync();
        RunFrames(10);
        ASSERT_TRUE(update.IsDone());
        EXPECT_EQ(update.Result(), state) << value;
        EXPECT_EQ(settings->generalConfiguration.disableTesterGUI, isDisabled) << value;
    }
}

TEST(TesterGUIConfig, ALateAnswerChangesNothingYet) {
    // The call is accepted but no result is sent to the listener, so the update can end by its
    // timeout alone.
    Java::Script(wrapper, "fetch", JavaAnswer());
    const auto settings = Settings();
    const auto first = settings->UpdateRemoteConfigAsync();
    // Still waiting after 3.4 seconds and finished after 3.4 + 0.2 = 3.6, so the limit lies
    // between the two.
    RunFor(3.4);
    EXPECT_FALSE(first.IsDone());
    RunFor(0.2);
    ASSERT_TRUE(first.IsDone());
    EXPECT_EQ(first.Result(), RemoteFlagState::Unspecified);
    EXPECT_TRUE(Journal::Has("Timeout fetching remote configuration : 'testergui_enabled'"));

    const auto second = settings->UpdateRemoteConfigAsync();
    // Delivers the answer by hand through the listener. The first update has already ended with
    // Unspecified; the second one takes the value and disables the menu.
    Java::Listener(wrapper)->Call("FetchSucceeded", RemoteValues({{"testergui_enabled", "false"}}));
    RunFrames(5);
    EXPECT_EQ(second.Result(), RemoteFlagState::Disabled);
    EXPECT_TRUE(settings->generalConfiguration.disableTesterGUI);
}

TEST(TesterGUIConfig, AsksNobodyWhenTheRemoteValueDoesNotCount) {
    const auto settings = Settings(R"({"generalConfiguration":{"useFirebaseRemoteConfig":false}})");
    const uint64_t mark = Journal::Mark();
    // The result is read without running a frame, so the task must be complete when it is
    // returned. The journal mark shows that nothing was logged on the way either.
    EXPECT_EQ(settings->UpdateRemoteConfigAsync().Result(), RemoteFlagState::Unspecified);
    EXPECT_TRUE(Journal::Since(mark).empty());
}

namespace {

// Its title differs from its class name, so the test can tell which of the two the settings are
// matched against.
struct PlainPanel : ITesterGUIFoldout {
    std::string Name() const override { return "Plain"; }
    void FillContent(IElementFactory&) override {}
};
struct HiddenPanel : PlainPanel {};
struct DerivedPanel : HiddenPanel {};

DESCRIBE(PlainPanel, ITesterGUIFoldout) {}
// Hidden unless the settings say otherwise. DerivedPanel carries no mark of its own and is still
// hidden, so the mark is inherited.
DESCRIBE(HiddenPanel, PlainPanel) {
    MARK(DefaultVisibilityAttribute{false});
}
DESCRIBE(DerivedPanel, HiddenPanel) {}

}  // namespace

TEST(TesterGUIConfig, ShowsPanelsByTheNamesOfTheirClasses) {
    const auto settings = Settings(R"({"enabledStatusConfiguration":{"foldoutStatus":[
        {"foldoutName":"DerivedPanel","enabled":true},
        {"foldoutName":"hiddenpanel","enabled":true},
        {"foldoutName":"Plain","enabled":false}]}})");
    // The & belongs to `listed` alone; `byDefault` is a separate object without entries and shows
    // what holds when the settings name no panel.
    const FoldoutVisibility &listed = settings->enabledStatusConfiguration, byDefault = {};
    EXPECT_TRUE(byDefault.ShouldDisplayFoldout(Types::Of<PlainPanel>()));
    EXPECT_FALSE(byDefault.ShouldDisplayFoldout(Types::Of<HiddenPanel>()));
    EXPECT_FALSE(byDefault.ShouldDisplayFoldout(Types::Of<DerivedPanel>()));
    EXPECT_TRUE(listed.ShouldDisplayFoldout(Types::Of<PlainPanel>())) << "a title is no class name";
    EXPECT_FALSE(listed.ShouldDisplayFoldout(Types::Of<HiddenPanel>())) << "letter case counts";
    // The entry with the exact class name overrides the inherited mark. The entry "hiddenpanel"
    // matches no class, which leaves HiddenPanel at its default.
    EXPECT_TRUE(listed.ShouldDisplayFoldout(Types::Of<DerivedPanel>()));
}
