#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/core/Threads.h"
#include "engine/device/OnDisplay.h"
#include "engine/outside/AdMediation.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// An ad with a list of what it reported.
struct Watched {
    std::vector<std::string> story;
    std::unique_ptr<MediatedAd> ad;

    explicit Watched(AdFormat format, const std::string& id = "ad", MediatedAdOptions options = {})
        : ad(new MediatedAd(format, id, options)) {
        const auto note = [this](const char* name) {
            return [this, name](const MediatedAdInfo&) { story.push_back(name); };
        };
        ad->Loaded.Subscribe(note("Loaded"));
        ad->Displayed.Subscribe(note("Displayed"));
        ad->Clicked.Subscribe(note("Clicked"));
        ad->Closed.Subscribe(note("Closed"));
        ad->LoadFailed.Subscribe(
            [this](const MediatedAdError& error) { story.push_back("LoadFailed " + error.message); });
        ad->DisplayFailed.Subscribe(
            [this](const MediatedAdInfo&, const MediatedAdError&) { story.push_back("DisplayFailed"); });
        ad->Rewarded.Subscribe([this](const MediatedAdInfo&, const std::string& name, int amount) {
            story.push_back("Rewarded " + std::to_string(amount) + " " + name);
        });
    }
    Watched& Load() {
        ad->Load();
        RunFor(0.4);
        story.clear();
        return *this;
    }
};

}  // namespace

TEST(AdMediation, StartsWithAnyKeyUnlessAskedToFail) {
    std::vector<std::string> story;
    AdMediation::Started.Subscribe([&](bool adQuality) { story.push_back(adQuality ? "started" : "without quality"); });
    AdMediation::StartFailed.Subscribe([&](const std::string& error) { story.push_back(error); });
    AdMediation::Start("any", std::nullopt);
    EXPECT_THAT(story, IsEmpty());
    RunFor(0.1);
    AdMediation::answers.startError = "no key";
    AdMediation::Start("any", "user");
    RunFor(0.1);
    EXPECT_THAT(story, ElementsAre("started", "no key"));
}

TEST(AdMediation, ARewardedVideoPaysBeforeItCloses) {
    std::vector<std::string> impressions;
    AdMediation::SetSegment("payers");
    AdMediation::Impression.Subscribe([&](const MediatedImpression& seen) {
        impressions.push_back(seen.format + " " + seen.segment + " " + seen.placement +
                              (IsMainThread() ? " main" : ""));
    });
    Watched video(AdFormat::Rewarded);
    video.Load();
    EXPECT_TRUE(video.ad->IsReady());
    video.ad->Show("revive");
    EXPECT_FALSE(video.ad->IsReady());
    EXPECT_THAT(video.story, IsEmpty());
    RunFor(0.1);
    EXPECT_THAT(impressions, ElementsAre("Rewarded payers revive"));
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    RunFor(3);
    EXPECT_THAT(video.story, ElementsAre("Displayed", "Rewarded 1 coins", "Closed"));
    EXPECT_TRUE(OnDisplay::Items().empty());
}

TEST(AdMediation, AVideoClosedByHandPaysNothing) {
    Watched video(AdFormat::Rewarded);
    video.Load().ad->Show();
    RunFor(1);
    const auto items = OnDisplay::Items();
    ASSERT_EQ(items.size(), 1u);
    OnDisplay::isDrawn = true;
    EXPECT_TRUE(OnDisplay::Press(true)) << "the back key must not reach the game behind it";
    OnDisplay::isDrawn = false;
    EXPECT_EQ(OnDisplay::Items().size(), 1u);
    items[0].click();
    items[0].close();
    RunFor(5);
    EXPECT_THAT(video.story, ElementsAre("Displayed", "Clicked", "Closed"));
}

TEST(AdMediation, ALoadThatRunsGoesOnWhenAskedAgain) {
    Watched ad(AdFormat::Interstitial);
    ad.ad->Load();
    ad.ad->Load();
    EXPECT_THAT(ad.story, IsEmpty());
    RunFor(0.4);
    EXPECT_THAT(ad.story, ElementsAre("LoadFailed Load was already called", "Loaded"));
}

TEST(AdMediation, AFloorAboveThePriceFindsNoAd) {
    Watched cheap(AdFormat::Rewarded, "first"), dear(AdFormat::Rewarded, "second");
    struct Case {
        const char* id;
        double floor;
        const char* outcome;
    };
    for (const Case& one : {Case{"first", 20, "Loaded"},
                            {"first", 21, "LoadFailed no fill"},
                            {"second", 50, "Loaded"},
                            {"second", 60, "LoadFailed no fill"}}) {
        Watched ad(AdFormat::Rewarded, one.id, {.bidFloor = one.floor});
        ad.ad->Load();
        EXPECT_THAT(ad.story, IsEmpty());
        RunFor(0.4);
        EXPECT_THAT(ad.story, ElementsAre(one.outcome)) << one.id << " " << one.floor;
    }
}

TEST(AdMediation, ShowingWhatIsNotReadyFailsLater) {
    Watched ad(AdFormat::Interstitial);
    ad.ad->Show();
    EXPECT_THAT(ad.story, IsEmpty());
    RunFor(0.1);
    EXPECT_THAT(ad.story, ElementsAre("DisplayFailed"));
}

TEST(AdMediation, ABannerStaysReadyAndGoesWhenHidden) {
    Watched banner(AdFormat::Banner);
    banner.Load().ad->Show();
    RunFor(5);
    EXPECT_TRUE(banner.ad->IsReady());
    EXPECT_EQ(OnDisplay::Items().size(), 1u);
    banner.ad->Hide();
    EXPECT_TRUE(OnDisplay::Items().empty());
    banner.ad->Show();
    banner.ad->Hide();
    RunFor(1);
    EXPECT_TRUE(OnDisplay::Items().empty()) << "hidden before it came up";
    EXPECT_THAT(banner.story, ElementsAre("Displayed"));
}

TEST(AdMediation, AnAdMayBeDestroyedInItsOwnHandler) {
    Watched video(AdFormat::Rewarded);
    video.ad->Rewarded.Subscribe([&](const MediatedAdInfo&, const std::string&, int) { video.ad.reset(); });
    video.Load().ad->Show();
    RunFor(4);
    EXPECT_THAT(video.story, ElementsAre("Displayed", "Rewarded 1 coins"));

    Watched other(AdFormat::Interstitial);
    other.ad->Load();
    other.ad->Destroy();
    const uint64_t mark = Journal::Mark();
    other.ad->Load();
    RunFor(1);
    EXPECT_THAT(other.story, IsEmpty());
    EXPECT_TRUE(Journal::Has("warning", mark));
}
