/*
 * Drives panel controls with a simulated finger and typed text, from the press to the value or
 * click that comes of it. Each test adds elements to the fixture's document and runs a frame
 * before it reads their areas or touches them. Canvas buttons and subscribed counters show who got
 * a press. Finger heights count from the bottom of the 2000 unit screen and panel areas from the
 * top, hence the 2000 minus y.
 */
#include "engine/input/TypedText.h"
#include "engine/ui/Button.h"
#include "tests/engine/panels/Panel.h"

using namespace engine::panels;

TEST_F(Panel, AButtonInAHeaderLeavesTheFoldoutAsItWas) {
    const auto foldout = Add<Foldout>("Logs");
    const auto clear = std::make_shared<panels::Button>("Clear");
    int clears = 0;
    clear->clicked.Subscribe([&] { ++clears; });
    foldout->header->Add(clear);
    RunFrames(1);

    Click(*clear);
    EXPECT_EQ(clears, 1);
    EXPECT_TRUE(foldout->Value());
    // A disabled button must still take the press. If it let it through, the header below would
    // get it and close the foldout.
    clear->SetEnabled(false);
    Click(*clear);
    EXPECT_TRUE(foldout->Value()) << "a button that is off swallows the click";
    Click(*foldout->label);
    EXPECT_FALSE(foldout->Value());
}

TEST_F(Panel, TakesPressesBeforeTheCanvasAndLetsOthersThrough) {
    const Screen screen({1000, 2000});
    auto* play = ::Element("Play", screen).Full().With<engine::Button>();
    int plays = 0, closes = 0;
    play->clicked.Subscribe([&] { ++plays; });
    const auto close = Add<panels::Button>("Close");
    close->clicked.Subscribe([&] {
        ++closes;
        // This runs inside the release of the very press that is being handled, so the panel code
        // must cope with its element going away in the middle of the call.
        document->SetEnabled(false);  // takes the pressed element down
    });
    RunFrames(1);

    Finger finger = FingerOn(*close);
    finger.Down();
    EXPECT_TRUE(engine::UiInput::IsPointerOver());
    finger.Up();
    EXPECT_EQ(closes, 1);
    EXPECT_EQ(plays, 0);
    // The finger has not moved. With the document off, the same spot now belongs to the canvas
    // button.
    finger.Down().Up();
    EXPECT_EQ(plays, 1) << "the panel is gone";

    document->SetEnabled(true);
    RunFrames(1);
    Finger().At(500, 1000).Down().Up();
    EXPECT_EQ(plays, 2) << "the root lets everything through";
}

TEST_F(Panel, ADropdownOpensAPopupAndTakesTheChoice) {
    const auto dropdown = Add<Dropdown>("Language");
    const auto button = Add<panels::Button>("Behind");
    int clicks = 0;
    button->clicked.Subscribe([&] { ++clicks; });
    dropdown->choices = {"en", "de", "fr"};
    dropdown->SetIndex(1);
    panels::Element& top = *dropdown->Top();
    bool isOpenAtTheNextTick = false;
    // The task is scheduled from within the press handler, and by the time it runs the popup must
    // already be the second child of top.
    dropdown->pressed.Subscribe([&] { dropdown->Schedule([&] { isOpenAtTheNextTick = top.Count() == 2; }); });
    RunFrames(1);

    Click(*dropdown);
    EXPECT_TRUE(isOpenAtTheNextTick);
    ASSERT_EQ(top.Count(), 2);
    const auto items = top.Child(1)->FindAll("", "popup-item");
    ASSERT_EQ(items.size(), 3u);
    EXPECT_TRUE(items[1]->Find("", "popup-check"));
    EXPECT_FALSE(items[2]->Find("", "popup-check"));
    Click(*items[2]);
    EXPECT_EQ(dropdown->Value(), "fr");
    EXPECT_EQ(top.Count(), 1);

    Click(*dropdown);
    // The popup takes this press as the sign to close. The count of clicks stays 0, so neither
    // this press nor the choice before it reached the button behind.
    Finger().At(900, 100).Down().Up();
    EXPECT_EQ(top.Count(), 1) << "a press elsewhere closes it";
    EXPECT_EQ(clicks, 0);
}

TEST_F(Panel, AFingerMovesASliderAndScrollsWithoutClicking) {
    const auto view = Add<ScrollView>();
    view->style.height = 300;
    const auto slider = std::make_shared<Slider>("Speed");
    view->Add(slider);
    std::shared_ptr<panels::Button> button;
    int clicks = 0;
    for (int i = 0; i < 30; ++i) {
        button = std::make_shared<panels::Button>("Go");
        button->clicked.Subscribe([&] { ++clicks; });
        view->Add(button);
    }
    RunFrames(1);

    const engine::Rect track = slider->Find("", "slider-track")->WorldArea();
    // The finger goes from the left end of the track to its middle, which gives 0.5. Its way down
    // the screen to 1500 neither scrolls the view nor ends the drag.
    Finger(1).At(track.x + 1, 2000 - track.Center().y).Down().MoveTo(track.Center().x, 1500).Up();
    EXPECT_NEAR(slider->Value(), 0.5f, 0.01f);
    // The handler resizes the view during the drag: at 0.5 the width becomes 450. The second move
    // keeps the same x and must still give 0.5, although the track under the finger has changed.
    const auto resize = slider->changed.Subscribe([&](float, float now) { view->style.width = 300 + 300 * now; });
    Finger(1)
        .At(track.x + 1, 2000 - track.Center().y)
        .Down()
        .MoveTo(track.Center().x, 1500)
        .MoveTo(track.Center().x, 1400)
        .Up();
    EXPECT_NEAR(slider->Value(), 0.5f, 0.01f) << "whatever the value does to the panel";
    slider->changed.Unsubscribe(resize);
    view->style.width = {};
    RunFrames(1);

    // The finger rises by 100, so the content moves up by 100 and the slider, first in the view,
    // ends at -100. A drag like this must not count as a click.
    Finger(2).At(500, 1750).Down().MoveTo(500, 1850).Up();
    EXPECT_EQ(clicks, 0);
    EXPECT_EQ(slider->WorldArea().y, -100);
    view->ScrollTo(button);
    RunFrames(1);
    EXPECT_LE(button->WorldArea().y + button->Area().height, 300);
    Click(*button);
    EXPECT_EQ(clicks, 1);
}

TEST_F(Panel, ATextFieldTakesWhatIsTypedAfterAClick) {
    const auto field = Add<TextField>("Name");
    RunFrames(1);
    const auto type = [](const char* text) {
        engine::TypedText::Feed(text);
        RunFrames(2);
    };
    // Only what comes between the two presses may arrive. "a" comes before the field is clicked,
    // "c" is erased by the backspace after it, and "d" follows a press elsewhere, which leaves
    // "_:".
    type("a");
    Click(*field);
    type("_:");
    type("c\b");
    Finger().At(500, 100).Down().Up();
    type("d");
    EXPECT_EQ(field->Value(), "_:");
}
