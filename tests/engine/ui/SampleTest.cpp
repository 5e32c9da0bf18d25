/*
 * Runs two samples on the UI. The first times reading positions, reading them after a write and
 * writing them one by one, then a frame and a press, and prints the times without an expectation
 * on them. The second loads a menu from JSON text, adds rows to its scroll list by code and saves
 * a picture before and after a press on a button. Both run two frames between building the
 * elements and using them, so that measuring and drawing do not start on objects that have yet to
 * see a frame.
 */
#include <gtest/gtest.h>
#include "engine/render/Render.h"
#include "engine/storage/Resources.h"
#include "engine/ui/Slider.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiText.h"
#include "tests/support/OffscreenDevice.h"
#include "tests/support/Screen.h"
using namespace engine;
#include <chrono>
TEST(Sample, Speed) {
    Screen screen;
    std::vector<UiRect*> all;
    SceneObject* parents[6]; parents[0] = screen;
    // Element i hangs under parents[i % 5] and becomes the parent for the next depth. Elements 0
    // to 4 nest in one another and element 5 starts again under the screen, so 500 elements make
    // 100 chains of five. Depth 4 still writes parents[5], which is why the array has six places.
    for (int i = 0; i < 500; ++i) { int d = i % 5; Element e("E", parents[d]); e.Full(); e.With<UiImage>(); all.push_back(e); parents[d + 1] = e; }
    RunFrames(2);
    auto now = [] { return std::chrono::duration<double, std::micro>(std::chrono::steady_clock::now().time_since_epoch()).count(); };
    // The positions go into a sum that is printed at the end, so that the reads have a visible
    // result and cannot be optimised away.
    float sum = 0;
    double a = now();
    for (UiRect* r : all) sum += r->Position().x;
    double b = now();
    // One write near the root comes before 500 reads here, whereas the loop after it writes before
    // each read. Comparing the two times shows what a read costs when something has just moved.
    screen.canvas->Host()->Child(0)->SetLocalPosition({1, 2, 3});
    for (UiRect* r : all) sum += r->Position().x;
    double c = now();
    for (UiRect* r : all) { r->SetAnchorOffset({1, 1}); sum += r->Position().x; }
    double d = now();
    RunFrames(1);
    double e = now();
    Finger().At(5, 5).Down();
    double f = now();
    printf("read %.0f after-write %.0f write+read each %.0f frame %.0f press frame %.0f us (%f)\n", b - a, c - b, d - c, e - d, f - e, sum);
}
TEST(Sample, Picture) {
    OffscreenDevice device;
    // References in the text go by id and child path: "#list/Content" is the child Content of the
    // object whose id is "list", and "#slider/Bar" works alike. Renaming an id or such a child
    // needs the same change in the component that points to it. List begins with an empty Content,
    // which is filled by code below.
    Resources::Provide("Scenes/Menu.json", R"({"scene": "Menu", "objects": [
  {"name": "Input", "components": [{"type": "UiInput"}]},
  {"name": "Canvas", "components": [{"type": "Canvas"}], "children": [
    {"name": "Back", "rect": {"min": [0, 0], "max": [1, 1], "size": [0, 0]}, "components": [{"type": "UiImage", "color": [0.1, 0.2, 0.35]}]},
    {"name": "Title", "rect": {"min": [0, 1], "max": [1, 1], "pivot": [0.5, 1], "at": [0, -60], "size": [-80, 160]}, "components": [
      {"type": "UiText", "text": "Level <color=#FFCC00>07</color>: <b>Ramps</b> & <i>stunts</i>", "fontSize": 80, "align": "Center"}]},
    {"name": "Play", "rect": {"at": [0, 400], "size": [420, 140]}, "components": [{"type": "UiImage", "color": [0.2, 0.7, 0.3]}, {"type": "Button"}],
     "children": [{"name": "Text", "rect": {"min": [0, 0], "max": [1, 1], "size": [0, 0]}, "components": [{"type": "UiText", "text": "PLAY", "fontSize": 64, "align": "Center", "takesPointer": false}]}]},
    {"name": "Off", "rect": {"at": [0, 230], "size": [420, 140]}, "components": [{"type": "UiImage", "color": [0.2, 0.7, 0.3]}, {"type": "Button", "interactable": false}],
     "children": [{"name": "Text", "rect": {"min": [0, 0], "max": [1, 1], "size": [0, 0]}, "components": [{"type": "UiText", "text": "LOCKED", "fontSize": 64, "align": "Center"}]}]},
    {"name": "Row", "rect": {"at": [0, 60], "size": [900, 120]}, "components": [{"type": "UiImage", "color": [1, 1, 1, 0.1]}, {"type": "ListLayout", "direction": "Row", "spacing": 20, "padding": {"left": 10, "right": 10, "top": 10, "bottom": 10}, "stretchWidth": true, "stretchHeight": true}],
     "children": [
      {"name": "A", "rect": {}, "components": [{"type": "UiImage", "color": [1, 0.4, 0.2], "fillKind": "Radial", "fill": 0.8}]},
      {"name": "B", "rect": {}, "components": [{"type": "UiImage", "color": [1, 0.8, 0.2], "fillKind": "Row", "fill": 0.6}]},
      {"name": "C", "rect": {}, "components": [{"type": "UiImage", "color": [0.4, 0.8, 1], "fillKind": "Column", "fill": 0.5}]},
      {"name": "D", "rect": {}, "components": [{"type": "LayoutItem", "preferredSize": [300, -1]}, {"type": "UiText", "text": "wraps over some lines of text", "fontSize": 34, "align": "Center"}]}]},
    {"name": "List", "id": "list", "rect": {"at": [0, -350], "size": [900, 500]}, "components": [{"type": "UiImage", "color": [0, 0, 0, 0.4]}, {"type": "ScrollView", "content": "#list/Content"}],
     "children": [{"name": "Content", "rect": {"min": [0, 1], "max": [1, 1], "pivot": [0.5, 1], "size": [0, 100]}, "components": [
        {"type": "ListLayout", "spacing": 12, "padding": {"left": 20, "right": 20, "top": 20, "bottom": 20}, "stretchWidth": true}, {"type": "FitSize", "height": "Preferred"}]}]},
    {"name": "Slider", "id": "slider", "rect": {"at": [0, -720], "size": [700, 30]}, "components": [{"type": "UiImage", "color": [1, 1, 1, 0.3]}, {"type": "Slider", "value": 0.3, "handle": "#slider/Handle", "bar": "#slider/Bar"}],
     "children": [{"name": "Bar", "rect": {"min": [0, 0], "max": [0, 1], "size": [0, 0]}, "components": [{"type": "UiImage", "color": [1, 0.5, 0]}]},
                  {"name": "Handle", "rect": {"size": [60, 60]}, "components": [{"type": "UiImage"}]}]},
    {"name": "Badge", "turn": [0, 0, 20], "rect": {"min": [1, 1], "max": [1, 1], "at": [-150, -420], "size": [220, 90]}, "components": [{"type": "UiImage", "color": [0.9, 0.1, 0.2]}],
     "children": [{"name": "Text", "rect": {"min": [0, 0], "max": [1, 1], "size": [0, 0]}, "components": [{"type": "UiText", "text": "NEW!", "fontSize": 60, "fontStyle": "Bold", "align": "Center"}]}]}
  ]}]})");
    // The screen size is set before the scene is loaded, so that the canvas never sees another
    // one.
    Device::facts.screenSize = {540, 960};
    Scenes::Load("Menu");
    RunFrames(2);
    auto* view = FindFirst<ScrollView>();
    // The loop below goes through view->content, so the test has to stop here if the scene gave no
    // view or its reference was not resolved.
    ASSERT_TRUE(view && view->content);
    // Twelve rows of 90 with eleven gaps of 12 and a padding of 20 at both ends come to 1080 + 132
    // + 40 = 1252, well over the 500 of the list, so there is something to scroll and to cut off.
    // Green rises from 0.3 to 0.85 to tell the rows apart.
    for (int i = 0; i < 12; ++i) {
        Element item("Item", view->content->Host());
        item.Size(100, 90).With<UiImage>()->color = {0.3f, 0.3f + float(i) * 0.05f, 0.6f};
        auto* text = Element("Text", item).Full().With<UiText>();
        text->SetText("Item " + std::to_string(i));
        text->fontSize = 50;
        text->align = Align::Left;
    }
    view->SetVerticalPosition(0.7f);
    RunFrames(2);
    EXPECT_TRUE(Render::SavePicture("/tmp/look/menu.png"));
    // The press comes after the first picture, and no Up is sent before the second, which is meant
    // to catch the button while it is held.
    Finger().On(FindObject("Play")->Get<UiRect>()).Down();
    Render::SavePicture("/tmp/look/pressed.png");
}
