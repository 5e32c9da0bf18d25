/*
 * Turns an ad's raw tracking addresses into ones that can be called. SetAdData has to come first,
 * since it stores the ad and its raw lists; Clicks and Impressions then pass those lists through
 * ProcessUrls. There, placeholders in the query are replaced by facts about the ad and the device,
 * and the collected parameters are appended. Nothing processed is kept, so each call sees the
 * parameters of that moment.
 */
#include "sdk/crosspromo/core/TrackingEvents.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "engine/net/Url.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"

using engine::Url;

namespace Quorvane::CrossPromo {

static void ReplaceAll(std::string& text, const std::string& part, const std::string& replacement) {
    // The search goes on behind the inserted text, so a replacement that contains the part itself
    // is not replaced again without end.
    for (size_t at = text.find(part); at != std::string::npos; at = text.find(part, at + replacement.size()))
        text.replace(at, part.size(), replacement);
}

void TrackingEvents::SetAdData(std::shared_ptr<const AdData> ad) {
    adData = std::move(ad);
    clickUrlsRaw = adData->clickUrlsRaw;
    impressionUrlsRaw = adData->impressionUrlsRaw;
    const Content* content = adData->CurrentContent();
    const auto video = content ? content->VideoAsset() : nullptr;
    // Without a video asset the two asset parameters are simply left out; the raw lists above are
    // set either way.
    if (!video || !video->AssetInfo) return;
    AddParameter(AssetIdParam, video->AssetInfo->assetId);
    AddParameter(AssetUnitFormatParam, video->AssetInfo->originalName);
}

void TrackingEvents::AddParameter(const std::string& key, const std::string& value) {
    additionalAssetParams[key] = value;
}

std::vector<std::string> TrackingEvents::Clicks() const {
    return ProcessUrls(clickUrlsRaw);
}
std::vector<std::string> TrackingEvents::Impressions() const {
    return ProcessUrls(impressionUrlsRaw);
}

std::vector<std::string> TrackingEvents::ProcessUrls(const std::vector<std::string>& urls) const {
    const std::string parameters = ParameterString();
    std::vector<std::string> processed;
    for (const std::string& url : urls) {
        if (url.empty()) continue;
        const bool hasQuery = url.find('?') != std::string::npos;
        // Placeholders are replaced only in addresses that have a query. The others just get a
        // "?", so with the parameter k=v the address "a" becomes "a?&k=v", and "a?b=1" becomes
        // "a?b=1&k=v".
        processed.push_back((hasQuery ? ReplaceMapKeys(url) : url + "?") + parameters);
    }
    return processed;
}

std::string TrackingEvents::ParameterString() const {
    std::string text;
    for (const auto& [key, value] : additionalAssetParams)
        text.append("&").append(Url::Escape(key)).append("=").append(Url::Escape(value));
    return text;
}

/// Names of phones and creatives may hold any character: they must not end the query or add to it. Some come escaped.
std::string TrackingEvents::ReplaceMapKeys(std::string url) const {
    // Unescaping first keeps a value from being escaped twice: "a%26b" becomes "a&b" and then
    // "a%26b" again, not "a%2526b".
    for (const auto& [macro, value] : BuildReplaceMap()) ReplaceAll(url, macro, Url::Escape(Url::Unescape(value)));
    return url;
}

engine::Map<std::string, std::string> TrackingEvents::BuildReplaceMap() const {
    // Either service may be absent; its value is then empty, so the placeholder vanishes from the
    // address instead of being sent as it is.
    const auto* metadata = Core::GetService<Metadata::IApplicationMetadataService>();
    const auto* crossPromo = Core::GetService<CrossPromoService>();
    return {{"{SOURCE_APP_ID}", metadata ? metadata->StoreApplicationIdentifier() : ""},
            {"{CAMPAIGN_ID}", adData->campaignId},
            {"{CREATIVE_ID}", adData->creativeId},
            {"{DEVICE_MODEL}", engine::Device::facts.model},
            {"{REGION}", Metadata::SystemLocaleProvider::RegionInfo()},
            {"{CREATIVE_NAME}", adData->creativeName},
            {"{GAID}", crossPromo ? crossPromo->CachedAdvertisingId() : ""},
            {OsVersionKey, OsVersion()}};
}

std::string TrackingEvents::OsVersion() {
    std::string text = engine::Device::facts.osText;
    const size_t slash = text.find('/');
    // A slash at the very start doesn't cut, as nothing would be left. "AndroidOS 13/x" is cut to
    // "AndroidOS 13" and ends as " 13".
    if (slash != std::string::npos && slash > 0) text.resize(slash);
    ReplaceAll(text, "AndroidOS", "");
    return text;
}

DESCRIBE(TrackingEvents) {}

}  // namespace Quorvane::CrossPromo
