#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/app_events/TikTokStandardEventName.h"

namespace Quorvane::TikTokAppEvents {

/// App events for the campaigns of the network of short videos.
class ITikTokAppEventsService : public ICoreService {
public:
    using OptionalText = std::optional<std::string>;
    using Parameters = engine::Map<std::string, std::string>;

    /// The network's library has started; events are taken before that, too.
    virtual bool SdkInitialized() const = 0;
    virtual void TrackCustomEvent(const std::string& eventName, const OptionalText& eventId = {},
                                  const std::optional<Parameters>& parameters = {}) = 0;
    virtual void TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId = {}) = 0;
};

}  // namespace Quorvane::TikTokAppEvents
