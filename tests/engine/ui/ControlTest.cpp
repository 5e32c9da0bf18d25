/*
 * Drives buttons, toggles, sliders and text inputs as a player would, with simulated clicks,
 * finger moves and typed text, and also by direct calls. Each test subscribes to a control's event
 * and records what it hears, so both missing and surplus notifications show.
 */
#include <gtest/gtest.h>

#include "engine/input/TypedText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextInput.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiText.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {
// Stands for a scene object whose method is called by name. The description below lists Open,
// which is how a wired handler can find it.
struct Shop : Component {
    int opened = 0;
    void Open() { ++opened; }
};
DESCRIBE(Shop, engine::Component) {
    OPERATIONS(Open);
}
}  // namespace

TEST(Button, OffItSwallowsTheClickButRaisedByCodeItRuns) {
    Screen screen;
    int clicks = 0, behind = 0;
    // The back is a full-screen button around the inner one, so a click that fell through would be
    // counted in behind.
    Element back("Back", screen);
    back.Full().With<Button>()->clicked.Subscribe([&] { ++behind; });
    Element element("Button", back);
    auto* button = element.With<Button>();
    button->clicked.Subscribe([&] { ++clicks; });
    back.With<UiGroup>()->interactable = false;
    EXPECT_FALSE(button->CanInteract());
    Click(button);
    EXPECT_EQ(clicks + behind, 0);
    // Raising the event goes past CanInteract, which only holds back pointer input.
    button->clicked.Raise();
    EXPECT_EQ(clicks, 1);
}

TEST(Button, ACopyHasTheScenesHandlersOnly) {
    Screen screen;
    auto* shop = SceneObject::Create("Shop")->Add<Shop>();
    auto* button = Element("Buy", screen).With<Button>();
    int byCode = 0;
    // A wired entry is data and goes along with the copy; a subscribed function belongs to the
    // original alone.
    button->clicked.wired.push_back({shop, "Open", {}, false});
    button->clicked.Subscribe([&] { ++byCode; });
    Copy(button, screen)->clicked.Raise();
    EXPECT_EQ(shop->opened, 1);
    EXPECT_EQ(byCode, 0);
}

TEST(Toggle, TellsOnlyRealChanges) {
    Screen screen;
    auto* toggle = Element("Toggle", screen).With<Toggle>();
    std::string told;
    toggle->changed.Subscribe([&](bool on) { told += on ? '1' : '0'; });
    // The toggle starts off, so this changes nothing. The two notes come from the first
    // SetOn(true) and from the click after the silent reset.
    toggle->SetOn(false);
    toggle->SetOn(true);
    toggle->SetOn(true);
    toggle->SetSilently(false);
    Click(toggle);
    EXPECT_EQ(told, "11");
}

TEST(Slider, FollowsTheFingerWithinItsEnds) {
    Screen screen;
    auto* slider = Element("Slider", screen).Size(400, 50).With<Slider>();
    slider->minValue = -1;
    slider->handle = Element("Handle", slider->Host()).Size(20, 50).Rect();
    std::vector<float> told;
    slider->changed.Subscribe([&](float value) { told.push_back(value); });
    // The slider spans pixels 340 to 740. Pressing at 540 gives 0, the value it has already; 640
    // is three quarters along, so -1 + 0.75 * 2 = 0.5. The far move stops at 1, and so does
    // SetValue(7), which therefore tells nothing new.
    Finger().On(slider).Down().MoveTo(640, 960).MoveTo(2000, 960).Up();
    slider->SetValue(7);
    EXPECT_EQ(told, (std::vector<float>{0.5f, 1}));
    EXPECT_EQ(slider->handle->Host()->LocalPosition(), Vector3(200, 0, 0));
}

TEST(TextInput, TakesKeysAfterAClickUpToItsLimit) {
    Screen screen;
    Element element("Name", screen);
    auto* input = element.With<TextInput>();
    UiText* label = Element("Label", input->Host()).With<UiText>();
    input->limit = 3;
    std::string ended;
    input->ended.Subscribe([&](std::string text) { ended = text; });
    const auto type = [](const char* text) {
        TypedText::Feed(text);
        RunFrames(1);
    };
    type("x");
    Click(input);
    // The backspace removes the b. The Ł is two bytes but one character, so it fits as the third,
    // and the e is refused.
    for (const char* text : {"a", "b", "\b(", "Ł", "e"}) type(text);
    EXPECT_EQ(label->Text(), "a(Ł");
    // The line break ends the input, so the x behind it goes nowhere.
    type("\nx");
    EXPECT_EQ(ended, "a(Ł");
    Click(input);
    type("M");
    type("ax\n");
    EXPECT_EQ(label->Text(), "Max") << "in place of the old name";
}
