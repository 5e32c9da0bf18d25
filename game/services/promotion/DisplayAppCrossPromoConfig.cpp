/*
 * Holds the catalogue of apps that can be promoted and searches it. Instance finds the asset, or
 * makes a default one, and copies its entries into shared ones, which the searches use and later
 * additions are merged into. The index of the running app and three lists of offers are worked out
 * on demand and kept. ClearCachedValues has to follow a change of the entries if results already
 * kept are to reflect it.
 */
#include "game/services/promotion/DisplayAppCrossPromoConfig.h"

#include "engine/storage/Resources.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/services/promotion/DisplayAppCrossPromo.h"

using namespace engine;

DisplayAppCrossPromoConfig* DisplayAppCrossPromoConfig::Instance() {
    if (instance) return instance;
    instance = Resources::Find<DisplayAppCrossPromoConfig>("DisplayAppCrossPromoConfig");
    if (!instance) instance = Make<DisplayAppCrossPromoConfig>();
    instance->usedCrossPromoSettings.clear();
    // Copies, so a later UpdateInfos changes what the game works with but not the asset's own
    // list.
    for (const auto& entry : instance->crossPromoSettings)
        instance->usedCrossPromoSettings.push_back(std::make_shared<DisplayAppCrossPromoInfo>(entry));
    return instance;
}

void DisplayAppCrossPromoConfig::AddAdditionalCrossPromoInfos(const std::vector<DisplayAppCrossPromoInfo>& entries) {
    for (const auto& entry : entries) {
        auto added = std::make_shared<DisplayAppCrossPromoInfo>(entry);
        const auto known =
            std::ranges::find_if(usedCrossPromoSettings, [&](const auto& other) { return *other == entry; });
        // A known entry is updated in place: holders of the shared pointer see the change, and
        // positions in the list, such as the kept index of the running app, stay valid.
        if (known != usedCrossPromoSettings.end())
            (*known)->UpdateInfos(*added);
        else
            usedCrossPromoSettings.push_back(std::move(added));
    }
}

DisplayAppEntry DisplayAppCrossPromoConfig::CurrentAppSettingsInfo() {
    if (_casi == Unsearched) {
        const std::string id = TQPluginsBinding::GetAppId();
        const auto own =
            std::ranges::find_if(usedCrossPromoSettings, [&](const auto& entry) { return entry->AppID_GP == id; });
        // An empty id must not match, or an entry without a store id would pass for the running
        // app. The third entry gives 2; -1 stands for not listed and makes the result null.
        const bool isListed = !id.empty() && own != usedCrossPromoSettings.end();
        _casi = isListed ? int(own - usedCrossPromoSettings.begin()) : -1;
    }
    return _casi >= 0 ? usedCrossPromoSettings.at(_casi) : nullptr;
}

DisplayAppEnumType DisplayAppCrossPromoConfig::CurrentAppSettingsEnum() {
    const DisplayAppEntry own = CurrentAppSettingsInfo();
    return own ? own->AppEnumType() : DisplayAppEnumType::NONE;
}

// The test is part of the search: an entry with the right id that fails it is passed over, and a
// later one with the same id can still be found.
template <class Test>
static DisplayAppEntry FindEntry(const DisplayAppCrossPromoConfig::Entries& entries, const std::string& typeID,
                                 Test test) {
    for (const DisplayAppEntry& entry : entries)
        if (entry->IsEqualsAppID(typeID, false) && test(*entry)) return entry;
    return nullptr;
}

DisplayAppEntry DisplayAppCrossPromoConfig::GetAppSettingsInfo(const std::string& typeID) const {
    // Generic links are built from what this finds, so an app without an icon gets none.
    return FindEntry(usedCrossPromoSettings, typeID, [](auto& entry) { return entry.IsIconAvailable(); });
}
DisplayAppEntry DisplayAppCrossPromoConfig::GetAppSettingsInfo(DisplayAppEnumType type) const {
    return GetAppSettingsInfo(NameOf(type));
}
bool DisplayAppCrossPromoConfig::IsInterstitialAvailable(const std::string& typeID) const {
    return FindEntry(usedCrossPromoSettings, typeID, [](auto& entry) { return entry.IsInterstitialAvailable(); }) !=
           nullptr;
}
bool DisplayAppCrossPromoConfig::IsRewardVideoAvailable(const std::string& typeID) const {
    return FindEntry(usedCrossPromoSettings, typeID, [](auto& entry) { return entry.IsRewardVideoAvailable(); }) !=
           nullptr;
}

const DisplayAppCrossPromoConfig::Entries& DisplayAppCrossPromoConfig::Offered(
    Entries& list, bool (*hasLink)(const std::string& typeID)) {
    // The running app is left out. If it isn't listed it counts as NONE, and entries of that type
    // are left out instead. A list that stays empty is worked out again at the next call.
    if (list.empty())
        for (const DisplayAppEntry& entry : usedCrossPromoSettings)
            if (entry->AppEnumType() != CurrentAppSettingsEnum() && hasLink(entry->AppTypeID)) list.push_back(entry);
    return list;
}

const DisplayAppCrossPromoConfig::Entries& DisplayAppCrossPromoConfig::AllAvailableIconInfos() {
    // The parameter's type picks the overload that takes a type id, so an app that has only an
    // edition's link is not offered.
    return Offered(_aaicons, &DisplayAppCrossPromo::IsUrlIconAvailable);
}
const DisplayAppCrossPromoConfig::Entries& DisplayAppCrossPromoConfig::AllAvailableInterstitialInfos() {
    return Offered(_aainterstitial, &DisplayAppCrossPromo::IsUrlInterstitialAvailable);
}
const DisplayAppCrossPromoConfig::Entries& DisplayAppCrossPromoConfig::AllAvailableRewardVideoInfos() {
    return Offered(_aarewardvideo, &DisplayAppCrossPromo::IsUrlRewardVideoAvailable);
}

// Drops what was derived and keeps the entries. The lists are handed out by reference, so a caller
// still going through one must not trigger this.
void DisplayAppCrossPromoConfig::ClearCachedValues() {
    _casi = Unsearched;
    for (Entries* list : {&_aaicons.Value(), &_aainterstitial.Value(), &_aarewardvideo.Value()}) list->clear();
}

DESCRIBE(DisplayAppCrossPromoConfig::EditionLink) {
    FIELDS(edition, app, url);
}
// The shared entries are not among the fields, because Instance builds them from
// crossPromoSettings.
DESCRIBE(DisplayAppCrossPromoConfig, Asset) {
    FIELDS(crossPromoSettings, clickHost, storeHost, android_displayAppID, iOS_displayAppID, editionLinks);
}
