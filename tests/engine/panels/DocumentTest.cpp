#include "engine/core/Journal.h"
#include "engine/render/ScreenQuads.h"
#include "engine/storage/Resources.h"
#include "tests/engine/panels/Panel.h"

using namespace engine::panels;

namespace {

/// Keeps a margin of its own, as elements for notched screens do.
struct Inset : panels::Element {
    Inset() {
        areaChanged.Subscribe([this] { style.margin.top = 30; });
    }
};

}  // namespace
DESCRIBE(Inset, panels::Element) {}

TEST_F(Panel, RunsScheduledCallsOnlyWhileTheElementIsAttached) {
    const auto clock = Add();
    int runs = 0;
    clock->Schedule([&] { ++runs; }).Every(500);
    RunFor(1.1);
    EXPECT_EQ(runs, 3);

    clock->RemoveFromParent();
    RunFor(10);
    EXPECT_EQ(runs, 3);
    document->Root()->Add(clock);
    RunFrames(1);
    EXPECT_LE(runs, 4);
    RunFor(0.5);
    EXPECT_EQ(runs, 4) << "the time away is not made up for";
}

TEST_F(Panel, RunsAScheduledCallOnceOrUntilItsConditionHolds) {
    const auto label = Add<Label>("fading");
    int single = 0, steps = 0, cancelled = 0;
    label->Schedule([&] { ++single; });
    label->Schedule([&] { ++steps; }).Until([&] { return steps == 3; });
    label->Schedule([&] { ++cancelled; }).Cancel();
    RunFrames(10);
    EXPECT_EQ(single, 1);
    EXPECT_EQ(steps, 3);
    EXPECT_EQ(cancelled, 0);
}

TEST_F(Panel, HasANewTreeAfterEachEnabling) {
    document->layout->root.children = {{.kind = "Label", .name = "title", .text = "Menu"}};
    const auto before = document->Root();
    const auto console = Add<Label>("console");
    RunFrames(1);
    EXPECT_EQ(document->Root(), before) << "the first enabling shows what was bound to already";

    document->SetEnabled(false);
    EXPECT_FALSE(console->ScreenToPanel({0, 0}));
    document->SetEnabled(true);
    EXPECT_NE(document->Root(), before);
    EXPECT_EQ(document->Root()->Count(), 1);
    document->Root()->Add(console);
    EXPECT_EQ(document->Root()->Count(), 2);
    EXPECT_TRUE(console->ScreenToPanel({0, 0}));
}

TEST_F(Panel, SharesARowByPercentAndScalesWithTheReferenceDensity) {
    const auto row = Add(), console = Add(), tools = Add();
    row->style.direction = Direction::Row;
    row->style.height = 100;
    row->Add(console);
    row->Add(tools);
    console->style.width = Percent(66);
    tools->style.width = Percent(34);
    RunFrames(1);
    EXPECT_EQ(console->Area(), (engine::Rect{0, 0, 660, 100}));
    EXPECT_EQ(tools->Area(), (engine::Rect{660, 0, 340, 100}));

    document->settings = engine::Make<PanelSettings>();
    EXPECT_EQ(document->Scale(), 1);
    document->settings->referenceDensity = 320;
    RunFrames(1);
    EXPECT_EQ(document->Scale(), 0.5f);
    EXPECT_EQ(row->Area().width, 2000) << "twice the room";
    EXPECT_EQ(*console->ScreenToPanel({100, 50}), engine::Vector2(200, 100));
}

TEST_F(Panel, LaysOutFlexibleBoxes) {
    const auto box = Add();
    std::vector<std::shared_ptr<panels::Element>> items;
    for (int i = 0; i < 3; ++i) {
        items.push_back(std::make_shared<panels::Element>());
        box->Add(items.back());
    }
    struct Case {
        const char* what;
        Style box;
        std::array<Style, 3> items;
        std::array<engine::Rect, 3> areas;
    };
    const auto boxStyle = [](Direction direction, Style style = {}) {
        style.direction = direction;
        style.width = 300;
        style.height = 100;
        return style;
    };
    const auto item = [](Length width, Length height, std::optional<float> grow = {}) {
        Style style;
        style.width = width;
        style.height = height;
        style.grow = grow;
        return style;
    };
    Style wrapping, spread, padded, margins, share, limited, placed, inside;
    wrapping.wrap = true;
    spread.justify = Justify::SpaceBetween;
    spread.alignItems = AlignItems::Center;
    padded.padding = 10;
    padded.borderWidth = 5;
    margins = item(50, Auto);
    margins.margin.left = -20;
    share = item(Percent(10), Auto);
    share.margin.left = 5;
    limited = item(0, Auto, 1);
    limited.maxWidth = 60;
    placed.absolute = true;
    placed.right = 10;
    placed.top = 5;
    placed.width = Percent(50);
    placed.height = 20;
    inside.absolute = true;
    inside.left = inside.top = inside.right = inside.bottom = 1;
    const Case cases[] = {
        {"grow",
         boxStyle(Direction::Row),
         {item(100, Auto), item(0, Auto, 1), item(0, Auto, 3)},
         {{{0, 0, 100, 100}, {100, 0, 50, 100}, {150, 0, 150, 100}}}},
        {"grow up to a limit",
         boxStyle(Direction::Row),
         {limited, item(0, Auto, 1), item(0, Auto, 1)},
         {{{0, 0, 60, 100}, {60, 0, 120, 100}, {180, 0, 120, 100}}}},
        {"shrink",
         boxStyle(Direction::Row),
         {item(300, 10), item(150, 10), item(150, 10)},
         {{{0, 0, 150, 10}, {150, 0, 75, 10}, {225, 0, 75, 10}}}},
        {"wrap",
         boxStyle(Direction::Row, wrapping),
         {item(200, 30), item(100, 20), item(100, 10)},
         {{{0, 0, 200, 30}, {200, 0, 100, 20}, {0, 30, 100, 10}}}},
        {"spread in a column",
         boxStyle(Direction::Column, spread),
         {item(100, 20), item(200, 20), item(300, 20)},
         {{{100, 0, 100, 20}, {50, 40, 200, 20}, {0, 80, 300, 20}}}},
        {"padding, border, margin",
         boxStyle(Direction::Row, padded),
         {item(100, Auto), margins, share},
         {{{15, 15, 100, 70}, {95, 15, 50, 70}, {150, 15, 27, 70}}}},
        {"absolute",
         boxStyle(Direction::Column),
         {placed, inside, item(Auto, 10)},
         {{{140, 5, 150, 20}, {1, 1, 298, 98}, {0, 0, 300, 10}}}},
    };
    for (const Case& one : cases) {
        box->style = one.box;
        for (size_t i = 0; i < 3; ++i) items[i]->style = one.items[i];
        RunFrames(1);
        for (size_t i = 0; i < 3; ++i) {
            const engine::Rect area = items[i]->Area(), wanted = one.areas[i];
            EXPECT_TRUE(area.Position() == wanted.Position() && area.Size() == wanted.Size())
                << one.what << ", item " << i << ": " << area.x << " " << area.y << " " << area.width << " "
                << area.height;
        }
    }
}

TEST_F(Panel, GivesTextsTheirHeightAndDoesNotSqueezeThem) {
    const auto title = Add<Label>("Title");
    const auto view = Add<ScrollView>();
    const auto text = std::make_shared<Label>("Many words that do not fit into one line of the narrow column");
    text->style.width = 100;
    view->Add(text);
    for (int i = 0; i < 200; ++i) view->Add(std::make_shared<Label>("line"));
    RunFrames(1);
    const float line = title->Area().height;
    EXPECT_GT(line, 10);
    EXPECT_GE(text->Area().height, 3 * line);
    EXPECT_EQ(view->Area().height, 2000 - line) << "what scrolls gives way, not the title";
}

TEST_F(Panel, TellsOfNewAreasWithinTheFrame) {
    const auto inset = Add<Inset>();
    inset->style.height = 50;
    RunFrames(1);
    EXPECT_EQ(inset->Area().y, 30);
}

TEST_F(Panel, ReadsLayoutsWithElementKindsOfOthers) {
    engine::Resources::Provide("Menu.json", R"({"asset": "Layout",
        "root": {"children": [
            {"kind": "Inset", "name": "safe", "classes": ["wide"]},
            {"kind": "Hologram", "name": "odd", "style": {"width": "50%"}},
            {"kind": "Button", "name": "close", "text": "Close", "style": {"height": 40}}]},
        "rules": [
            {"of": "Button", "style": {"height": 30, "color": [1, 0, 0]}},
            {"of": ".wide", "style": {"height": 70, "margin": {"left": 5}}},
            {"of": "#close", "style": {"width": 90}}]})");
    document->layout = engine::Resources::Find<Layout>("Menu");
    ASSERT_TRUE(document->layout);
    RunFrames(1);
    const auto root = document->Root();
    EXPECT_EQ(root->Find<Inset>("safe")->Area(), (engine::Rect{5, 30, 995, 70}));
    EXPECT_EQ(root->Find("odd")->Area().width, 500);
    EXPECT_TRUE(engine::Journal::Has("Hologram"));
    const auto close = root->Find<Button>("close");
    EXPECT_EQ(close->text, "Close");
    EXPECT_EQ(close->Area().Size(), engine::Vector2(90, 40)) << "inline wins over the sheet";
}

TEST_F(Panel, DrawsWhereItLiesOnTheScreenAndCutsWhatIsHidden) {
    engine::Device::facts.dpi = 320;
    const auto window = Add(), picture = std::make_shared<panels::Element>();
    window->style.height = 50;
    window->style.overflow = Overflow::Hidden;
    window->style.opacity = 0.5f;
    window->Add(picture);
    picture->style.absolute = true;
    picture->style.width = picture->style.height = 80;
    picture->style.left = 10;
    picture->style.background = engine::Color::Red;
    RunFrames(1);

    const auto& entries = engine::ScreenQuads::Entries(engine::ScreenLayer::Panels);
    ASSERT_EQ(entries.size(), 1u);
    const auto& quad = std::get<engine::ScreenQuad>(entries[0]);
    EXPECT_EQ(quad.corners[1], engine::Vector2(20, 2000));
    EXPECT_EQ(quad.corners[3], engine::Vector2(180, 1840));
    EXPECT_EQ(quad.cut, (engine::Rect{0, 1900, 1000, 100}));
    EXPECT_EQ(quad.color, engine::Color::Red.WithAlpha(0.5f));
}

TEST_F(Panel, ListViewsBindOnlyWhatIsInSight) {
    const auto list = Add<ListView>();
    list->style.height = 500;
    int count = 3000;
    std::set<int> bound;
    list->SetSource([&] { return count; }, [] { return std::make_shared<Label>(); },
                    [&](panels::Element& row, int index) {
                        bound.insert(index);
                        static_cast<Label&>(row).text = std::to_string(index);
                    });
    RunFrames(1);
    EXPECT_EQ(*bound.begin(), 0);
    EXPECT_LE(bound.size(), 500 / list->Find<Label>()->Area().height + 2);

    bound.clear();
    list->ScrollTo(-1);
    RunFrames(1);
    EXPECT_TRUE(bound.contains(2999));
    EXPECT_LT(bound.size(), 50u);
    const auto rows = list->FindAll<Label>();
    const auto last = std::ranges::find(rows, "2999", [](const auto& row) { return row->text; });
    ASSERT_NE(last, rows.end());
    EXPECT_NEAR((*last)->WorldArea().y + (*last)->Area().height, 500, 0.1) << "at the lower edge";

    count = 2;
    bound.clear();
    list->Rebind();
    RunFrames(1);
    EXPECT_EQ(bound, (std::set{0, 1}));
}
