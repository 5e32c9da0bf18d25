/*
 * Takes remote values into the manager's settings: first the ad unit ids, then the bid floor
 * switch, its increase and the number of retries. Keys are built from adType, so each type of ad
 * is tuned separately. An absent value leaves the present setting alone.
 */
#include "sdk/ads/mediation/AdUnitManager.h"
#include "engine/text/Parse.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

namespace Quorvane::Advertisements::Mediation {

/// Nothing when the value is absent.
static std::optional<uint32_t> ReadNumber(const AdUnitManager::RemoteValues& values, const std::string& key,
                                          uint32_t unreadable) {
    const std::string* text = values->Find(key);
    // Absent and unreadable differ: without the key the result is empty and the caller keeps its
    // setting, while a text such as "abc" gives the fallback, here the configured number.
    return text ? std::optional(engine::ParseWhole<uint32_t>(*text).value_or(unreadable)) : std::nullopt;
}

void AdUnitManager::FetchRemoteConfiguration(const RemoteValues& values) {
    if (!values) return;
    TakeAdUnitIds(values);

    disabledBidFloorMechanism =
        Firebase::ReadSwitch(values, "DISABLED_BID_FLOOR_MECHANISM_" + adType).value_or(disabledBidFloorMechanism);
    Log::InfoFormat("{0} Bid Floor Mechanism id Disabled: {1}", logPrefix, disabledBidFloorMechanism);

    if (const auto increase = ReadNumber(values, "INCREASE_BID_FLOOR_" + adType, ConfiguredIncrease())) {
        increaseBidFloorByPercent = *increase;
        Log::InfoFormat("{0} IncreaseBidFloorByPercent set to {1} for {2}", logPrefix, *increase, adType);
    }
    if (const auto retries = ReadNumber(values, "NUMBER_OF_BID_RETRIES_" + adType, ConfiguredRetries())) {
        numberOfRetries = *retries;
        Log::InfoFormat("{0} NumberOfBidRetries set to {1} for {2}", logPrefix, *retries, adType);
    }
}

void AdUnitManager::TakeAdUnitIds(const RemoteValues& values) {
    const auto ids = Firebase::ReadList(values, adType + "_ADUNIT_IDS");
    if (!ids) return;
    // An empty list changes nothing, so the known ids stay in use.
    if (ids->empty()) return Log::InfoFormat("{0} There aren't Ids for {1} in the remote config.", logPrefix, adType);
    Log::InfoFormat("{0} Try to add new Ad Unit Ids for {1} : {2}.", logPrefix, adType,
                    *values->Find(adType + "_ADUNIT_IDS"));
    // Before any ad exists the remote list replaces the known ids. Afterwards it can only add: ids
    // missing from it keep their ads.
    if (ads.empty()) {
        adUnIds = *ids;
        return;
    }
    for (const std::string& id : *ids) {
        // A unit that already has an ad is skipped, so fetching the same list again does not
        // double it.
        if (std::ranges::count(ads, id, &IMediationAd::AdUnitId)) continue;
        Log::InfoFormat("{0} Added new Ad Unit Id for {1} : {2}.", logPrefix, adType, id);
        adUnIds.push_back(id);
        AddAd(id);
    }
}

}  // namespace Quorvane::Advertisements::Mediation
