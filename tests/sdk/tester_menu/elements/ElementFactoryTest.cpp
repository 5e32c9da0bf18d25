/*
 * Exercises the factory that builds the menu's controls, through the open section "Cars" that the
 * fixture puts on screen. Each test adds a control, acts on it as a user or by its value, and
 * checks the element, the callback and, where there is a key, the stored preference. Sections
 * nest, so several tests check what a part inherits from the panel above it: visibility, the
 * hidden event and the place for results.
 */
#include "engine/core/Journal.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"
#include "tests/sdk/tester_menu/elements/PanelSection.h"

using namespace engine;
using namespace Quorvane::TesterGUI;

namespace {
using ElementFactory = PanelSection;
}

TEST_F(ElementFactory, WorksOnlyForSectionsInSight) {
    IElementFactory& inner = factory.AddSubFactory("Engine");
    IElementFactory& rowPart = inner.AddRow().AddSubFactory("Hidden by its row");
    // Open in itself, yet never in sight in this test, since the row around it does not show it.
    rowPart.SetExpanded(true);
    int always = 0, inSight = 0, inRow = 0;
    inner.ExecuteEvery([&] { ++always; }, 500);
    inner.ExecuteEvery([&] { ++inSight; }, 500, true);
    rowPart.ExecuteEvery([&] { ++inRow; }, 500, true);

    RunFor(1.1);
    // Three calls in 1.1 seconds: one at the start, then one for each half second. This job runs
    // though its section is closed.
    EXPECT_EQ(always, 3);
    EXPECT_EQ(inSight, 0) << "closed itself";
    // The section itself is open now but its parent is closed, which must hold the job back as
    // well.
    inner.SetExpanded(true);
    factory.SetExpanded(false);
    RunFor(1.1);
    EXPECT_EQ(inSight, 0) << "closed above";
    factory.SetExpanded(true);
    RunFor(1.1);
    // A lower bound, because the first call after opening depends on where the interval stands at
    // that moment.
    EXPECT_GE(inSight, 2);
    EXPECT_EQ(inRow, 0);
}

TEST_F(ElementFactory, TellsPanelsThatTheMenuIsHidden) {
    std::string heard;
    factory.Destroyed.Subscribe([&] { heard += "panel "; });
    factory.AddRow("Row").AddSubFactory("Part").Destroyed.Subscribe([&] { heard += "part "; });
    auto* service = Core::GetService<ITesterGUIService>();
    ASSERT_TRUE(service);
    // Hiding the menu reaches the panel first and then the part nested in its row. The second
    // raise shows that the subscriptions outlast the first.
    service->Hidden.Raise();
    service->Hidden.Raise();
    EXPECT_EQ(heard, "panel part panel part ");
}

TEST_F(ElementFactory, SlidersReachAsFarAsTheirFirstValue) {
    // The stored text must be there before the slider is made; it then wins over the default of
    // 0.5.
    SettingsStore::SetText("TesterGuiPrefs_zoom", "3");
    float heard = 0;
    const auto hear = [&](float now) { heard = now; };
    const auto stored = factory.AddSlider("Zoom", "zoom", 0.5f, hear);
    // The usual range is 0 to 1 and stretches just far enough to take in the first value: 5 gives
    // 0 to 5, -2 gives -2 to 1, and the stored 3 gives 0 to 3. A range that is passed in stays as
    // given.
    const struct {
        std::shared_ptr<panels::Slider> slider;
        float low, high, value;
        const char* text;
    } cases[] = {
        {factory.AddSlider("Above", 5.0f, hear), 0, 5, 5, "5"},
        {factory.AddSlider("Below", -2.0f, hear), -2, 1, -2, "-2"},
        {factory.AddSlider("Given", 30, 300, 160), 30, 300, 160, "160"},
        {stored, 0, 3, 3, "3"},
    };
    for (const auto& [slider, low, high, value, text] : cases) {
        EXPECT_EQ(slider->Low(), low) << slider->text;
        EXPECT_EQ(slider->High(), high) << slider->text;
        EXPECT_EQ(slider->Value(), value) << slider->text;
        EXPECT_EQ(slider->Find<panels::Label>("", "sliderValueLabel")->text, text) << slider->text;
    }
    EXPECT_EQ(heard, 0) << "the first value is no change";
    // A later change does both: it calls the handler and writes the preference.
    stored->SetValue(0.25f);
    EXPECT_EQ(heard, 0.25f);
    EXPECT_EQ(SettingsStore::GetText("TesterGuiPrefs_zoom"), "0.25");
}

TEST_F(ElementFactory, TogglesRememberTheirValue) {
    int calls = 0;
    const auto count = [&](bool) { ++calls; };
    factory.AddToggle("Line numbers", "lines", count, false)->SetValue(true);
    // The second toggle shares the key, so it starts as true in spite of its default. Reading the
    // stored value does not call the handler, which leaves the count at 1.
    EXPECT_TRUE(factory.AddToggle("Line numbers", "lines", count, false)->Value());
    EXPECT_EQ(calls, 1);
}

TEST_F(ElementFactory, DropdownsHaveTheLookOfTheMenu) {
    std::string chosen;
    const auto choose = [&](const std::string& now) { chosen = now; };
    const std::vector<std::string> cars{"truck", "taxi"};
    EXPECT_EQ(factory.AddDropdownField("Car", choose, cars, "taxi")->Index(), 1);
    const auto dropdown = factory.AddDropdownField("Car", choose, cars, "bus");
    EXPECT_EQ(dropdown->Value(), "truck") << "stands in for an unknown one";

    // The dropdown needs a frame of layout before it can be clicked, and the popup needs another
    // before its items can be found.
    RunFrames(1);
    Click(*dropdown->Find("", "dropdown-choice"));
    RunFrames(1);
    // The search starts at the top of the document, because the popup does not lie within the
    // section.
    const auto items = document->Top()->FindAll("", "popup-item");
    ASSERT_EQ(items.size(), 2u);
    EXPECT_EQ(items[0]->style.padding.top, panels::Px(4));
    EXPECT_EQ(items[0]->Find("", "popup-check")->style.width, panels::Px(14));
    Click(*items[1]);
    EXPECT_EQ(chosen, "taxi");
}

TEST_F(ElementFactory, ConfirmationsGuardAnAction) {
    int confirmed = 0;
    const auto section = factory.AddConfirmation("Delete all", [&] { ++confirmed; });
    section->SetValue(true);
    Press("Confirm");
    EXPECT_EQ(confirmed, 1);
    // Confirming runs the action and leaves the section open for another go; cancelling closes it
    // without running anything.
    EXPECT_TRUE(section->Value());
    Press("Cancel");
    EXPECT_EQ(confirmed, 1);
    EXPECT_FALSE(section->Value());
}

TEST_F(ElementFactory, ValuesCanBeCopiedWhenThereAreAny) {
    // Without a value there is nothing to copy, so the button is left out. A plain value label has
    // none even with a value.
    EXPECT_FALSE(factory.AddCopiableValue("Id", std::nullopt)->Find<panels::Button>());
    EXPECT_EQ(factory.AddValueLabel("Id", std::nullopt)->Find<panels::Label>("", "valueDescription")->text, "no value");
    EXPECT_FALSE(factory.AddValueLabel("Id", "abc")->Find<panels::Button>());
    factory.AddCopiableValue("Id", "abc");
    Press("Copy");
    EXPECT_EQ(Device::Clipboard(), "abc");
}

TEST_F(ElementFactory, OnOffTogglesTellTheState) {
    std::string done;
    factory.AddOnOffToggle(
        "Ads", true, [&] { done += "on "; }, [&] { done += "off "; });
    const auto label = factory.Content()->Find("", "rowClass")->Find<panels::Label>();
    EXPECT_EQ(label->text, "Ads : True");
    Press("Off");
    // The same label is read again, so the press has to change its text in place.
    EXPECT_EQ(label->text, "Ads : False");
    EXPECT_EQ(done, "off ");
}

TEST_F(ElementFactory, ProgressBarsFillFromEitherSide) {
    const auto bar = factory.AddProgressBar("Loading");
    const auto fill = bar->GetVisualElement()->Child(1)->Child(0);
    // Halves round to the even number: 12.5 becomes 12 and 37.5 becomes 38. Values beyond 0 to 1
    // are clamped. The width of the fill uses the exact share, so 0.125 is 12.5 percent wide
    // although 12 is reported.
    for (const auto& [value, percent] : {std::pair(0.125f, 12), {0.375f, 38}, {1.7f, 100}, {-1.0f, 0}}) {
        bar->SetNormalizedValue(value);
        EXPECT_EQ(bar->Percent(), percent);
        EXPECT_EQ(fill->style.width, panels::Percent(bar->NormalizedValue() * 100));
    }
    bar->SetPercent(25);
    bar->SetRightToLeft(true);
    // From right to left the fill covers the rest, 100 - 25 = 75 percent. It hangs on the right
    // edge, and the left one must be unset or it would still hold the fill there.
    EXPECT_EQ(fill->style.width, panels::Percent(75));
    EXPECT_EQ(fill->style.right, panels::Px(1));
    EXPECT_FALSE(fill->style.left);
}

TEST_F(ElementFactory, TitlesAreReadAndWrittenWhereThereAreAny) {
    IElementFactory& row = factory.AddRow();
    const auto label = row.Content()->Find<panels::Label>();
    // The label exists from the start but is hidden; setting a text brings it into view.
    EXPECT_EQ(label->style.display, false) << "a row without a name";
    row.SetText("Speed");
    EXPECT_EQ(label->style.display, true);
    EXPECT_EQ(row.Text(), "Speed");

    EXPECT_EQ(factory.Text(), "Cars");
    factory.GetFactory(factory.GetToggle("Old", false, {})).SetText("New");
    IElementFactory& box = factory.GetFactory(factory.GetRoundedBox());
    // A rounded box has no title, so the text is dropped without an error and cannot be read back.
    box.SetText("nowhere");
    EXPECT_EQ(box.Text(), "");
}

TEST_F(ElementFactory, ResultsStandInThePanelAndInTheLog) {
    factory.AddSubFactory("Engine").LogResult("started");
    const auto section = factory.Content();
    // The result was logged on the nested part but lands as the last child of the panel's own
    // section, and the log line carries the panel's name.
    EXPECT_EQ(std::dynamic_pointer_cast<panels::Label>(section->Child(section->Count() - 1))->text, "started");
    EXPECT_TRUE(Journal::Has("[Cars] started"));
}
