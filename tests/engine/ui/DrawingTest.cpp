/*
 * Renders canvases and inspects the list of quads and glyphs queued for the screen instead of real
 * pixels. Each test builds elements, runs a frame and compares corners, colours and the order of
 * the entries. Corner 0 is the lower left and corner 2 the one opposite, in screen pixels with y
 * growing upwards.
 */
#include <gtest/gtest.h>

#include "engine/render/ScreenQuads.h"
#include "engine/ui/Button.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiGroup.h"
#include "engine/ui/UiOutline.h"
#include "engine/ui/UiText.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

/// The areas and colours that the last frame drew, from back to front.
std::vector<ScreenQuad> Drawn() {
    // Entries of other kinds, such as glyphs, are left out, so an index counts quads only.
    std::vector<ScreenQuad> quads;
    for (const ScreenQuads::Entry& entry : ScreenQuads::Entries(ScreenLayer::Canvases))
        if (const auto* quad = std::get_if<ScreenQuad>(&entry)) quads.push_back(*quad);
    return quads;
}

}  // namespace

TEST(CanvasDrawing, OrderGroupsAndTints) {
    // The screen is half the canvas's 1080 x 1920, so 200 x 100 units become 100 x 50 pixels
    // around (270, 480).
    Screen screen({540, 960});
    Element back("Back", screen);
    auto* low = back.Size(200, 100).With<UiImage>();
    low->color = {2, 0.5f, 0, 0.5f};
    back.With<UiGroup>()->alpha = 0.5f;
    back.With<Button>()->interactable = false;
    Element raised("Raised", back);
    raised.With<Canvas>()->sortingOrder = 5;
    Element("Front", screen).With<UiImage>()->color = Color::Green;
    RunFrames(1);

    const std::vector<ScreenQuad> drawn = Drawn();
    ASSERT_EQ(drawn.size(), 3u);
    EXPECT_EQ(drawn[0].corners[0], Vector2(220, 455));
    EXPECT_EQ(drawn[0].corners[2], Vector2(320, 505));
    // Red is capped at 1 before the tint of the switched-off button: 1 * 0.78 and 0.5 * 0.78.
    // Alpha is 0.5 of the image, 0.5 of the group and 0.5 of the tint.
    EXPECT_EQ(drawn[0].color, Color(0.78f, 0.39f, 0, 0.125f));
    EXPECT_EQ(drawn[1].color, Color::Green);
    // The group's alpha reaches through the nested canvas, but the button's tint doesn't.
    EXPECT_EQ(drawn[2].color, Color(1, 1, 1, 0.5f)) << "a canvas with an order of its own lies in front";
}

TEST(CanvasDrawing, ATextLiesOnItsOutline) {
    Screen screen;
    Element element("Word", screen);
    auto* text = element.Size(200, 100).With<UiText>();
    text->SetText("A");
    text->color = Color::Green;
    auto* outline = element.With<UiOutline>();
    outline->color = {1, 0, 0, 1};
    outline->distance = {3, 3};
    RunFrames(1);
    std::vector<Color> colors;
    for (const ScreenQuads::Entry& entry : ScreenQuads::Entries(ScreenLayer::Canvases))
        if (const auto* glyph = std::get_if<ScreenGlyph>(&entry)) colors.push_back(glyph->color);
    ASSERT_GT(colors.size(), 4u);
    // The letter itself comes last and so covers its outline; all entries before it have the
    // outline's colour.
    EXPECT_EQ(colors.back(), Color::Green);
    EXPECT_EQ(std::ranges::count(colors, outline->color), std::ptrdiff_t(colors.size()) - 1);
}

TEST(CanvasDrawing, WhatLiesOnAButtonSinksWithTheFinger) {
    Screen screen;
    Element element("Play", screen);
    const auto* button = element.Size(200, 100).With<Button>();
    Element("Face", element).With<UiImage>();
    RunFrames(1);
    const std::vector<ScreenQuad> before = Drawn();
    Finger().On(button).Down();
    const std::vector<ScreenQuad> pressed = Drawn();
    ASSERT_EQ(pressed.size(), 2u);
    // The button's own picture stays in place; only its child moves down.
    EXPECT_EQ(pressed[0].corners[0], before[0].corners[0]);
    EXPECT_LT(pressed[1].corners[0].y, before[1].corners[0].y);
}

TEST(CanvasDrawing, FillsKeepTheirValueAndCutTheirPicture) {
    Screen screen;
    Element element("Bar", screen);
    auto* bar = element.Size(200, 100).With<UiImage>();
    bar->fillKind = FillKind::Row;
    bar->fillFromEnd = true;
    bar->fill = 0.25f;
    RunFrames(1);
    // The image spans x from 440 to 640. A quarter from the end is 50 wide and begins at 590.
    EXPECT_EQ(Drawn().at(0).corners[0], Vector2(590, 910));

    bar->fill = 1.25f;
    RunFrames(1);
    // The value is kept as written, and only the drawing is limited to the full width.
    EXPECT_EQ(bar->fill, 1.25f);
    EXPECT_EQ(Drawn().at(0).corners[0], Vector2(440, 910));

    bar->fillKind = FillKind::Radial;
    bar->fillFromEnd = false;
    // Three eighths of a turn end on the line to a corner, so the area has the same share: 7500 of
    // 20000. The pieces are measured as upright rectangles by two opposite corners.
    bar->fill = 0.375f;
    RunFrames(1);
    float area = 0;
    for (const ScreenQuad& quad : Drawn()) {
        EXPECT_GE(quad.corners[0].x, 540) << "the first three eighths lie on the right";
        area += (quad.corners[2].x - quad.corners[0].x) * (quad.corners[2].y - quad.corners[0].y);
    }
    EXPECT_NEAR(area, 200 * 100 * 0.375f, 10);
}
