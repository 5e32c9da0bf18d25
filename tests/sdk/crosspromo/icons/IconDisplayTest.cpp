/*
 * Plays tiny generated GIFs through an IconDisplay and checks which colour its texture has after
 * each frame. Colors builds the file, Play writes and loads it, and Watch steps the clock and
 * notes what is seen. The display stays in the fixture, so a test can go on watching it or dispose
 * of it after Play.
 */
#include "sdk/crosspromo/icons/IconDisplay.h"

#include <gtest/gtest.h>

#include <set>

#include "Gif.h"
#include "OfferedIcons.h"
#include "engine/core/Clock.h"

using namespace Scripted;
using InteractiveIconsUI::IconDisplay;

namespace {

class Animation : public testing::Test {
protected:
    Animation() { StartCrossPromo(); }

    /// Loads a file and gives the colours seen in the next frames, one letter for each.
    std::string Play(const std::string& gif, int frames) {
        const std::string path = engine::Paths::Cache() + "/icon.gif";
        engine::Files::Write(path, gif);
        display.emplace(*Core::GetService<Engine::IHostComponentService>(), path, [](bool) {});
        // Frames and worker jobs take turns until loading has settled. These frames last 0
        // seconds, so no playing time has passed when Watch begins.
        for (int i = 0; i < 6; ++i) {
            RunFrames(1, 0);
            engine::Workers::WaitIdle();
        }
        return Watch(frames);
    }
    std::string Watch(int frames) {
        std::string seen;
        for (int i = 0; i < frames; ++i) {
            RunFrames(1, 0.04);
            const engine::Color32 color = display->Tex->Pixels().front();
            seen += color.r ? 'r' : color.g ? 'g' : 'b';
        }
        return seen;
    }
    static Gif Colors(const std::string& colors) {
        Gif gif(1, 1);
        for (const char color : colors)
            gif.Control(0, color == 'r' ? 10 : 50)
                .Image(0, 0, 1, 1,
                       std::string(1, color == 'r'   ? 1
                                      : color == 'g' ? 2
                                                     : 3));
        return gif;
    }

    std::optional<IconDisplay> display;
};

}  // namespace

TEST_F(Animation, ShowsEachPictureAsLongAsTheFirstOne) {
    // Red has a delay of 10 hundredths of a second and the others 50, but red's counts for all. In
    // steps of 0.04 s, 0.1 s is passed on the third step and the count starts anew there: two r,
    // then three of each.
    EXPECT_EQ(Play(Colors("rgb").End(), 12), "rrgggbbbrrrg");
    engine::Clock::SetTimeScale(0);
    RunFrames(1);
    const std::string still = Watch(10);
    EXPECT_EQ(still, std::string(10, still[0]));
}

TEST_F(Animation, PlaysWhatCouldBeReadOfADamagedFile) {
    std::string gif = Colors("rgb").End();
    // The cut reaches into the last picture, so blue is lost and red and green go round alone.
    gif.resize(gif.size() - 4);
    EXPECT_EQ(Play(gif, 9), "rrgggrrrg");
}

TEST_F(Animation, GivesAllItsPicturesBack) {
    Play(Colors("rgb").End(), 0);
    std::set<engine::Texture*> seen;
    // These references turn false once their textures are destroyed, which is how the last line
    // sees that none is left.
    std::vector<engine::Ref<engine::Texture>> pictures;
    for (int i = 0; i < 12; ++i) {
        if (seen.insert(display->Tex).second) pictures.push_back(display->Tex);
        RunFrames(1, 0.04);
    }
    EXPECT_EQ(pictures.size(), 4u) << "the still one, too";
    display->Dispose();
    EXPECT_FALSE(display->IsReady());
    RunFrames(5, 0.2);
    EXPECT_FALSE(display->Tex) << "nothing moves any more";
    for (const auto& picture : pictures) EXPECT_FALSE(picture);
}
