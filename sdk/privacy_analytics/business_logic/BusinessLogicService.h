#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/business_logic/IBusinessLogicService.h"

namespace Quorvane::BusinessLogic {

/// Takes reports; the rules that turn them into events for campaigns are not there yet.
class BusinessLogicService : public CoreService<IBusinessLogicService> {
public:
    void TrackCustomAdImpression(const Advertisements::IAdImpressionInfo&) override {}
    void TrackCustomPurchase(double, const std::string&, const std::string&) override {}

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::BusinessLogic
