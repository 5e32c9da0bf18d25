#pragma once
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSource.h"

namespace Quorvane::BusinessLogic {

/// Tells the attribution service which versions of the SDK's modules the app has.
class BusinessLogicAttributionAdditionalDataSource : public Attribution::IAttributionAdditionalDataSource {
public:
    bool Enabled() const override { return true; }
    void Initialize() override {}
    engine::Task<std::optional<AdditionalData>> GetAdditionalDataAsync() override { co_return GetAdditionalData(); }

    static AdditionalData GetAdditionalData();
};

}  // namespace Quorvane::BusinessLogic
