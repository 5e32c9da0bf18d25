/*
 * Checks how the menu opens, closes and shares the device with the game: stored visibility, back
 * key, touches, split and scale, and failures while it is being built. Two flags matter here.
 * TesterGUIDocumentHandler::isVisible goes up as soon as Show succeeds, while the service's
 * IsVisible follows after frames have run. World::Restart between two StartSdk calls stands for a
 * new start of the app, in which the settings store keeps its content.
 */
#include "Menu.h"

#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/panels/DeveloperConsole.h"
#include "engine/panels/Label.h"
#include "engine/panels/Slider.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/UiInput.h"
#include "sdk/tester_menu/frame_rate/FpsCounterService.h"

using namespace engine;
using Quorvane::TesterGUI::TesterGUIDocumentHandler;

namespace {

// Holds 1 once the menu has opened and 0 after it was closed; the restart test depends on this.
constexpr const char* savedKey = "TesterGUIVisibilityKey";

// Press and release are fed in separate frames, so code that looks at the keyboard once a frame
// gets to see the key down.
void PressBackKey() {
    Input::Feed(InputEvent::KeyPress(Keys::Escape));
    RunFrames(1);
    Input::Feed(InputEvent::KeyRelease(Keys::Escape));
    RunFrames(1);
}

}  // namespace

TEST_F(Menu, OpensAFrameAfterItIsShownAndClosesWithItsButton) {
    // These three facts make up the header text that is checked below, so they are set before the
    // menu is built.
    Device::facts.productName = "Game";
    Device::facts.version = "1.2";
    Device::facts.packageId = "com.game";
    StartSdk();
    std::vector<bool> heard;
    int hidden = 0;
    Service().OnVisibilityChanged.Subscribe([&](bool isVisible) { heard.push_back(isVisible); });
    Service().Hidden.Subscribe([&] { ++hidden; });

    Service().Hide();
    EXPECT_FALSE(SettingsStore::Has(savedKey)) << "it was closed already";
    Service().Show();
    EXPECT_TRUE(TesterGUIDocumentHandler::isVisible);
    // Between Show and the next frames the handler already counts as visible and the service does
    // not.
    EXPECT_FALSE(Service().IsVisible());
    RunFrames(2);
    EXPECT_TRUE(Service().IsVisible());
    EXPECT_EQ(SettingsStore::GetInt(savedKey), 1);
    EXPECT_EQ(Find<panels::Label>("appHeader")->text, "Game 1.2 \ncom.game  ");
    EXPECT_EQ(Find("background")->style.background, (Color{0.14f, 0.14f, 0.14f, 0.7f}));
    EXPECT_TRUE(Find<panels::Label>("status")->text.starts_with("TesterGUI started with "));

    Click(*Find("CloseButton"));
    EXPECT_FALSE(Service().IsVisible());
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
    EXPECT_EQ(SettingsStore::GetInt(savedKey, -1), 0);
    // One true and one false: neither the Hide before the first Show nor the wait for the document
    // raised an event of its own.
    EXPECT_EQ(heard, (std::vector{true, false}));
    EXPECT_EQ(hidden, 1);
}

TEST_F(Menu, OpensAgainAtTheNextStartWhenTheSdkWasStoppedBeforeIt) {
    StartSdk();
    Open();
    // Stopping the SDK takes the menu down but leaves the stored 1, unlike the close button, which
    // writes 0. That difference makes the menu come back at the next start.
    Core::Deinitialize();
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
    EXPECT_EQ(SettingsStore::GetInt(savedKey), 1);
    Core::Initialize();
    Service().Show();
    Core::Deinitialize();
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible) << "shown in the same frame";

    // No call to Show follows; the stored 1 alone brings the menu up.
    World::Restart();
    StartSdk();
    RunFrames(2);
    EXPECT_TRUE(Service().IsVisible());

    World::Restart();
    // The stored value is still 1 here, so this shows that disabling the menu outweighs it.
    StartSdk(R"("disableTesterGUI": true)");
    RunFrames(2);
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
}

TEST_F(Menu, ClosesWithTheBackKeyWhenThatIsAllowed) {
    struct Game : Component {
        bool wasCovered = true;
        void OnUpdate() override {
            // In a frame without a key press the right side is true and nothing changes. In the
            // frame of a press the menu's flag must still be up when the game updates, and because
            // of &= a single miss stays recorded.
            wasCovered &= TesterGUIDocumentHandler::isVisible || !Input::Keyboard()->anyKey.down;
        }
    };
    StartSdk();
    Open();
    const auto* game = SceneObject::Create("Game")->Add<Game>();
    PressBackKey();
    EXPECT_FALSE(Service().IsVisible());
    EXPECT_TRUE(game->wasCovered) << "else the press also closes a screen of the game";
    Open();
    EXPECT_TRUE(Service().IsVisible());

    // The restart lets the SDK begin again with the second configuration.
    World::Restart();
    StartSdk("", R"("launcherConfiguration": {"allowClosingWithBack": false})");
    Open();
    PressBackKey();
    EXPECT_TRUE(Service().IsVisible());
}

TEST_F(Menu, KeepsTouchesFromTheGameWhileItIsOpen) {
    StartSdk();
    // Removes the inputs that exist after the start, so the menu opens with none to take over. The
    // frame after it lets the destruction take effect.
    for (UiInput* other : FindAll<UiInput>()) Destroy(other->Host());
    RunFrames(1);
    Open();
    Service().Hide();
    EXPECT_FALSE(UiInput::Current()) << "there was none before";

    UiInput* input = SceneObject::Create("Input")->Add<UiInput>();
    // Opening the menu also puts the developer console away, and Hide has to restore it together
    // with the input.
    DeveloperConsole::visible = true;
    Open();
    EXPECT_FALSE(UiInput::Current());
    EXPECT_FALSE(DeveloperConsole::visible);
    Service().Hide();
    EXPECT_EQ(UiInput::Current(), input);
    EXPECT_TRUE(DeveloperConsole::visible);

    Open();
    const auto warning = Find("EventSystemActive");
    EXPECT_EQ(warning->style.display, false);
    // An input that appears while the menu is open was not switched off at opening. The menu gets
    // 0.6 seconds to notice it and show the warning; a click on the warning then switches the
    // input off.
    SceneObject::Create("Another input")->Add<UiInput>();
    RunFor(0.6);
    EXPECT_EQ(warning->style.display, true);
    Click(*warning);
    EXPECT_FALSE(UiInput::Current());

    for (UiInput* one : FindAll<UiInput>()) Destroy(one->Host());
    RunFrames(1);
    Service().Hide();
    EXPECT_TRUE(UiInput::Current()) << "made anew for the game";
}

TEST_F(Menu, GivesTouchesBackToTheGameWhenItsDocumentWentWithAScene) {
    StartSdk();
    const Ref<UiInput> input = UiInput::Current();
    ASSERT_TRUE(input);
    Open();
    EXPECT_FALSE(UiInput::Current());
    // The document disappears while the menu is open. Hide must still hand the input back without
    // it, and the next Open has to build a new document.
    Destroy(TesterGUIDocumentHandler::Instance().Host());
    RunFrames(1);

    Service().Hide();
    EXPECT_EQ(UiInput::Current(), input);
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
    Open();
    EXPECT_TRUE(Service().IsVisible());
}

TEST_F(Menu, RemembersHowItsRoomIsSplitAndScaled) {
    StartSdk();
    Open();
    // The starting split: 660 + 340 fills the width of 1000.
    EXPECT_EQ(Find("OutputPanel")->Area().width, 660);
    EXPECT_EQ(Find("ToolbarPanel")->Area().width, 340);
    Find<panels::Slider>("ConsolePosSlider")->SetValue(50);
    Find<panels::Slider>("ScreenScaleSlider")->SetValue(80);
    EXPECT_EQ(Find<panels::Label>("status")->text, "Setting dpi: 80");

    Service().Hide();
    Open();
    // A scale of 80 on a 160 dpi screen makes one unit two pixels, so the width is 1000 / 2 = 500
    // units, and a split of 50 gives the toolbar 250.
    EXPECT_EQ(Find("ToolbarPanel")->Area().width, 250) << "half of 1000 pixels, two for each unit";
    EXPECT_EQ(Find<panels::Slider>("ConsolePosSlider")->Value(), 50);
}

TEST_F(Menu, TriesAgainAfterItsLayoutWasMissing) {
    // Names a layout for which no resource exists yet, so Show fails at once and must take its
    // flag back.
    StartSdk("", R"("displayConfiguration": {"layoutFileName": "Late"})");
    Service().Show();
    EXPECT_TRUE(Journal::Has("[TesterGUIDocumentHandler:CheckDocument] Failed to load layout."));
    EXPECT_TRUE(Journal::Has("[TesterGUI] Could not show UI Document."));
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);

    // Now the layout loads but has no elements. The failure comes later, while the menu is being
    // built, and again the flag must fall and the input must be current.
    Resources::Provide("Late.json", R"({"asset": "Layout"})");
    Open();
    EXPECT_TRUE(Journal::Has("[TesterGUI] Exception The layout has no usable element \"background\""));
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible) << "a menu that could not be built must not block the game";
    EXPECT_TRUE(UiInput::Current());
}

TEST_F(Menu, PlacesTheFrameTimeGraph) {
    StartSdk();
    // The rectangle is given in fractions of the screen: x 0.1 * 1000 = 100, y 0.2 * 2000 = 400,
    // width 0.5 * 1000 = 500, height 0.3 * 2000 = 600.
    Service().SetFPSPosition({0.1f, 0.2f, 0.5f, 0.3f});
    const Rect& area = Core::GetService<Quorvane::TesterGUI::FpsCounter::FpsCounterService>()->displayer->CurrentRect();
    EXPECT_NEAR(area.x, 100, 0.01);
    EXPECT_NEAR(area.y, 400, 0.01);
    EXPECT_NEAR(area.width, 500, 0.01);
    EXPECT_NEAR(area.height, 600, 0.01);
}
