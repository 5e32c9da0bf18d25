#pragma once
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSourceWithTimeout.h"

namespace Quorvane::WebConfigurator {

/// Adds the diff in force to the report of an install. Waits until the first one of this run has been applied.
class WebConfiguratorAttributionAdditionalDataSource : public Attribution::IAttributionAdditionalDataSourceWithTimeout {
public:
    bool Enabled() const override { return IsEnabled(); }
    void Initialize() override {}
    engine::Task<std::optional<AdditionalData>> GetAdditionalDataAsync() override;
    /// The report is out with this; the player then stays out of another experiment that the next diff would bring.
    std::optional<AdditionalData> GetAdditionalDataAfterTimeout() override;

protected:
    /// Whether the SDK takes its patches from the configuration server.
    virtual bool IsEnabled() const;
};

}  // namespace Quorvane::WebConfigurator
