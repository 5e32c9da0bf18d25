/*
 * Fills single panels of the tester menu, works their buttons and sliders, and checks what changes
 * in the engine: stored files and settings, the journal, the clock, the main loop. Most tests
 * build a FilledPanel directly and need no running SDK; the restart test uses the Menu fixture
 * instead, because it needs the whole menu. Effects that arrive with a later frame are awaited
 * with RunFrames before they are checked.
 */
#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/scene/Component.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/tester_menu/contract/ICustomParameter.h"
#include "sdk/tester_menu/panels/BasicAppInfoFoldout.h"
#include "sdk/tester_menu/panels/CleanupFoldout.h"
#include "sdk/tester_menu/panels/CustomParameters.h"
#include "sdk/tester_menu/panels/TimeFoldout.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/sdk/tester_menu/Menu.h"

using namespace engine;
using namespace Quorvane::TesterGUI;

namespace {

// A parameter whose starting strength of 7 lies outside its own range of 0 to 5, so that the panel
// has to fit the value to the slider.
struct Wind : Component, ICustomParameter {
    float strength = 7;

    std::string ParameterName() const override { return "Strength"; }
    float Value() const override { return strength; }
    void SetValue(float value) override { strength = value; }
    Vector2 Range() const override { return {0, 5}; }
};

}  // namespace

TEST(BasicAppInfo, LeavesOutWhatIsUnknown) {
    Device::facts.installer = "";
    Device::facts.graphics.memoryMb = 0;
    const FilledPanel<BasicAppInfoFoldout> panel;
    EXPECT_TRUE(panel.Find<panels::Label>("Company name: Halvorn"));
    EXPECT_FALSE(panel.Find<panels::Label>("Installer: "));
    // An empty installer removes its row, whereas a label reading Unknown still has to appear.
    EXPECT_TRUE(panel.Find<panels::Label>("Unknown"));
    EXPECT_EQ(BasicAppInfoFoldout::FormatMemorySize(2048), "2048 MB");
}

TEST(Cleanup, WipesWhatTheAppHasStored) {
    const FilledPanel<CleanupFoldout> panel;
    Files::Write(Paths::Persistent() + "/levels/1", {});
    SettingsStore::SetInt("coins", 5);
    panel.Confirm("Clear Persistent Data Path");
    EXPECT_FALSE(Files::FolderExists(Paths::Persistent()));
    EXPECT_TRUE(Journal::Has("[Cleanup] Deleting folder"));
    // Checked between the two buttons, because wiping the folder must leave the settings alone.
    EXPECT_TRUE(SettingsStore::Has("coins"));
    panel.Confirm("Clear Settings Store");
    EXPECT_FALSE(SettingsStore::Has("coins"));
}

TEST(Cleanup, EndsTheApp) {
    const FilledPanel<CleanupFoldout> panel;
    panel.Confirm("CrashTest");
    // The test exception ends up in the journal instead of stopping the loop, which is why Quit
    // can still be pressed afterwards.
    EXPECT_TRUE(Journal::Has("Uncaught exception: This is a test crash, ignore."));
    panel.Confirm("Quit");
    RunFrames(1);
    EXPECT_FALSE(Loop::IsRunning());
}

TEST_F(Menu, RestartsTheSdkThatItBelongsTo) {
    StartSdk();
    Open();
    const auto section = Section("Cleanup");
    ASSERT_TRUE(section);
    section->SetValue(true);
    int starts = 0;
    // Subscribed after StartSdk, so the first start isn't counted and the expected 1 is the
    // restart alone.
    Core::InitializationSucceeded.Subscribe([&] { ++starts; });
    for (const auto& button : section->FindAll<panels::Button>())
        if (button->text == "Core Reinit") button->clicked.Raise();
    RunFrames(3);
    EXPECT_EQ(starts, 1);
    EXPECT_TRUE(Service().IsVisible()) << "the menu remembers that it was open";
    EXPECT_TRUE(Section("Cleanup"));
}

TEST(CustomParameters, CanBeChangedWhileTheirComponentLives) {
    SceneObject* object = SceneObject::Create("Weather");
    auto* wind = object->Add<Wind>();
    const FilledPanel<Quorvane::TesterGUI::CustomParameters> panel;
    EXPECT_TRUE(panel.Find<panels::Label>("[Weather] Strength"));
    // Fetched once and kept, since it is used again after the component is gone.
    const auto slider = panel.factory.Content()->Find<panels::Slider>();
    EXPECT_EQ(slider->High(), 5);
    EXPECT_EQ(slider->Value(), 5) << "as near as the range allows";
    slider->SetValue(2);
    EXPECT_EQ(wind->strength, 2);
    Destroy(object);
    RunFrames(1);
    // Has no expectation of its own: the test passes if moving the slider of a destroyed component
    // does no harm. The wind pointer must not be read from here on.
    slider->SetValue(3);
}

TEST(CustomParameters, HideThePanelWhenThereAreNone) {
    const FilledPanel<Quorvane::TesterGUI::CustomParameters> panel;
    EXPECT_EQ(panel.factory.Content()->style.display, false);
}

TEST(TimePanel, ChangesSpeedAndFrameRate) {
    const FilledPanel<TimeFoldout> panel;
    const auto speed = panel.Find<panels::Slider>("Time Scale:");
    const auto rate = panel.Find<panels::Slider>("Target Frame Rate");
    // Looked up while the text still matches; the pointer stays useful after the text has changed
    // to "Time scale: 0.5".
    const auto label = panel.Find<panels::Label>("Time scale:");
    panel.Press("Time Scale=2");
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 2);
    EXPECT_EQ(speed->Value(), 2);
    EXPECT_EQ(label->text, "Time scale:") << "only the slider tells";
    speed->SetValue(0.5f);
    RunFrames(1);
    EXPECT_EQ(Clock::TimeScale(), 0.5f);
    EXPECT_EQ(label->text, "Time scale: 0.5");

    // The fraction is cut off, not rounded: 29.7 becomes 29, and the slider itself is set back to
    // 29.
    rate->SetValue(29.7f);
    EXPECT_EQ(Clock::FrameRate(), 29);
    EXPECT_EQ(rate->Value(), 29);
    EXPECT_TRUE(panel.Find<panels::Label>("Target Frame Rate =29"));
}
