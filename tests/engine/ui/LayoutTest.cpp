/*
 * Checks when lists, size fitting and scroll views compute their layout, and the positions and
 * sizes that result. Changes to children, texts or settings take effect in the next frame or in
 * Canvas::UpdateLayouts; without a change, values written by code are left alone. Most tests build
 * on Column, alter something, run frames and compare anchor offsets, which here are measured from
 * the list's upper left corner to the child's centre.
 */
#include <gtest/gtest.h>

#include "engine/ui/FitSize.h"
#include "engine/ui/LayoutItem.h"
#include "engine/ui/ListLayout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiText.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// A column at the canvas's centre with children of 100 x 50.
struct Column {
    Screen screen;
    ListLayout* list;
    std::vector<UiRect*> items;

    // No frame runs here, so the children have no list positions until the test runs one.
    explicit Column(int count) {
        Element element("Column", screen);
        list = element.Size(300, 600).With<ListLayout>();
        list->spacing = 10;
        for (int i = 0; i < count; ++i) Add();
    }
    // Also used after construction, to let a list grow in the middle of a test.
    UiRect* Add() { return items.emplace_back(Element("Item", list->Host()).Size(100, 50)); }
};

}  // namespace

TEST(ListLayout, PositionsWrittenByCodeStayUntilAChange) {
    Column column(3);
    RunFrames(1);
    // Two children with their gaps take 2 * 60, and half of the third adds 25: 145 down. Half its
    // width gives the 50.
    EXPECT_EQ(column.items[2]->AnchorOffset(), Vector2(50, -145));

    column.items[2]->SetAnchorOffset({80, -200});
    RunFrames(3);
    EXPECT_EQ(column.items[2]->AnchorOffset(), Vector2(80, -200));

    // An inactive child gives up its place together with its gap, so the third moves up by 60.
    column.items[0]->Host()->SetActive(false);
    RunFrames(1);
    EXPECT_EQ(column.items[2]->AnchorOffset(), Vector2(50, -85));

    // Written after the last layout and before switching off, so this shows that a disabled list
    // moves nothing. Switching on again counts as a change.
    column.items[2]->SetAnchorOffset({80, -200});
    column.list->SetEnabled(false);
    RunFrames(1);
    EXPECT_EQ(column.items[2]->AnchorOffset(), Vector2(80, -200));
    column.list->SetEnabled(true);
    // Does the pending layout at once, without a frame.
    Canvas::UpdateLayouts();
    EXPECT_EQ(column.items[2]->AnchorOffset(), Vector2(50, -85));
}

TEST(ListLayout, StretchesAndAligns) {
    Column column(2);
    column.list->direction = ListDirection::Row;
    // The order is left, right, top, bottom: 300 - 20 - 30 leaves 250 across, and 600 - 5 - 15
    // leaves 580 down, whose middle is 290.
    column.list->padding = {20, 30, 5, 15};
    column.list->stretchWidth = true;
    column.list->align = Align::Center;
    // The -1 leaves the height open, so the child's own 50 counts.
    column.items[0]->Host()->Add<LayoutItem>()->preferredSize = {40, -1};
    RunFrames(1);
    // The 100 left over are shared equally: 40 + 50 and 100 + 50.
    EXPECT_EQ(column.items[0]->Size(), Vector2(90, 50));  // 240 of room, 140 wanted
    EXPECT_EQ(column.items[1]->Size(), Vector2(150, 50));
    EXPECT_EQ(column.items[0]->AnchorOffset(), Vector2(20 + 45, -5 - 290));
    EXPECT_EQ(column.items[1]->AnchorOffset(), Vector2(20 + 90 + 10 + 75, -5 - 290));

    // An ignored child takes neither width nor gap, so the other gets all 250.
    column.items[1]->Host()->Add<LayoutItem>()->ignore = true;
    RunFrames(1);
    EXPECT_EQ(column.items[0]->Size(), Vector2(250, 50));
}

TEST(ListLayout, ListsGrowWithTheirTextsAndTellTheirSize) {
    // Counts how often the list's object is told of a new size.
    struct Listener : Component {
        int told = 0;
        void OnRectChanged() override { ++told; }
    };
    Column column(0);
    column.list->stretchWidth = true;
    column.list->Host()->Add<FitSize>()->height = Fit::Preferred;
    auto* listener = column.list->Host()->Add<Listener>();
    UiText* text = Element("Text", column.list->Host()).With<UiText>();
    text->Host()->Add<FitSize>()->height = Fit::Preferred;
    text->SetText("One line");
    RunFrames(2);
    // The first fitting of a new list isn't told as a change.
    EXPECT_EQ(listener->told, 0);
    const float oneLine = text->Area()->Height();
    EXPECT_EQ(text->Area()->Width(), 300);
    EXPECT_NEAR(column.list->Host()->Get<UiRect>()->Height(), oneLine, 0.01f);

    text->SetText("One line\nand another\nand a third");
    // One frame must do for both steps, the text's new height and then the list's, with a single
    // notice at the end.
    RunFrames(1);
    EXPECT_NEAR(text->Area()->Height(), oneLine * 3, 2);
    EXPECT_EQ(column.list->Host()->Get<UiRect>()->Height(), text->Area()->Height());
    EXPECT_EQ(listener->told, 1);
}

TEST(ScrollView, AnEndOfFrameRoutineFindsTheLayoutDoneAndThePositionHeld) {
    struct Reader : Component {
        float height = 0, position = -1;
        Ref<ScrollView> view;
        Routine Read() {
            // The routine goes on after the frame's layout, so it reads the content's final
            // height.
            co_await EndOfFrame();
            height = view->content->Height();
            position = view->VerticalPosition();
        }
    };
    Column column(0);
    column.list->Host()->Add<FitSize>()->height = Fit::Preferred;
    Element window("Window", column.screen);
    auto* view = window.Size(300, 400).With<ScrollView>();
    column.list->Host()->SetParent(view->Host());
    view->content = column.list->Host()->Get<UiRect>();
    RunFrames(1);
    EXPECT_EQ(view->VerticalPosition(), 1);

    for (int i = 0; i < 20; ++i) column.Add();
    // The content hasn't grown yet at this point, so the position must be held until the layout
    // gives it its new height.
    view->SetVerticalPosition(0.25f);
    auto* reader = view->Host()->Add<Reader>();
    reader->view = view;
    reader->StartRoutine(reader->Read());
    RunFrames(1);
    // Twenty children of 50 with 19 gaps of 10 make 1190.
    EXPECT_EQ(reader->height, 20 * 60 - 10);
    EXPECT_NEAR(reader->position, 0.25f, 0.001f);

    // Not a number leads to the top, 1, and not to a broken offset; before this the position was
    // 0.25.
    view->SetVerticalPosition(NAN);
    EXPECT_NEAR(view->VerticalPosition(), 1, 0.001f);
    // Far beyond the ends, yet an offset written straight to the content isn't pulled back.
    const Vector2 written(0, 12345);
    view->content->SetAnchorOffset(written);
    RunFrames(2);
    EXPECT_EQ(view->content->AnchorOffset(), written);
}
