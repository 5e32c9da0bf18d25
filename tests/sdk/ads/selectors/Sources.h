/*
 * Scripted providers that differ in the interfaces they add, by which a selector can tell
 * mediation, bidding and own ads apart; they keep what the selector sets, so tests can read it.
 */
#pragma once
#include "engine/text/Format.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "tests/sdk/ads/core/ScriptedAds.h"

/// Where ads come from, one class for each kind of provider.
namespace Sources {

using namespace Quorvane::Advertisements;

struct Mediation : ScriptedProvider {
    double revenue = 0;

    double ExpectedRevenue() override { return revenue; }
};

struct Bidding : Mediation, IBiddingProvider {
    std::string floor;

    void SetBidFloor(double bidFloor, const std::string& bidCurrency) override {
        floor = engine::Format("{0} {1}", bidFloor, bidCurrency);
    }
};

struct OwnAds : ScriptedProvider, ICrossPromoProvider {
    std::string reason;  ///< for the tracking address
    bool isOffline = false;

    void AddTrackingParameter(const std::string& key, const std::string& value) override {
        // Another key overwrites the reason, so a test that expects a certain reason notices it.
        reason = key == "af_sub3" ? value : "another key";
    }
    bool IsOfflineFill() const override { return isOffline; }
};

}  // namespace Sources
