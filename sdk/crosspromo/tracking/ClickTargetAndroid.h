#pragma once
#include "sdk/crosspromo/tracking/ClickTarget.h"

namespace Quorvane::CrossPromo::Android {

/// Opens what the ad asks for, else the app's page in its store, or the app itself when it is installed.
class ClickTargetAndroid : public ClickTarget {
public:
    int32_t Priority() const override { return 100; }
    engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) override;
    engine::Task<bool> ExecuteClick(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo, std::string appId,
                                    std::vector<std::string> trackingEndpoints) override;

protected:
    bool MatchStoreUrl(const std::string& url) const override;

private:
    static void OpenDestination(const IAdInfo& adInfo, const std::string& storeUrl);
};

}  // namespace Quorvane::CrossPromo::Android
