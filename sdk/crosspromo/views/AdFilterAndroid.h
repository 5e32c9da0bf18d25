#pragma once
#include <set>

#include "sdk/crosspromo/core/IAdFilter.h"

namespace Quorvane::CrossPromo::Android {

/// Keeps apps that are installed already from being offered.
class AdFilterAndroid : public IAdFilter {
public:
    void Initialize() override {}
    void Deinitialize() override {}
    /// Never asked: `IsTargetAppNotInstalled` decides.
    bool CanShowAd(const AdFilterArgs&) override { return false; }
    std::string GetIosSchema(const AdFilterArgs&) override { return ""; }
    /// True also when the phone can't tell.
    bool IsTargetAppNotInstalled(const AdFilterArgs& args) override;
    void AddToFilter(const AdFilterArgs& args) override { AdditionalFilter.insert(args); }

private:
    /// By all fields; the identifiers alone are not enough here.
    struct Order {
        bool operator()(const AdFilterArgs& a, const AdFilterArgs& b) const;
    };

    std::set<AdFilterArgs, Order> AdditionalFilter;
};

}  // namespace Quorvane::CrossPromo::Android
