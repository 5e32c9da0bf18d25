/*
 * Checks the frame rate counter, from the graph's pixels to what it draws over the screen. Frame
 * times go into a buffer, the graph paints one column for each, and texts for the extremes and the
 * average are drawn next to it. A marker travels in the same buffer as a negative time, so
 * painting and averaging must both tell it from a real frame. Tests run frames of a chosen length
 * and then read the draw commands of the last one.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/panels/ScreenDraw.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/tester_menu/frame_rate/FpsCounterService.h"
#include "tests/sdk/tester_menu/ShownMenu.h"

using namespace engine;
using namespace Quorvane::TesterGUI::FpsCounter;

namespace {

struct Measured : ShownMenu {
    explicit Measured(const std::string& settings = "")
        : ShownMenu(settings), counter(*Core::GetService<FpsCounterService>()) {}

    static const std::vector<ScreenDraw::Command>& Drawn() { return ScreenDraw::Commands(); }

    FpsCounterService& counter;
};
struct FpsCounter : Measured, testing::Test {};

}  // namespace

TEST(FpsGraph, PaintsABarForEachFrame) {
    const struct {
        float time;
        // The rows a column must have in its colour. Longer frames give higher bars up to 40 rows,
        // where half a second ends. The negative time is a marker, painted in its own colour.
        int rows;
    } cases[] = {{0, 0}, {1 / 90.0f, 3}, {1 / 60.0f, 6}, {1 / 30.0f, 12}, {0.1f, 39}, {0.5f, 40}, {-1, 39}};
    const auto settings = std::make_shared<FpsGraphDisplayer::Settings>();
    // Full opacity lets the painted pixels be compared with the plain colours from the settings.
    settings->opacity = 1;
    const auto buffer = std::make_shared<FrameTimeBuffer>(settings->sampleCount);
    for (const auto& one : cases) buffer->Add(one.time);
    FpsGraphDisplayer graph(settings, buffer);
    RunFrames(10);
    graph.RedrawTexture();

    const auto& pixels = graph.Texture()->Pixels();
    int column = 0;
    for (const auto& one : cases) {
        const Color32 color = one.time < 0 ? settings->markerColor : settings->plotColor;
        int rows = 0;
        // Pixels lie row after row, each as wide as the sample count, so one column is read by
        // stepping a whole row at a time.
        for (int row = 0; row < settings->textureHeight; ++row)
            if (pixels[size_t(row * settings->sampleCount + column)] == color) ++rows;
        EXPECT_EQ(rows, one.rows) << one.time;
        ++column;
    }
}

TEST(FpsGraph, KeepsASizeThatCanBeRead) {
    const Measured tiny(R"("fpsCounterSettings": {"sampleCount": 0, "textureHeight": 0})");
    // Sizes of 0 are raised to the smallest allowed, 16 by 4.
    EXPECT_EQ(tiny.counter.displayer->Texture()->Width(), 16);
    EXPECT_EQ(tiny.counter.displayer->Texture()->Height(), 4);
}

TEST_F(FpsCounter, ShowsWhatItHasMeasured) {
    menu->ShowFPSCounter();
    // The place is given in shares of the screen: 0.1 of a width of 1000 is x = 100, and 0.3 of a
    // height of 2000 is 600.
    menu->SetFPSPosition({0.1f, 0.2f, 0.5f, 0.3f});
    RunFrames(300, 1 / 60.0);
    menu->PlaceFPSMarker("here");
    // One slow frame of 50 ms sets the low at 20 FPS. The 30 quick frames after it keep it out of
    // the average of the last ten.
    RunFrames(1, 0.05);
    RunFrames(30, 1 / 60.0);
    menu->Hide();
    RunFrames(1, 1 / 60.0);

    // One command for the graph and two for the texts.
    ASSERT_EQ(Drawn().size(), 3u) << "also without the menu";
    EXPECT_TRUE(Drawn()[0].texture == counter.displayer->Texture());
    EXPECT_NEAR(Drawn()[0].area.x, 100, 0.01);
    EXPECT_NEAR(Drawn()[0].area.height, 600, 0.01);
    EXPECT_EQ(Drawn()[1].text, "Low: 50ms/20 FPS High: 17ms/60 FPS");
    EXPECT_THAT(Drawn()[2].text, testing::EndsWith(" FPS last time 17ms "));
    EXPECT_FLOAT_EQ(counter.GetAverageOfLastFrameTimes(10), 1 / 60.0f);

    Device::facts.screenSize = {500, 2000};  // the window was made narrower
    RunFrames(1);
    // The shares are applied to the new width at once: 0.1 of 500 is 50.
    EXPECT_NEAR(Drawn()[0].area.x, 50, 0.01);

    menu->HideFPSCounter();
    RunFrames(1);
    EXPECT_TRUE(Drawn().empty());
}

TEST_F(FpsCounter, TakesNoMarkerForAFrame) {
    RunFrames(10, 1 / 60.0);
    menu->PlaceFPSMarker("shown from here on");
    menu->ShowFPSCounter();
    RunFrames(1, 1 / 60.0);
    ASSERT_EQ(Drawn().size(), 3u);
    // The marker's negative time must not enter the average, so there is no number until real
    // frames follow.
    EXPECT_EQ(Drawn()[2].text, "Current average  NaN last time NaN ");
    RunFrames(10, 1 / 60.0);
    EXPECT_EQ(Drawn()[2].text, "Current average  60 FPS last time 17ms ");
}

TEST_F(FpsCounter, PanelMovesTheGraphAndRemembersItsPlace) {
    Open("FPS Counter");
    Press("Show Fps Counter");
    Press("Position on Bottom");
    EXPECT_NEAR(counter.displayer->CurrentRect().y, 0.86f * 2000, 0.1f);
    EXPECT_EQ(SettingsStore::GetText("TesterGuiPrefs_fpsYEnd"), "0.95");
    Find<panels::Slider>("Y Start")->SetValue(1);
    // The start of 1 now lies past the end of 0.95. The smaller of the two becomes the top edge,
    // 0.95 * 2000 = 1900.
    EXPECT_NEAR(counter.displayer->CurrentRect().y, 0.95f * 2000, 0.1f) << "the ends may change places";

    Find<panels::Slider>("Target Frame Rate")->SetValue(30.8f);
    // The slider's fraction is cut off, not rounded: 30.8 sets 30.
    EXPECT_EQ(Clock::FrameRate(), 30);
    EXPECT_EQ(Status(), "Set target frame rate = 30 ");
}

TEST(FpsCounterOnDemand, MeasuresFromTheFirstShowingOn) {
    const Measured shown(R"("fpsCounterSettings": {"captureInTheBackground": false})");
    EXPECT_FLOAT_EQ(shown.counter.GetAverageOfLastFrameTimes(1), 0.02f);
    // Five kept frames of 0.02 seconds would average 0.02, so a lower value tells that not all
    // five were measured.
    EXPECT_LT(shown.counter.GetAverageOfLastFrameTimes(5), 0.019f) << "five frames have run";
}
