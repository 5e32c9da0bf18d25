/*
 * Checks when a creative is complete enough to show, how an ad is made from a waterfall entry and
 * goes through its creatives, and which settings SelectorData prints.
 */
#include "sdk/crosspromo/core/AdData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "sdk/crosspromo/core/SelectorData.h"

using namespace Quorvane::CrossPromo;
using testing::ElementsAre;

namespace {
// The local path stays empty, so an asset with an address counts as not loaded yet.
std::shared_ptr<Asset> PageAt(const std::string& address, bool isSplitScreen = false) {
    return std::make_shared<Asset>(Asset{"", address, AssetInfo{.isSplitScreen = isSplitScreen}});
}
}  // namespace

TEST(Content, NeedsAVideoUnlessItsPageShowsSeveralApps) {
    // A page or video that is given needs an address. The video can be missing if the page is a
    // split screen one; the page can be missing if there is a video.
    const struct {
        const char* what;
        Content content;
        bool isValid;
    } cases[] = {
        {"nothing", Content(), false},
        {"page and video", Content(PageAt("page"), PageAt("video")), true},
        {"video alone", Content(nullptr, PageAt("video")), true},
        {"page without address", Content(PageAt(""), PageAt("video")), false},
        {"page alone", Content(PageAt("page"), nullptr), false},
        {"page of several apps", Content(PageAt("page", true), nullptr), true},
        {"video without address", Content(PageAt("page"), PageAt("")), false},
    };
    for (const auto& one : cases) EXPECT_EQ(one.content.IsValid(), one.isValid) << one.what;
}

TEST(AdData, IsMadeFromAnEntryWithoutContents) {
    // No contents are set, so the two single addresses are made into one creative.
    WaterfallEntry entry;
    entry.hostAssetUrl = "page";
    entry.contentAssetsUrl["video"] = "video";
    const auto ad = AdData::FromWaterfallEntry(entry);
    ASSERT_TRUE(ad->CurrentContent());
    EXPECT_EQ(ad->CurrentContent()->HtmlAsset()->RemoteUri, "page");
    EXPECT_EQ(ad->CurrentContent()->VideoAsset()->RemoteUri, "video");
    EXPECT_EQ(ad->vendorBundleId, "com.android.vending");
}

TEST(AdData, ShowsItsCreativesInTurn) {
    AdData ad;
    ad.RotateContent();
    EXPECT_TRUE(ad.HostAssetReady() && ad.ContentAssetReady()) << "without a creative nothing is missing";

    // Three creatives give the indices 0, 1, 2 and 0 again. The middle one counts as ready because
    // it has no address and so nothing to load; the others still lack their file.
    ad.contents = {Content(nullptr, PageAt("first")), Content(nullptr, PageAt("")), Content(nullptr, PageAt("last"))};
    std::vector<std::string> shown;
    std::vector<bool> ready;
    for (int i = 0; i < 4; ++i, ad.RotateContent()) {
        shown.push_back(ad.CurrentContent()->VideoAsset()->RemoteUri);
        ready.push_back(ad.ContentAssetReady());
    }
    EXPECT_THAT(shown, ElementsAre("first", "", "last", "first"));
    EXPECT_THAT(ready, ElementsAre(false, true, false, false));
}

TEST(SelectorData, TellsWhatDiffersFromItsFirstPatterns) {
    SelectorData data;
    // The timeout is printed even when it is 0, while patterns that were not changed are left out.
    EXPECT_EQ(data.ToString(), "Timeout: 0, ");
    data.payerPattern = "cc";
    data.ecpmOn = true;
    data.ecpmThreshold = 0.5f;
    EXPECT_EQ(data.ToString(), "Payer: cc, eCPM: 0.5, Timeout: 0, ");
}
