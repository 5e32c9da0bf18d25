/*
 * Builds promotion links and tells whether an app has one. The overloads that take type ids look
 * up the catalogue entries and end in the one that takes two entries, where an empty string means
 * no link. Questions by enum also use a table of the running edition's own links, filled on demand
 * and kept in static state.
 */
#include "game/services/promotion/DisplayAppCrossPromo.h"

#include "engine/net/Url.h"
#include "game/core/edition/MultiProjectTypeConfig.h"
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"
#include "game/services/promotion/DisplayAppTypeIDs.h"

using namespace engine;

static constexpr const char* TestCampaign = "character_unlock";

std::string DisplayAppCrossPromo::GetGenericCrossPromoUrl(const DisplayAppEntry& running,
                                                          const DisplayAppEntry& promoted,
                                                          const std::string& campaignName) {
    // The null tests stand first because the others read through the pointers. An app gets no link
    // to itself.
    if (!running || !promoted || promoted->AppID_GP.empty() ||
        DisplayAppTypeIDs::EqualsAppID(running->AppTypeID, promoted->AppTypeID, true))
        return "";
    // Ids and names are escaped, since a campaign called a&b would otherwise end at a and begin
    // another parameter.
    return "https://" + DisplayAppCrossPromoConfig::Instance()->clickHost + "/" + Url::Escape(promoted->AppID_GP) +
           "?pid=af_cross_promotion&c=" + Url::Escape(campaignName.empty() ? "empty_campaign" : campaignName) +
           "&af_click_lookback=7d&af_adset=" + Url::Escape(running->AdsetName) +
           "&af_siteid=" + Url::Escape(running->AppID_GP);
}

std::string DisplayAppCrossPromo::GetGenericCrossPromoUrl(const std::string& runningTypeID,
                                                          const std::string& promotedTypeID,
                                                          const std::string& campaignName) {
    auto* catalogue = DisplayAppCrossPromoConfig::Instance();
    // An id without a usable entry gives null here, which the overload above turns into an empty
    // link.
    return GetGenericCrossPromoUrl(catalogue->GetAppSettingsInfo(runningTypeID),
                                   catalogue->GetAppSettingsInfo(promotedTypeID), campaignName);
}

std::string DisplayAppCrossPromo::GetGenericCrossPromoUrl(const std::string& promotedTypeID,
                                                          const std::string& campaignName) {
    auto* catalogue = DisplayAppCrossPromoConfig::Instance();
    // The running app is found by its package id and needs no icon, while the promoted one is
    // found only with an icon.
    return GetGenericCrossPromoUrl(catalogue->CurrentAppSettingsInfo(), catalogue->GetAppSettingsInfo(promotedTypeID),
                                   campaignName);
}

std::string DisplayAppCrossPromo::GetCrossPromoUrl(DisplayAppEnumType appType, const std::string& campaignName) {
    const std::string* own = GetCrossPromoUrls().Find(appType);
    // An own link is returned as it stands, without the campaign and even if empty; the generic
    // one serves only apps that have no entry in the table.
    return own ? *own : GetGenericCrossPromoUrl(NameOf(appType), campaignName);
}

const DisplayAppCrossPromo::Urls& DisplayAppCrossPromo::GetCrossPromoUrls() {
    // If two links name the same app, the later one wins. If none fits the edition, the table
    // stays empty and the next call searches again.
    if (_cpURLs.IsEmpty())
        for (const auto& link : DisplayAppCrossPromoConfig::Instance()->editionLinks)
            if (link.edition == MultiProject::MultiProjectTypeConfig::MultiProjectType()) _cpURLs[link.app] = link.url;
    return _cpURLs;
}

bool DisplayAppCrossPromo::IsUrlIconAvailable(DisplayAppEnumType appType) {
    if (appType == DisplayAppEnumType::NONE) return false;
    const std::string* own = GetCrossPromoUrls().Find(appType);
    // An empty own link doesn't decide the matter here: the generic link is tried as well.
    return (own && !own->empty()) || IsUrlIconAvailable(NameOf(appType));
}
bool DisplayAppCrossPromo::IsUrlIconAvailable(const std::string& typeID) {
    // The campaign serves only to build a link for the test; the link itself is dropped.
    return !DisplayAppTypeIDs::IsNoneAppID(typeID) && !GetGenericCrossPromoUrl(typeID, TestCampaign).empty();
}
bool DisplayAppCrossPromo::IsUrlInterstitialAvailable(const std::string& typeID) {
    // The link test already demands an icon, so an app that has an interstitial but no icon is
    // refused.
    return IsUrlIconAvailable(typeID) && DisplayAppCrossPromoConfig::Instance()->IsInterstitialAvailable(typeID);
}
bool DisplayAppCrossPromo::IsUrlRewardVideoAvailable(const std::string& typeID) {
    return IsUrlIconAvailable(typeID) && DisplayAppCrossPromoConfig::Instance()->IsRewardVideoAvailable(typeID);
}
