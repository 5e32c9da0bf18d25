/*
 * Checks how addresses are completed from an ad's data, and what a copied DisplayedAdInfo shares
 * with its original. Each test calls StartCrossPromo before it makes tracking events.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/device/Device.h"

using namespace Scripted;
using testing::ElementsAre;

static std::shared_ptr<AdData> MakeAd(std::optional<AssetInfo> info = {}) {
    const auto ad = std::make_shared<AdData>();
    ad->campaignId = "7";
    // Needs encoding, while the id below is already encoded and must come out unchanged, not as
    // one%2520two.
    ad->creativeName = "cats & dogs#1";
    ad->creativeId = "one%20two";
    ad->contents.emplace_back(nullptr, std::make_shared<Asset>(Asset{"", "video", info}));
    return ad;
}

TEST(TrackingEvents, CompletesTheAddressesOfTheServer) {
    StartCrossPromo();
    // The version is what stands between the system's name and the slash, its space included: "
    // 14" becomes %2014.
    engine::Device::facts.osText = "AndroidOS 14/API-34";
    const AssetInfo video{.assetId = "12", .originalName = "a b.mp4"};
    // Placeholders are filled in behind the question mark and left alone in the path. An address
    // without a question mark gets one, even with nothing to add.
    const struct {
        std::optional<AssetInfo> info;
        const char *address, *completed;
    } cases[] = {
        {video, "/imp?c={CAMPAIGN_ID}", "/imp?c=7&af_ad_id=12&af_ad=a%20b.mp4"},
        {video, "/imp/{CAMPAIGN_ID}", "/imp/{CAMPAIGN_ID}?&af_ad_id=12&af_ad=a%20b.mp4"},
        {{}, "/imp?x=1", "/imp?x=1"},
        {{}, "/imp", "/imp?"},
        {{},
         "/imp?os={OS_VERSION}&id={GAID}&c={CREATIVE_ID}",
         "/imp?os=%2014&id=00000000-0000-0000-0000-000000000000&c=one%20two"},
        {{}, "/imp?n={CREATIVE_NAME}&x=1", "/imp?n=cats%20%26%20dogs%231&x=1"},
    };
    // The empty address gives no entry in the result.
    for (const auto& one : cases)
        EXPECT_THAT(TrackingEvents(MakeAd(one.info)).ProcessUrls({"", one.address}), ElementsAre(one.completed));
}

TEST(TrackingEvents, KeepTheOrderOfTheirParameters) {
    StartCrossPromo();
    TrackingEvents events(MakeAd(AssetInfo{.assetId = "12", .originalName = "a"}));
    events.AddParameter("af_sub3", "x");
    // The name is known from the asset, so 13 replaces 12 in its old place, while af_sub3 goes to
    // the end.
    events.AddParameter("af_ad_id", "13");
    EXPECT_THAT(events.ProcessUrls({"/?"}), ElementsAre("/?&af_ad_id=13&af_ad=a&af_sub3=x"));
}

TEST(DisplayedAdInfo, UsesThePhonesTrackingEventsAndSharesThemWithItsCopies) {
    StartCrossPromo();
    const auto ad = MakeAd();
    ad->clickUrlsRaw = {"/click?c={CAMPAIGN_ID}"};
    const DisplayedAdInfo info = DisplayedAdInfo::FromAdData(ad, "menu");
    EXPECT_TRUE(std::dynamic_pointer_cast<PhoneTrackingEvents>(info.trackingEvents));

    const auto copy = info.Copy();
    // The clicked flag belongs to the copy; the set of split clicks and the tracking events are
    // shared, so "a" also turns up in the original's click address.
    copy->SetAlreadyClicked(true);
    copy->AlreadyClickedSplit().insert("app");
    copy->TrackingEvents()->AddParameter("a", "b");
    EXPECT_FALSE(info.AlreadyClicked());
    EXPECT_TRUE(info.AlreadyClickedSplit().contains("app"));
    EXPECT_THAT(info.Clicks(), ElementsAre("/click?c=7&a=b"));
}
