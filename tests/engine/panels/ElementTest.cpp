/*
 * Checks the element tree and the value controls of the panels without showing them on a screen.
 * The tree tests build elements by hand and ask for children, parents and search results after
 * moving them about. The value tests subscribe to a control's change event, write values by code
 * and compare both the stored value and the number of calls heard.
 */
#include "engine/core/Journal.h"
#include "tests/engine/panels/Panel.h"

using namespace engine::panels;

TEST(PanelElements, StandInOneTree) {
    const auto top = std::make_shared<panels::Element>(), box = std::make_shared<panels::Element>();
    const auto first = std::make_shared<Label>("one"), second = std::make_shared<Label>("two");
    top->Add(box);
    top->Add(first);
    box->Add(second);
    second->AddClass("marked");
    // The children of top are box and then first. The search goes down into box before it goes on
    // to first, so it meets second.
    EXPECT_EQ(top->Find<Label>(), second) << "depth first";
    EXPECT_EQ(top->FindAll<Label>().size(), 2u);
    EXPECT_EQ(box->Find<Label>("", "other"), nullptr);
    EXPECT_EQ(second->Find<Label>("", "marked"), nullptr) << "the element itself is left out";

    // An element has one parent, so inserting first into box also takes it out of top, whose count
    // falls from 2 to 1.
    box->Insert(0, first);
    EXPECT_EQ(top->Count(), 1);
    EXPECT_EQ(box->Child(0), first);
    // Here top already holds box. Accepting it would close a ring, so the call has to leave top
    // without a parent.
    box->Add(top);
    EXPECT_EQ(top->Parent(), nullptr) << "nothing lies in itself";
}

TEST(PanelElements, FoldoutsAndScrollViewsHoldTheirChildrenInTheirContent) {
    const auto foldout = std::make_shared<Foldout>("Time");
    const auto view = std::make_shared<ScrollView>();
    for (panels::Element* holder : std::initializer_list<panels::Element*>{foldout.get(), view.get()}) {
        const auto child = std::make_shared<Label>();
        holder->Add(child);
        EXPECT_EQ(holder->Count(), 1);
        holder->Remove(child);
        holder->Add(child);
        holder->Clear();
        EXPECT_EQ(holder->Count(), 0);
        EXPECT_EQ(child->Parent(), nullptr);
    }
    EXPECT_EQ(foldout->Find<Label>()->text, "Time") << "clearing leaves the header";
}

TEST(PanelValues, OpeningAFoldoutByCodeIsHeardAndTogglesInItAreNot) {
    const auto foldout = std::make_shared<Foldout>("Console");
    foldout->SetSilently(false);
    std::vector<bool> heard;
    foldout->changed.Subscribe([&](bool, bool now) { heard.push_back(now); });
    const auto toggle = std::make_shared<Toggle>("Auto scroll");
    foldout->Add(toggle);

    foldout->SetValue(true);
    toggle->SetValue(true);
    // The value is true already, so this write is not announced. The toggle's own bool does not
    // reach the foldout's subscribers either, which leaves one entry.
    foldout->SetValue(true);
    EXPECT_EQ(heard, std::vector{true});
}

TEST(PanelValues, ASliderStaysBetweenItsEndsInEitherOrder) {
    const auto slider = std::make_shared<Slider>("Length");
    slider->SetHigh(300);
    slider->SetLow(20);
    slider->SetValue(200);
    int heard = 0;
    slider->changed.Subscribe([&](float, float) { ++heard; });
    // Lowering the end below the value pulls 200 down to 100, and that counts as one change.
    slider->SetHigh(100);
    EXPECT_EQ(slider->Value(), 100);
    EXPECT_EQ(heard, 1);
    // The ends are now 20 and -50, so the range runs from -50 to 20 and -80 stops at -50.
    slider->SetHigh(-50);
    slider->SetValue(-80);
    EXPECT_EQ(slider->Value(), -50);
}

TEST(PanelValues, AHandlerMaySetTheValueAgainButNotForEver) {
    const auto slider = std::make_shared<Slider>("Length");
    slider->SetHigh(100);
    int heard = 0;
    const auto answer = slider->changed.Subscribe([&](float, float now) {
        ++heard;
        if (now < 10) slider->SetValue(10);
    });
    slider->SetValue(5);
    EXPECT_EQ(slider->Value(), 10);
    EXPECT_EQ(heard, 2);

    slider->changed.Unsubscribe(answer);
    // Every call asks for a further change, so only a limit on nested calls ends this. From 20 the
    // value gets eight steps on, to 28, well below the high end of 100, and the journal names the
    // slider.
    slider->changed.Subscribe([&](float, float now) { slider->SetValue(now + 1); });
    slider->SetValue(20);
    EXPECT_EQ(slider->Value(), 28);
    EXPECT_TRUE(engine::Journal::Has("Length"));
}

TEST(PanelValues, ADropdownKeepsATextThatIsNoChoice) {
    const auto dropdown = std::make_shared<Dropdown>("Language");
    dropdown->choices = {"en", "de", "en"};
    struct Case {
        std::function<void()> write;
        std::string text;
        int index;
    };
    // The cases run in order on one dropdown. "en" occurs twice: index 2 is kept as given, while
    // writing the text finds the first match, 0. An unknown text stays with index -1, and an index
    // past the end empties the text.
    const Case cases[] = {
        {[&] { dropdown->SetIndex(2); }, "en", 2},     {[&] { dropdown->SetValue("de"); }, "de", 1},
        {[&] { dropdown->SetValue("fr"); }, "fr", -1}, {[&] { dropdown->SetValue("en"); }, "en", 0},
        {[&] { dropdown->SetIndex(7); }, "", -1},
    };
    for (const Case& one : cases) {
        one.write();
        EXPECT_EQ(dropdown->Value(), one.text);
        EXPECT_EQ(dropdown->Index(), one.index) << one.text;
    }
}
