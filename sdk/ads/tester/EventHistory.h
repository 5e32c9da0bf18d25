#pragma once
#include "sdk/privacy_analytics/business_logic/EventHistory.h"

namespace Quorvane::Advertisements::Selectors {

/// The last events of a selector, for its panel. Held by a shared_ptr.
class EventHistory : public BusinessLogic::EventHistory {
public:
    /// The name is shown as it is.
    explicit EventHistory(const std::string& name) : BusinessLogic::EventHistory(name, name) {}
};

}  // namespace Quorvane::Advertisements::Selectors
