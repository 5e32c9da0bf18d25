/*
 * Checks how one item of the server's queue becomes WaterfallEntry objects: which creatives are
 * chosen, where clicks lead and which store is used. Each check goes the whole way, from a JSON
 * answer through a real CrossPromoWaterfallSource to the entries its controller was given. The
 * screen size and the installer are read from the device facts, so a test sets them before it
 * calls EntriesOf. The unit and the queue name passed there have to belong together, or the list
 * comes back empty.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/device/Device.h"

using engine::Journal;
using testing::ElementsAre;
using testing::IsEmpty;
using namespace Waterfalls;

namespace {

/// What a unit makes of these apps.
std::vector<WaterfallEntry> EntriesOf(AdUnit adUnit, const std::string& queueName, const std::string& items) {
    StartSdk(R"("bannerHtmlContainer": "frame")");
    engine::Http::Answer("POST", ServerUrl, {{.body = Reply(queueName, items)}});
    // Declared before the source, so it is destroyed after the local hold on the source is gone;
    // the getter points into it.
    Units units;
    const auto source = std::make_shared<CrossPromoWaterfallSource>();
    source->Initialize(units.Getter());
    RunFor(1);
    return units[adUnit].entries;
}

/// "format" or "format:flag", named by a letter each.
std::string ItemWith(const std::vector<std::string>& files) {
    std::string assets;
    char name = 'a';
    for (const std::string& file : files) {
        const size_t colon = file.find(':');
        // The flag's opening quote is added below, where the pieces are joined. As third file,
        // "htmlInterstitialFormat:isSplitScreen" gives url "c", that format, and "isSplitScreen":
        // true. Without a colon, isMoreGames is written as false.
        const std::string flag = colon == file.npos ? "isMoreGames\": false" : file.substr(colon + 1) + "\": true";
        assets += std::string(assets.empty() ? "" : ",") + R"({"url": ")" + name++ + R"(", "adUnitFormat": ")" +
                  file.substr(0, colon) + "\", \"" + flag + "}";
    }
    return R"({"clickTargets": {"googlePlay": {"bundleId": "app"}}, "assets": [)" + assets + "]}";
}

}  // namespace

TEST(WaterfallEntry, HasTheCreativesThatFitTheUnitAndTheScreen) {
    // The letters in `contents` are places in `files`: "a+b" is page a with video b, "+a" a video
    // alone, "c+" a page alone, and "frame" the page from the settings. Format names are matched
    // with their case, so the second embedded file drops out. An hd banner displaces the sd ones,
    // but two sd banners both stay. A split-screen page makes a pair without video as well, and on
    // a wide screen the Landscape formats win. A page marked isMoreGames serves an interstitial
    // but not a rewarded ad.
    const struct {
        AdUnit adUnit;
        const char* queue;
        bool isLandscape;
        std::vector<std::string> files;
        std::string contents;  ///< page+video
    } cases[] = {
        {AdUnit::EmbeddedSquare,
         "embedded",
         false,
         {"hdEmbeddedFormat", "hdembeddedformat", "hdEmbeddedFormat"},
         "+a +c"},
        {AdUnit::Banner, "banner", false, {"sdBannerFormat", "sdBannerFormat"}, "frame+a frame+b"},
        {AdUnit::Banner, "banner", false, {"sdBannerFormat", "hdBannerFormat"}, "frame+b"},
        {AdUnit::InteractiveIcon,
         "interactiveIcons",
         false,
         {"bigInteractiveIconsFormat", "gifInteractiveIconFormat"},
         "frame+b"},
        {AdUnit::Interstitial,
         "interstitial",
         false,
         {"htmlInterstitialFormat", "videoInterstitialFormat", "htmlInterstitialFormat:isSplitScreen"},
         "a+b c+"},
        {AdUnit::Interstitial, "interstitial", false, {"htmlInterstitialFormat:isMoreGames"}, "a+"},
        {AdUnit::Interstitial,
         "interstitial",
         true,
         {"htmlInterstitialFormat", "videoInterstitialFormatLandscape", "videoInterstitialFormat"},
         "a+b"},
        {AdUnit::Rewarded,
         "rewarded",
         true,
         {"htmlRewardedFormat", "htmlRewardedFormatLandscape:isSplitScreen", "videoRewardedFormat"},
         "b+c b+"},
        {AdUnit::Rewarded, "rewarded", false, {"htmlRewardedFormat:isMoreGames"}, ""},
    };
    for (const auto& one : cases) {
        engine::World::StartAfresh();
        SCOPED_TRACE(one.contents);
        engine::Device::facts.screenSize = one.isLandscape ? engine::Vector2(1920, 1080) : engine::Vector2(1080, 1920);
        // The pairs of all entries are strung together, so the text does not tell how they are
        // spread over the entries.
        std::string contents;
        for (const WaterfallEntry& entry : EntriesOf(one.adUnit, one.queue, ItemWith(one.files)))
            for (const Content& content : entry.contents) {
                // Either asset can be missing, which leaves its side of the plus sign empty.
                const auto page = content.HtmlAsset(), video = content.VideoAsset();
                contents += (contents.empty() ? "" : " ") + (page ? page->RemoteUri : "") + "+" +
                            (video ? video->RemoteUri : "");
            }
        EXPECT_EQ(contents, one.contents);
    }
}

TEST(WaterfallEntry, TellsWhereClicksLeadAndWhatIsTracked) {
    const auto entries = EntriesOf(AdUnit::Banner, "banner", R"({
        "productName": "Promoted One", "creativeId": "c1", "deeplink": "app://",
        "assets": [{"url": "a", "adUnitFormat": "hdBannerFormat", "assetId": "11"}],
        "clickTargets": {"googlePlay": {"bundleId": "one", "url": "page", "useDefaultPage": true, "ignoreWhitelist": true},
                         "web": {"url": "site"}, "appStore": {"productPageId": "p"}},
        "analytics": {"onClick": [{"uri": "quiet"}, {"uri": "open", "openInForeground": true},
                                  {"uri": "second", "openInForeground": true}],
                      "onImpression": [{"uri": "seen"}]}})");
    ASSERT_EQ(entries.size(), 1u);
    const WaterfallEntry& entry = entries[0];
    EXPECT_EQ(entry.internalId, "one");
    EXPECT_EQ(entry.vendorBundleId, "com.android.vending");
    EXPECT_EQ(entry.utmSource, "halvorn_crosspromo");
    // Joined to check three targets at once: "page" from googlePlay, "site" from web and "p" from
    // appStore.
    EXPECT_EQ(entry.storeUrl + entry.webUrl + entry.appStoreProductPageId, "pagesitep");
    EXPECT_TRUE(entry.useDefaultPage && entry.ignoreWhitelist);
    // This is the waterfallId that Reply writes, not something from the item.
    EXPECT_EQ(entry.campaignId, "w1");
    // The page from the settings gives the id here, although the item has the creativeId "c1".
    EXPECT_EQ(entry.creationId, "frame");
    EXPECT_EQ(entry.displayName, "Promoted One");
    // A banner's own file takes the video's place in the pair, since the page's place belongs to
    // the frame.
    EXPECT_EQ(entry.contents[0].VideoAsset()->AssetInfo->assetId, "11");
    // Addresses that open in the foreground are kept out of this list. The first of them becomes
    // the direct link, and "second" appears in neither.
    EXPECT_THAT(entry.clickUrls, ElementsAre("quiet"));
    EXPECT_EQ(entry.directClickLink, "open");
    EXPECT_THAT(entry.impressionUrls, ElementsAre("seen"));
}

TEST(WaterfallEntry, LeadsToTheStoreThatThisAppCameFrom) {
    // Left open on purpose: each case adds its targets and the closing brace.
    const std::string item = R"({"assets": [{"url": "a", "adUnitFormat": "hdBannerFormat"}], "clickTargets": )";
    // `store` is the expected vendor, bundle id and utm source, or null when the entry is skipped.
    // An app installed from Amazon prefers the amazonStore target and falls back to googlePlay.
    // The other way round there is no fallback: an app from Google Play with only an Amazon target
    // gets no entry.
    const struct {
        const char *installer, *targets, *store;
    } cases[] = {
        {"com.amazon.venezia",
         R"({"googlePlay": {"bundleId": "g"}, "amazonStore": {"bundleId": "a", "utmSource": "u"}})",
         "com.amazon.venezia a u"},
        {"com.amazon.venezia", R"({"googlePlay": {"bundleId": "g"}})", "com.android.vending g halvorn_crosspromo"},
        {"com.android.vending", R"({"amazonStore": {"bundleId": "a"}})", nullptr},
        {"com.android.vending", "null", nullptr},
    };
    for (const auto& one : cases) {
        engine::World::StartAfresh();
        engine::Device::facts.installer = one.installer;
        const auto entries = EntriesOf(AdUnit::Banner, "banner", item + one.targets + "}");
        if (one.store) {
            ASSERT_EQ(entries.size(), 1u);
            EXPECT_EQ(entries[0].vendorBundleId + " " + entries[0].bundleId + " " + entries[0].utmSource, one.store);
        } else {
            EXPECT_THAT(entries, IsEmpty());
            EXPECT_TRUE(Journal::Has("There is missing a click target. The entry will be skipped!"));
        }
    }
}
