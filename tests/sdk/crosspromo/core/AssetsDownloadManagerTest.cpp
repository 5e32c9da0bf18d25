/*
 * Drives the download manager against a scripted HTTP server and reads from the journal which
 * files it asked for and in what order. The fixture starts the SDK, then hands the manager ads
 * whose current video is still to be fetched. Frames are run by hand, so a test can look at the
 * queue between a request and its answer. The expected lists run from the start of the journal, so
 * they grow within a test.
 */
#include "sdk/crosspromo/core/AssetsDownloadManager.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "sdk/crosspromo/waterfall/NetworkHandler.h"

using namespace Scripted;
using engine::Http;
using engine::Journal;
using testing::ElementsAre;

namespace {
class Downloading : public testing::Test {
protected:
    Downloading() {
        StartCrossPromo();
        Http::Answer("GET", std::string(Server) + "lost", {{.status = 404}});
        Http::Answer("GET", Server, {{.body = "file"}});
    }
    /// An ad that waits for a video.
    std::shared_ptr<AdData> Ask(const std::string& name) {
        const auto ad = std::make_shared<AdData>();
        ad->contents.emplace_back(nullptr, FileAt(name));
        Ask(ad);
        return ad;
    }
    void Ask(const std::shared_ptr<AdData>& ad) {
        manager->QueueAssetDownload(ad->CurrentContent()->VideoAsset()->RemoteUri, true, ad, 2);
    }
    std::shared_ptr<AssetsDownloadManager> manager = std::make_shared<AssetsDownloadManager>();
};
}  // namespace

TEST_F(Downloading, LoadsFewFilesAtATimeAndFirstWhatIsAskedForAgain) {
    // With one slot "a" starts at once; the second request for "c" moves it before "b" without
    // fetching it twice.
    manager->MaximumActiveDownloads = 1;
    for (const char* name : {"a", "b", "c", "c"}) Ask(name);
    EXPECT_THAT(Downloads(), ElementsAre("a"));
    RunFrames(20);
    EXPECT_THAT(Downloads(), ElementsAre("a", "c", "b"));
}

TEST_F(Downloading, TellsEveryAdWhereItsFileLies) {
    const auto first = Ask("a"), second = Ask("a");
    EXPECT_FALSE(first->ContentAssetReady());
    RunFrames(5);
    // The file is there by now, so this ad gets its path without another request.
    const auto late = Ask("a");
    for (const auto& ad : {first, second, late})
        EXPECT_TRUE(engine::Files::Exists(ad->CurrentContent()->VideoAsset()->LocalUri));
    EXPECT_THAT(Downloads(), ElementsAre("a"));
}

TEST_F(Downloading, AFileBelongsToItsCreativeAlsoWhenAnotherIsShownByNow) {
    const auto ad = Ask("a");
    // With two contents one rotation shows "b", which was not asked for, and the next leads back
    // to "a".
    ad->contents.emplace_back(nullptr, FileAt("b"));
    ad->RotateContent();
    RunFrames(5);
    EXPECT_FALSE(ad->ContentAssetReady());
    ad->RotateContent();
    EXPECT_TRUE(ad->ContentAssetReady());
}

TEST_F(Downloading, GoesOnAfterAFailureAndTriesAgainOnlyLater) {
    manager->MaximumActiveDownloads = 1;
    for (const char* name : {"lost", "a"}) Ask(name);
    RunFrames(10);
    EXPECT_TRUE(Journal::Has("[CP] Could not download asset"));
    // Asked this soon after the failure, the file is not requested, not even while the time runs
    // on; it takes a new call afterwards.
    Ask("lost");
    RunFor(31);
    EXPECT_THAT(Downloads(), ElementsAre("lost", "a"));
    Ask("lost");
    RunFrames(10);
    EXPECT_THAT(Downloads(), ElementsAre("lost", "a", "lost"));
}

TEST_F(Downloading, WaitsForTheNextRequestAfterAFailureWithoutConnection) {
    manager->MaximumActiveDownloads = 1;
    // Offline, the failure goes unlogged and "a" stays queued until "b" is asked for, then loads
    // before it.
    NetworkHandler::Offline = true;
    for (const char* name : {"lost", "a"}) Ask(name);
    RunFrames(10);
    EXPECT_THAT(Downloads(), ElementsAre("lost"));
    EXPECT_FALSE(Journal::Has("[CP] Could not download asset"));
    Ask("b");
    RunFrames(10);
    EXPECT_THAT(Downloads(), ElementsAre("lost", "a", "b"));
}

TEST_F(Downloading, WhatWasStoppedStartsWhenItIsAskedForAgain) {
    manager->MaximumActiveDownloads = 1;
    const auto running = Ask("a"), waiting = Ask("b");
    // The running download still completes, while the waiting one is dropped from the queue.
    manager->StopAllDownloads();
    RunFrames(10);
    EXPECT_TRUE(running->ContentAssetReady());
    EXPECT_FALSE(waiting->ContentAssetReady());
    Ask(waiting);
    RunFrames(10);
    EXPECT_TRUE(waiting->ContentAssetReady());
}
