#pragma once
#include "sdk/privacy_analytics/attribution/IAttributionAdditionalDataSource.h"

namespace Quorvane::Attribution {

/// A source that need not hold the start back.
class IAttributionAdditionalDataSourceWithTimeout : public IAttributionAdditionalDataSource {
public:
    /// In place of an answer that did not come in time.
    virtual std::optional<AdditionalData> GetAdditionalDataAfterTimeout() = 0;
};

}  // namespace Quorvane::Attribution
