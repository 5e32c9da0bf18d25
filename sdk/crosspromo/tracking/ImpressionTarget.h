#pragma once
#include "sdk/crosspromo/tracking/IImpressionTarget.h"

namespace Quorvane::CrossPromo {

/// Calls the addresses of an impression one after the other. It is reported when at least one has heard of it.
class ImpressionTarget : public IImpressionTarget {
public:
    void Initialize() override {}
    void Deinitialize() override {}
    engine::Task<bool> ExecuteImpression(AdUnit adUnit, std::shared_ptr<IAdInfo> adInfo) override;
    engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo> adInfo,
                                         std::vector<std::string> impressionEndpoints) override;
    engine::Task<bool> ExecuteImpression(std::shared_ptr<IAdInfo> adInfo, std::vector<std::string> impressionEndpoints,
                                         bool processUrls) override;

protected:
    /// Whether the address has heard of it. Throws nothing: the others shall be called, too.
    virtual engine::Task<bool> Call(std::string url) = 0;

private:
    engine::Task<bool> CallAll(std::vector<std::string> urls);
};

}  // namespace Quorvane::CrossPromo
