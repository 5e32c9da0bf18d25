/*
 * Checks the square video ad that plays inside the game: moving from one promoted app to the next,
 * looping, taps, hiding and refused arguments. The fixture offers three apps with one video each,
 * and Show starts the ad on a texture and a host object. Tests then advance the clock past the end
 * of a clip and compare the app on display, the recorded events and the reports that the targets
 * heard.
 */
#include "sdk/crosspromo/views/EmbeddedSquare.h"

#include "Promotions.h"
#include "engine/scene/Scenes.h"
#include "sdk/crosspromo/views/NativeAdVideoPlayer.h"

using namespace Scripted;
using engine::Journal;
using engine::RenderTexture;
using engine::SceneObject;
using engine::VideoPlayer;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Squares : public Promotions {
protected:
    explicit Squares(const std::string& settings = R"("prepareQueuesOnInit": false)") : Promotions(settings) {
        std::vector<WaterfallEntry> apps;
        for (const std::string name : {"a", "b", "c"}) {
            // The text beside each video gives the clip a length of 3, so RunFor(3.1) passes
            // exactly one end and RunFor(7) passes two.
            Saved(name + ".json", R"({"asset": "VideoClip", "length": 3})");
            apps.push_back(App(name, {Content(nullptr, Saved(name + ".mp4"))}));
        }
        Offer(AdUnit::EmbeddedSquare, apps);
        ad = service.GetAd<EmbeddedSquare>();
        events = Listen(*ad);
    }
    void Show() {
        // The handler reaches the list through this, so "gone" lands in the current list even
        // after a test has replaced ad and events.
        ad->Show(texture, host, [this](EmbeddedSquare&) { events->push_back("gone"); });
        // Drops the impression of the first video, so tests hear just what follows it.
        TakeHeard();
    }
    // This overload would hide the builder of the same name in Promotions, which the constructor
    // needs; the using line keeps both visible.
    std::string App() const { return ad->DisplayedAdInfo()->PromotedAppId(); }
    using Promotions::App;
    std::vector<std::string> TakeEvents() { return std::exchange(*events, {}); }

    std::shared_ptr<EmbeddedSquare> ad;
    std::shared_ptr<std::vector<std::string>> events;
    SceneObject* host = SceneObject::Create("Frame");
    RenderTexture* texture = RenderTexture::Temporary(16, 16);
};

struct SquaresThatHide : Squares {
    SquaresThatHide()
        : Squares(R"("prepareQueuesOnInit": false, "embeddedSquareConfiguration": {"behaviourOnClick": 2})") {}
};

}  // namespace

TEST_F(Squares, PlayOneVideoAfterTheOtherUntilNoneIsLeft) {
    Show();
    EXPECT_EQ(App(), "a");
    RunFor(3.1);
    EXPECT_EQ(App(), "b");
    EXPECT_THAT(TakeHeard(), ElementsAre("seen to 2"));
    EXPECT_EQ(host->GetAll<VideoPlayer>().size(), 1u);
    EXPECT_THAT(TakeEvents(), ElementsAre("shown", "shown"));
    // With each app installed there is no next video, so the end of "b" closes the ad.
    Filter::installed = {"a", "b", "c"};
    RunFor(3.1);
    EXPECT_THAT(TakeEvents(), ElementsAre("gone", "hidden"));
    EXPECT_FALSE(host->Get<VideoPlayer>());
    EXPECT_THROW(ad->Hide(), std::logic_error);
}

TEST_F(Squares, RepeatOrEndTheirVideoWhenToldSo) {
    ad->AutoDisplayNextCreation = false;
    Show();
    // The clip ends at 3 and at 6, and the ad repeats it without raising a second "shown".
    RunFor(7);
    EXPECT_EQ(App(), "a");
    EXPECT_TRUE(host->Get<VideoPlayer>()->IsPlaying());
    EXPECT_THAT(TakeEvents(), ElementsAre("shown"));

    ad = service.GetAd<EmbeddedSquare>();
    events = Listen(*ad);
    // With both flags off, neither a next video nor a repeat follows, so the first end closes the
    // ad.
    ad->AutoDisplayNextCreation = ad->LoopCreationInManualMode = false;
    Show();
    RunFor(3.1);
    EXPECT_THAT(TakeEvents(), ElementsAre("shown", "gone", "hidden"));
}

TEST_F(Squares, MoveOnAfterTheSecondTap) {
    Show();
    ad->Click();
    ad->Click();
    EXPECT_THAT(TakeHeard(), ElementsAre("click to 3")) << "one at a time";
    // The second tap came while the first was still being handled and didn't count; otherwise "b"
    // would be on by now.
    RunFor(0.6);
    EXPECT_EQ(App(), "a");
    EXPECT_TRUE(ad->DisplayedAdInfo()->AlreadyClicked());
    // This is the second tap that counts. The change follows with a delay: "a" is still there
    // after 0.4 and "b" has come by 0.6.
    ad->Click();
    RunFor(0.4);
    EXPECT_EQ(App(), "a");
    RunFor(0.2);
    EXPECT_EQ(App(), "b");
}

TEST_F(SquaresThatHide, GoWithTheFirstTap) {
    Show();
    ad->Click();
    EXPECT_THAT(TakeEvents(), ElementsAre("shown", "clicked", "gone", "hidden"));
}

TEST_F(Squares, NameWhatIsMissing) {
    const auto missing = [&](RenderTexture* target, SceneObject* object, EmbeddedSquare::HideHandler handler) {
        try {
            ad->Show(target, object, handler);
        } catch (const std::invalid_argument& error) {
            return std::string(error.what());
        }
        return std::string();
    };
    const auto handler = [](EmbeddedSquare&) {};
    // The checks run in the order handler, host, texture, so the first missing argument is the one
    // named.
    EXPECT_EQ(missing(nullptr, nullptr, {}), "hideElementDisplayingAdHandler");
    EXPECT_EQ(missing(nullptr, nullptr, handler), "host");
    EXPECT_EQ(missing(nullptr, host, handler), "targetTexture");
    EXPECT_THAT(TakeEvents(), IsEmpty());
    // The refused calls raised no event and left the ad usable, so the same ad can now be shown.
    EXPECT_EQ(missing(texture, host, handler), "");
    EXPECT_THAT(TakeEvents(), ElementsAre("shown"));
}

TEST_F(Squares, FindAFrameInTheSample) {
    auto* image = SceneObject::Create("Image")->Add<engine::UiTexture>();
    image->SetEnabled(false);
    // The host stays inactive while the sample is added, so that image is set before the sample
    // starts to work.
    host->SetActive(false);
    auto* sample = host->Add<Samples::NativeAdVideoPlayer>();
    sample->image = image;
    host->SetActive(true);
    RunFrames(2);
    EXPECT_TRUE(image->IsEnabled());
    EXPECT_EQ(host->Get<VideoPlayer>()->target, image->texture);
    Filter::installed = {"a", "b", "c"};
    RunFor(3.1);
    EXPECT_FALSE(image->IsEnabled()) << "there is no further video";
    // The sample keeps looking for an ad: once an app can be offered again, the image returns
    // within two frames.
    Filter::installed.clear();
    RunFrames(2);
    EXPECT_TRUE(image->IsEnabled());
    Destroy(host);
    RunFrames(1);
    EXPECT_FALSE(image->texture);
}
