/*
 * Takes a snapshot of an ad's data for one showing, hands out the addresses to call for its clicks
 * and impressions, and prints the whole for debugging. FromAdData copies the texts and flags, so
 * later changes to the ad don't reach them, but it holds the ad itself and a tracking object made
 * for it by pointer. Where there is such an object, it takes the place of the copied address
 * lists. FieldText gathers the output of ToString piece by piece.
 */
#include "sdk/crosspromo/core/DisplayedAdInfo.h"

#include "engine/text/Format.h"
#include "sdk/foundation/config/ReflectionUtility.h"

using engine::Format;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::CrossPromo {

/// Null when the platform has none.
static std::shared_ptr<TrackingEvents> MakeTrackingEvents(const std::shared_ptr<AdData>& adData) {
    // Of several derived classes only the first one listed is made; with none, the info falls back
    // on its copied addresses.
    const auto types = ReflectionUtility::GetInheritingTypes(engine::Types::Of<TrackingEvents>());
    const auto made = types.empty() ? nullptr : types.front()->Create<TrackingEvents>();
    // The object is made without arguments, so until it is told its ad it has no addresses to
    // give.
    if (made) made->SetAdData(adData);
    return made;
}

// Needs an ad: the pointer is read without a check. Fields not set here, such as alreadyClicked,
// isInstalled and schemaUri, keep their initial values, so a new showing starts unclicked.
DisplayedAdInfo DisplayedAdInfo::FromAdData(const std::shared_ptr<AdData>& adData, const std::string& placement) {
    DisplayedAdInfo info;
    info.placementIdentifier = placement;
    info.creationId = adData->creationId;
    info.promotedAppId = adData->internalIdentifier;
    info.promotedAppName = adData->name;
    info.clickTrackingUrls = adData->ClickUrls();
    info.impressionTrackingUrls = adData->ImpressionUrls();
    info.trackingEvents = MakeTrackingEvents(adData);
    info.directClickLink = adData->directClickLink;
    info.deeplink = adData->deeplink;
    info.promotedMediaType = adData->mediaType;
    info.appStoreProductPageId = adData->appStoreProductPageId;
    info.alternativeClickUrl = adData->alternativeClickUrl;
    info.bundleId = adData->bundleId;
    info.vendorBundleId = adData->vendorBundleId;
    info.appStoreId = adData->appStoreId;
    info.useDefaultPage = adData->useDefaultPage;
    info.storeUrl = adData->storeUrl;
    info.webUrl = adData->webUrl;
    info.utmSource = adData->utmSource;
    info.isSplitAd = adData->IsSplit();
    info.isMoreGames = adData->IsMoreGames();
    info.adData = adData;
    return info;
}

std::vector<std::string> DisplayedAdInfo::Clicks() const {
    // TrackingEvents builds its list anew on each call, so parameters added after FromAdData are
    // in it; the copied list stays as it was.
    return trackingEvents ? trackingEvents->Clicks() : clickTrackingUrls;
}
std::vector<std::string> DisplayedAdInfo::Impressions() const {
    return trackingEvents ? trackingEvents->Impressions() : impressionTrackingUrls;
}

namespace {
/// Writes fields as "name: value, ".
struct FieldText {
    std::string text;

    void Add(const char* name, const std::string& value) {
        text += Format("{0}: {1}, ", name, value.empty() ? "(null)" : value);
    }
    void Add(const char* name, bool value) { text += Format("{0}: {1}, ", name, value); }
    template <class Object>
    void Add(const char* name, const std::shared_ptr<Object>& value) {
        // Prints the class of the object, not its content. A null pointer becomes an empty text
        // and so "(null)".
        Add(name, value ? engine::Types::Of(typeid(*value)).fullName : "");
    }
    template <class List>
    void AddList(const char* name, const List& items) {
        text += Format("{0} [ ", name);
        const char* separator = "";
        // The exchange yields nothing before the first item and ", " before the later ones: a and
        // b under the name x give "x [ a, b], ".
        for (const std::string& item : items) text += std::exchange(separator, ", ") + item;
        text += "], ";
    }
};
}  // namespace

std::string DisplayedAdInfo::ToString() const {
    FieldText fields;
    fields.Add("placementIdentifier", placementIdentifier);
    fields.Add("creationId", creationId);
    fields.Add("promotedAppId", promotedAppId);
    fields.Add("promotedAppName", promotedAppName);
    // The stored lists, which may differ from what Clicks() and Impressions() return when there is
    // a tracking object.
    fields.AddList("clickTrackingUrls", clickTrackingUrls);
    fields.AddList("impressionTrackingUrls", impressionTrackingUrls);
    fields.Add("trackingEvents", trackingEvents);
    fields.Add("DirectClickLink", directClickLink);
    fields.Add("Deeplink", deeplink);
    fields.Add("promotedMediaType", promotedMediaType);
    fields.Add("appStoreProductPageId", appStoreProductPageId);
    fields.Add("alternativeClickUrl", alternativeClickUrl);
    fields.Add("bundleId", bundleId);
    fields.Add("vendorBundleId", vendorBundleId);
    fields.Add("appStoreId", appStoreId);
    fields.Add("useDefaultPage", useDefaultPage);
    fields.Add("storeUrl", storeUrl);
    fields.Add("webUrl", webUrl);
    fields.Add("utmSource", utmSource);
    fields.Add("alreadyClicked", alreadyClicked);
    fields.Add("alreadyImpressed", alreadyImpressed);
    // Copies of this info share the set, so apps clicked through another copy appear here too.
    fields.AddList("alreadyClickedSplit", *alreadyClickedSplit);
    fields.Add("additionalAssetParams", additionalAssetParams);
    fields.Add("schemaUri", schemaUri);
    fields.Add("isInstalled", isInstalled);
    fields.Add("isSplitAd", isSplitAd);
    fields.Add("isMoreGames", isMoreGames);
    fields.Add("adData", adData);
    // A plain return would copy the text, because it is a member and not a local variable.
    return std::move(fields.text);
}

}  // namespace Quorvane::CrossPromo
