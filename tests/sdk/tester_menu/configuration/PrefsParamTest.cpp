/*
 * Checks how single settings are kept as text in the settings store. The newer params and the
 * toggle share the prefix TesterGuiPrefs_, so a second object with the same name reads what the
 * first one wrote; PrefsParamPrefs uses PrefsParam_ and reads the store on each access.
 */
#include <gtest/gtest.h>

#include "engine/core/FormatError.h"
#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/tester_menu/configuration/PrefsParamPrefs.h"
#include "sdk/tester_menu/configuration/PrefsToggle.h"

using namespace engine;
using namespace Quorvane::TesterGUI::Configuration;

TEST(PrefsParam, StoresOnlyChanges) {
    FloatParam zoom("zoomTo", 200);
    int changes = 0;
    zoom.onChanged.Subscribe([&] { ++changes; });
    EXPECT_EQ(zoom.Value(), 200);
    zoom.SetValue(200);
    // Setting the default is no change, so nothing is written.
    EXPECT_FALSE(zoom.HasValue());
    zoom.SetValue(0.02f);
    zoom.SetValue(0.02f);
    // Three calls, one change: 200 was the default and the second 0.02 repeats the first.
    EXPECT_EQ(changes, 1);
    EXPECT_EQ(SettingsStore::GetText("TesterGuiPrefs_zoomTo"), "0.02");
    EXPECT_EQ(FloatParam("zoomTo", 200).Value(), 0.02f);
}

TEST(PrefsParam, ReadsWhatIsStoredAndIgnoresWhatIsNoValue) {
    SettingsStore::SetText("TesterGuiPrefs_small", "false");
    SettingsStore::SetText("TesterGuiPrefs_bad", "abc");
    EXPECT_FALSE(BoolParam("small", true).Value());
    EXPECT_EQ(StringParam("bad").Value(), "abc");
    EXPECT_FALSE(Journal::Has("Failed to parse"));
    // The same text is fine as a string; as a number it is logged and the default 34 is used.
    FloatParam bad("bad", 34);
    EXPECT_EQ(bad.Value(), 34);
    EXPECT_TRUE(Journal::Has("Failed to parse stored value for key TesterGuiPrefs_bad=abc"));
    bad.SetValue(35);
    EXPECT_EQ(FloatParam("bad").Value(), 35);
}

TEST(PrefsParam, AToggleRemembersItsValue) {
    PrefsToggle("Case", true).SetValue(false);
    EXPECT_EQ(SettingsStore::GetText("TesterGuiPrefs_Case"), "False");
    EXPECT_FALSE(PrefsToggle("Case", true).Value());
}

TEST(PrefsParam, TheOlderKindLooksIntoTheStoreEachTime) {
    PrefsParamPrefs<float> value("speed", 2);
    int writes = 0;
    value.onChanged.Subscribe([&] { ++writes; });
    EXPECT_EQ(value.Value(), 2);
    value.SetValue(2);
    // This kind raises the event even when the value stays the same.
    EXPECT_EQ(writes, 1);
    SettingsStore::SetText("PrefsParam_speed", "3");
    EXPECT_EQ(value.Value(), 3);
    SettingsStore::SetText("PrefsParam_speed", "fast");
    EXPECT_THROW(value.Value(), FormatError);
}
