/*
 * Checks drawing by direct calls, where a component draws its text and buttons anew in
 * OnDrawScreen and a button call itself returns whether it was clicked. A canvas button behind
 * shows which presses get through, and the command list shows what a pass has drawn.
 */
#include "engine/panels/ScreenDraw.h"

#include <gtest/gtest.h>

#include "engine/ui/Button.h"
#include "tests/support/Screen.h"

using namespace engine;

namespace {

struct Overlay : Component {
    void OnDrawScreen() override {
        ScreenDraw::Text({10, 10, 200, 20}, "fps");
        if (ScreenDraw::Button({100, 100, 200, 50}, "Skip")) ++skips;
    }
    int skips = 0;
};

}  // namespace

TEST(ScreenDraw, AButtonAnswersOnceAndKeepsThePressFromTheCanvas) {
    const Screen screen({1000, 2000});
    auto* play = Element("Play", screen).Full().With<Button>();
    int plays = 0;
    play->clicked.Subscribe([&] { ++plays; });
    auto* overlay = SceneObject::Create("Overlay")->Add<Overlay>();
    RunFrames(1);

    // Height 1875 from the bottom is 125 from the top, inside the button's 100 to 150.
    Finger finger = Finger().At(200, 1875);
    finger.Down();
    EXPECT_EQ(overlay->skips, 0);
    finger.Up();
    RunFrames(3);
    EXPECT_EQ(overlay->skips, 1);
    finger.Down().MoveTo(200, 500).Up();
    EXPECT_EQ(overlay->skips, 1) << "released elsewhere";
    EXPECT_EQ(plays, 0);
}

TEST(ScreenDraw, OnlyWorksWithinItsPassAndWhileAllowed) {
    auto* overlay = SceneObject::Create("Overlay")->Add<Overlay>();
    // Outside a drawing pass the call leaves no command.
    ScreenDraw::Text({}, "too early");
    EXPECT_TRUE(ScreenDraw::Commands().empty());
    RunFrames(1);
    ASSERT_EQ(ScreenDraw::Commands().size(), 2u);
    EXPECT_EQ(ScreenDraw::Commands()[0].text, "fps");
    ScreenDraw::Allow(overlay, false);
    RunFrames(1);
    EXPECT_TRUE(ScreenDraw::Commands().empty());
    ScreenDraw::Allow(overlay, true);
    // Drawing is allowed again here, so the empty list comes from the disabled component alone.
    overlay->SetEnabled(false);
    RunFrames(1);
    EXPECT_TRUE(ScreenDraw::Commands().empty());
}
