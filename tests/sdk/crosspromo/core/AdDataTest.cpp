#include "sdk/crosspromo/core/AdData.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "sdk/crosspromo/core/SelectorData.h"

using namespace Quorvane::CrossPromo;
using testing::ElementsAre;

namespace {
std::shared_ptr<Asset> FileAt(const std::string& address, bool isSplitScreen = false) {
    return std::make_shared<Asset>(Asset{"", address, AssetInfo{.isSplitScreen = isSplitScreen}});
}
}  // namespace

TEST(Content, NeedsAVideoUnlessItsPageShowsSeveralApps) {
    const struct {
        const char* what;
        Content content;
        bool isValid;
    } cases[] = {
        {"nothing", Content(), false},
        {"page and video", Content(FileAt("page"), FileAt("video")), true},
        {"video alone", Content(nullptr, FileAt("video")), true},
        {"page without address", Content(FileAt(""), FileAt("video")), false},
        {"page alone", Content(FileAt("page"), nullptr), false},
        {"page of several apps", Content(FileAt("page", true), nullptr), true},
        {"video without address", Content(FileAt("page"), FileAt("")), false},
    };
    for (const auto& one : cases) EXPECT_EQ(one.content.IsValid(), one.isValid) << one.what;
}

TEST(AdData, IsMadeFromAnEntryWithoutContents) {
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

    ad.contents = {Content(nullptr, FileAt("first")), Content(nullptr, FileAt("")), Content(nullptr, FileAt("last"))};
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
    EXPECT_EQ(data.ToString(), "Timeout: 0, ");
    data.payerPattern = "cc";
    data.ecpmOn = true;
    data.ecpmThreshold = 0.5f;
    EXPECT_EQ(data.ToString(), "Payer: cc, eCPM: 0.5, Timeout: 0, ");
}
