#include "sdk/ads/legacy/TQSDK.h"

#include "sdk/ads/core/IAdImpressionInfo.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"

namespace Halvorn::DozirIzurav {

namespace {
class ImmersiveImpression final : public Quorvane::Advertisements::IAdImpressionInfo {
public:
    explicit ImmersiveImpression(double revenue) : revenue(revenue) {}

    std::string Mediation() const override { return "MainMediation"; }
    std::string AdNetwork() const override { return "admob"; }
    std::string AdFormat() const override { return "immersive"; }
    std::string AdUnitId() const override { return "immersive"; }
    std::string Placement() const override { return "immersive"; }
    double Revenue() const override { return revenue; }

private:
    const double revenue;
};
}  // namespace

void TQSDK::TrackImmersiveAd(int64_t adValue) {
    auto* reports = Core::GetService<Quorvane::BusinessLogic::IBusinessLogicService>();
    if (adValue >= 1 && reports) reports->TrackCustomAdImpression(ImmersiveImpression(double(adValue) / 1e6));
}

}  // namespace Halvorn::DozirIzurav
