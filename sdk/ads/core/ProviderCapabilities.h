#pragma once
#include <string>

/// What a provider class may be or do besides IAdUnitProvider.
namespace Quorvane::Advertisements {

/// Mark of ads through the mediation. A unit loads at most the one class that the settings choose.
class IMediationProvider {
public:
    virtual ~IMediationProvider() = default;
};

/// Mark of test providers; they are loaded only when the settings say so.
class IDummyProvider {
public:
    virtual ~IDummyProvider() = default;
};

class IBiddingProvider {
public:
    virtual ~IBiddingProvider() = default;
    virtual void SetBidFloor(double bidFloor, const std::string& bidCurrency) = 0;
};

class IHideableAdProvider {
public:
    virtual ~IHideableAdProvider() = default;
    virtual void Hide() = 0;
};

class IDestroyableAdProvider {
public:
    virtual ~IDestroyableAdProvider() = default;
    virtual void Destroy() = 0;
};

class IPlacementCap {
public:
    virtual ~IPlacementCap() = default;
    /// This placement has had its share of ads.
    virtual bool IsCapped(const std::string& placement) const = 0;
};

}  // namespace Quorvane::Advertisements
