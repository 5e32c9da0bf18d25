/*
 * Keeps one ad impression as its own copies of the texts and the revenue, so it does not depend on
 * the life of the object it was read from. There are no setters, and the getters return copies, so
 * a caller cannot change the record through them.
 */
#pragma once
#include "sdk/ads/core/IAdImpressionInfo.h"

namespace Quorvane::Advertisements {

/// A record that can be kept and taken to another thread.
class AdImpressionInfo : public IAdImpressionInfo {
public:
    // Five of the six arguments are strings, so a swapped pair still compiles. Their order differs
    // from that of the fields: placement comes second here and last among the strings there.
    AdImpressionInfo(std::string mediation, std::string placement, double revenue, std::string adNetwork,
                     std::string adFormat, std::string adUnitId)
        : mediation(std::move(mediation)),
          adNetwork(std::move(adNetwork)),
          adFormat(std::move(adFormat)),
          adUnitId(std::move(adUnitId)),
          placement(std::move(placement)),
          revenue(revenue) {}
    // Reads each value through the interface, so the source can be of another class.
    explicit AdImpressionInfo(const IAdImpressionInfo& other)
        : AdImpressionInfo(other.Mediation(), other.Placement(), other.Revenue(), other.AdNetwork(), other.AdFormat(),
                           other.AdUnitId()) {}

    std::string Mediation() const override { return mediation; }
    std::string AdNetwork() const override { return adNetwork; }
    std::string AdFormat() const override { return adFormat; }
    std::string AdUnitId() const override { return adUnitId; }
    std::string Placement() const override { return placement; }
    double Revenue() const override { return revenue; }

private:
    std::string mediation, adNetwork, adFormat, adUnitId, placement;
    double revenue;
};

}  // namespace Quorvane::Advertisements
