/*
 * Collects short tests for small, independent UI parts: links, input, canvas coordinates, version
 * text, confetti, clamping, colours and titles. Each test builds its own objects, drives them by
 * clicks, keys, calls or time, and reads the result from the component or the journal. Many of the
 * checks are about what must not happen, such as a refused link, a repeated event or a key press
 * on a covered button. Fields are set before the first frame where a component reads them early.
 */
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/render/Camera.h"
#include "engine/storage/Resources.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/ButtonFeedback.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/core/ui/ColorChangers.h"
#include "game/core/ui/CongraculationTitle.h"
#include "game/core/ui/EventSystemController.h"
#include "game/core/ui/ScreenFit.h"
#include "game/core/ui/SettingsLinks.h"
#include "game/core/ui/VersionInfo.h"
#include "game/core/ui/VersionInfoLabel.h"
#include "game/core/ui/Window_Confetti.h"
#include "tests/support/Boards.h"

using namespace engine;

TEST(SettingsLinks, OpenWebPagesOnly) {
    const Screen screen;
    const struct {
        const char* url;
        bool isOpened;
    } cases[] = {{"https://example.org/privacy?layout=mobile", true},
                 {"http://example.org", true},
                 {"file:///etc/passwd", false},
                 {"market://details?id=game", false},
                 {"example.org; reboot", false},
                 {"", false}};
    for (const auto& [url, isOpened] : cases) {
        Element element = Element("Privacy", screen).Size(100, 100);
        auto* button = element.With<Button>();
        element.With<PrivacyPolicyButton>()->urlToOpen = url;
        RunFrames(1);
        // The journal keeps earlier entries, so the search begins at this mark. Otherwise the
        // first opened page would count for all later cases.
        const uint64_t start = Journal::Mark();
        Click(button);
        EXPECT_EQ(Journal::Has("OpenUrl", start), isOpened) << url;
        RunFor(0.6);  // the next one comes to the same place
    }
}

TEST(EventSystemController, SwitchesTheInputAndSaysSoOnce) {
    const Screen screen;
    int changes = 0;
    auto* controller = EventSystemController::Instance();
    controller->EventSystemStateChanged.Subscribe([&](bool) { ++changes; });
    controller->SetEventSystem(false);
    // The repeated state raises no event, so the three calls make two changes: off and on.
    controller->SetEventSystem(false);
    EXPECT_FALSE(screen.input->acceptInput);
    controller->SetEventSystem(true);
    EXPECT_TRUE(screen.input->acceptInput);
    EXPECT_EQ(changes, 2);
}

TEST(CanvasExtensions, PlacesPointsFromTheCanvasPivot) {
    // The window has half the size of the canvas in each direction, so an offset from the middle
    // counts double. The corner (540, 960) lies 270 and 480 pixels from the middle (270, 480),
    // which gives (540, 960) in canvas units.
    const Screen screen({540, 960});
    SceneObject* eye = SceneObject::Create("Eye");
    // WorldToCanvas is given no camera, so the scene has to hold one that can be found. The point
    // 10 units straight ahead of it falls on the middle of the canvas.
    eye->tag = "MainCamera";
    eye->Add<Camera>();
    EXPECT_EQ(CanvasExtensions::ScreenToCanvas(screen.canvas, {270, 480}), Vector2(0, 0));
    EXPECT_EQ(CanvasExtensions::ScreenToCanvas(screen.canvas, {540, 960}), Vector2(540, 960));
    EXPECT_EQ(CanvasExtensions::WorldToCanvas(screen.canvas, {0, 0, 10}), Vector2(0, 0));
}

TEST(ButtonKey, PressesWhatAFingerCouldPress) {
    const Screen screen;
    Element element = Element("Get", screen).Size(100, 100);
    auto* button = element.With<Button>();
    auto* key = element.With<ButtonKey>();
    key->SetEnabled(true);  // outside the editor it has switched itself off
    key->key = Keys::Enter;
    int clicks = 0;
    button->clicked.Subscribe([&] { ++clicks; });
    // A frame follows each event, so that press and release are handled separately and in this
    // order.
    const auto press = [] {
        Input::Feed(InputEvent::KeyPress(Keys::Enter));
        RunFrames(1);
        Input::Feed(InputEvent::KeyRelease(Keys::Enter));
        RunFrames(1);
    };
    press();
    EXPECT_EQ(clicks, 1);
    button->interactable = false;
    press();
    EXPECT_EQ(clicks, 1);
    button->interactable = true;
    // Created later and larger than the button, the image covers it. The key must then do nothing,
    // just as a finger would hit the image instead.
    Element("Question", screen).Size(500, 500).With<UiImage>();
    press();
    EXPECT_EQ(clicks, 1);
}

TEST(VersionInfo, IsShownInOneForm) {
    const Screen screen;
    // Builds a new label at each call, so the text comes from the settings valid at that moment
    // and not from an older label.
    const auto shown = [&] {
        Element element = Element("Version", screen);
        auto* text = element.With<UiText>();
        element.With<VersionInfoLabel>();
        RunFrames(1);
        return text->Text();
    };
    // Without a configuration the label falls back to zeros instead of staying empty.
    EXPECT_EQ(shown(), "0.0 (0)");
    Resources::Provide("VersionInfo/VersionInfoConfig.json",
                       R"({"asset": "VersionInfo", "versionString": "1.0", "bundleVersionCode": "45"})");
    EXPECT_EQ(shown(), "1.0 (45)");
    // The setter tidies its input: a comma becomes a point, and a lone number gets ".0" after it.
    // The build number stays at 45 as loaded from the configuration.
    VersionInfo::SetVersionString("1,2");
    EXPECT_EQ(VersionInfo::VersionString(), "1.2");
    VersionInfo::SetVersionString("3");
    EXPECT_EQ(VersionInfo::VersionString(), "3.0");
    EXPECT_EQ(VersionInfo::BuildVersionValue(), 45);
}

TEST(Window_Confetti, FallsWhileTheGameStandsStill) {
    const Screen screen;
    // Stops game time, so the pieces can only fall if the window runs on unscaled time.
    Clock::SetTimeScale(0);
    Element piece = Element("Piece", screen).Size(20, 20);
    piece.With<UiImage>();
    auto* window = Placed<Window_Confetti>(Element("Window", screen).Full(), [&](Window_Confetti& confetti) {
        confetti.pfConfetti = static_cast<SceneObject*>(piece);
        confetti.colorArray = {Color::Red};
    });
    window->Show(1);
    RunFor(0.5);
    window->Show(1);  // does not make it longer
    EXPECT_FALSE(window->AllParticlesAreDisabled());
    RunFor(0.6);
    // 1.1 s after the first Show no more pieces are due, but those in the air keep the window
    // enabled. It switches itself off only once the last of them is disabled.
    EXPECT_TRUE(window->IsEnabled());
    RunFor(7);
    EXPECT_TRUE(window->AllParticlesAreDisabled());
    EXPECT_FALSE(window->IsEnabled());
    // The pieces aren't destroyed when they are done; all 300 remain as disabled children.
    EXPECT_EQ(window->Host()->ChildCount(), 300);
}

TEST(ImageRectClamp, KeepsASizeWithinItsLimits) {
    const Screen screen;
    const struct {
        bool onlyOnWideScreens;
        Vector2 size;
    } cases[] = {{false, {300, 200}}, {true, {500, 100}}};
    for (const auto& [onlyOnWideScreens, size] : cases) {
        Element element = Element("Bar", screen).Size(500, 100);
        Placed<ImageRectClamp>(element, [&](ImageRectClamp& clamp) {
            clamp.minSize = {0, 200};
            clamp.maxSize = {300, 9999};
            clamp.onlyWhenAspectBigger = onlyOnWideScreens;
        });
        RunFrames(1);
        EXPECT_EQ(element.Rect()->Size(), size);
    }
}

TEST(UIColorChanger, TakesTheNearestColour) {
    const Screen screen;
    Element element = Element("Price", screen);
    auto* text = element.With<UiText>();
    // Set before the changer is added, because this is the colour that RevertDefColor brings back.
    text->color = Color::Green;
    auto* changer = element.With<UIColorChanger>();
    changer->newColors = {Color::Red};
    // The list holds a single colour, so the state has to settle for that one instead of reaching
    // beyond the end.
    changer->SetState(false);
    EXPECT_EQ(text->color, Color::Red);
    changer->RevertDefColor();
    EXPECT_EQ(text->color, Color::Green);
}

TEST(CongraculationTitle, StartsEachTitleOnce) {
    auto* titles = SceneObject::Create("Titles")->Add<CongraculationTitle>();
    int starts = 0;
    for (int i = 0; i < 4; ++i) {
        auto* anim = SceneObject::Create("Title")->Add<AnimatedObject>();
        // All four titles share one counter, so the check sees the total of both calls and not
        // which title started.
        anim->OnAnimationStartEvent.Subscribe([&] { ++starts; });
        titles->anims.push_back(anim);
    }
    titles->InvokeAnim(2);
    titles->InvokeAnim(1);
    EXPECT_EQ(starts, 3);
}
