/*
 * Translates between the device, the stores and the names that the server uses. GetPlatformID
 * decides which store the app counts as coming from, and the click targets, the choice of a store
 * page and the vendor package build on its answer. The class keeps no state: the answers come from
 * the device facts and, in the editor or in Android debug builds, from the settings.
 */
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceUtils.h"

#include <strings.h>

#include <algorithm>
#include <map>

#include "engine/device/Device.h"
#include "engine/text/Format.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallResponse.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSourceConfigNode.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::Device;

namespace Quorvane::CrossPromo::WaterfallSource {

// The switch has no default, so a number outside the enum, such as a cast 7, gets past it and
// throws.
static std::string PlatformOf(EmulatedStore store) {
    switch (store) {
        case EmulatedStore::GooglePlay:
            return "android";
        case EmulatedStore::AmazonApps:
            return "amazon";
        case EmulatedStore::SamsungGalaxy:
            return "samsung";
    }
    throw std::invalid_argument(engine::Format("Could not match store {0}.", store));
}

// Emulation comes first, so in the editor even an Apple target can count as "amazon". Without it,
// an installer other than Amazon's gives "android" on a device that isn't Apple's; "samsung" comes
// only from emulation.
std::string CrossPromoWaterfallSourceUtils::GetPlatformID() {
    const engine::DeviceFacts& facts = Device::facts;
    if (facts.inEditor || (facts.debugBuild && facts.platform == engine::Platform::Android)) {
        const auto settings = Core::Config()->GetConfigNode<CrossPromoWaterfallSourceConfigNode>(
            CrossPromoWaterfallSourceConfigNode::ConfigNodeKey);
        if (settings->emulateTargetStore) return PlatformOf(settings->emulatedTargetStore);
    }
    if (facts.platform == engine::Platform::Apple) return "ios";
    return facts.installer == AmazonAppStoreBundleId ? "amazon" : "android";
}

// The device's own platform comes first, then the store's if it differs, then "web". An Android
// app from Amazon gives android, amazon, web; one from Google Play gives just android, web, as the
// comparison keeps "android" from appearing twice.
std::vector<std::string> CrossPromoWaterfallSourceUtils::GetSupportedClickTargets() {
    std::vector<std::string> targets{Device::facts.platform == engine::Platform::Apple ? "ios" : "android"};
    if (const std::string platform = GetPlatformID(); platform != targets.front()) targets.push_back(platform);
    targets.push_back("web");
    return targets;
}

std::string CrossPromoWaterfallSourceUtils::GetAdUnitTypeString(AdUnit adUnit) {
    switch (adUnit) {
        case AdUnit::EmbeddedSquare:
            return "embedded";
        case AdUnit::Banner:
            return "banner";
        case AdUnit::Interstitial:
            return "interstitial";
        case AdUnit::Rewarded:
            return "rewarded";
        case AdUnit::InteractiveIcon:
            return "interactiveIcons";
        default:
            return "unknown";
    }
}

// A store's own page is taken only if the app came from that store and the page was sent. On
// "samsung" with only a Google Play page, the log tells of the fallback and that page is returned
// with Google's package. The log line also appears when there is no Google Play page either and
// the result is empty.
std::optional<CrossPromoWaterfallSourceUtils::StoreTarget> CrossPromoWaterfallSourceUtils::FindStoreTarget(
    const CrossPromoClickTarget& clickTargets, const std::string& logPreamble) {
    const std::string platform = GetPlatformID();
    if (platform == "amazon" && clickTargets.amazonStore)
        return StoreTarget{*clickTargets.amazonStore, AmazonAppStoreBundleId};
    if (platform == "samsung" && clickTargets.samsungStore)
        return StoreTarget{*clickTargets.samsungStore, SamsungGalaxyStoreBundleId};
    if (platform != "android")
        Log::InfoFormat(
            "{0} Source platform is {1}, but click targets for this platform were not included. Defaulting to Google "
            "Play Store.",
            logPreamble, platform);
    if (!clickTargets.googlePlay) return {};
    return StoreTarget{*clickTargets.googlePlay, GooglePlayStoreBundleId};
}

// The pointer leads into the given vector, so it must not outlive it or be kept across changes to
// it.
const QueueAsset* CrossPromoWaterfallSourceUtils::GetFromAssets(const std::vector<QueueAsset>& assets,
                                                                const std::string& adUnitFormat) {
    const auto found = std::ranges::find_if(assets, [&](const QueueAsset& asset) {
        return strcasecmp(asset.adUnitFormat.c_str(), adUnitFormat.c_str()) == 0;
    });
    return found == assets.end() ? nullptr : &*found;
}

// A known installer wins even over an emulated store. Without one, an emulated "samsung" gives the
// Galaxy package, and "android", which is not in the map, ends at Google Play.
std::string CrossPromoWaterfallSourceUtils::GetVendorBundleId() {
    if (!Device::facts.installer.empty()) return Device::facts.installer;
    static const std::map<std::string, std::string> stores{
        {"amazon", AmazonAppStoreBundleId}, {"samsung", SamsungGalaxyStoreBundleId}, {"ios", AppleAppStoreBundleId}};
    const auto found = stores.find(GetPlatformID());
    return found == stores.end() ? GooglePlayStoreBundleId : found->second;
}

}  // namespace Quorvane::CrossPromo::WaterfallSource
