#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::TikTokAppEvents {

/// Sent by name.
enum class TikTokStandardEventName {
    ACHIEVE_LEVEL, ADD_PAYMENT_INFO, COMPLETE_TUTORIAL, CREATE_GROUP, CREATE_ROLE, GENERATE_LEAD, IN_APP_AD_CLICK,
    IN_APP_AD_IMPR, INSTALL_APP, JOIN_GROUP, LAUNCH_APP, LOGIN, RATE, REGISTRATION, SEARCH, SPEND_CREDITS, START_TRIAL,
    SUBSCRIBE, IMPRESSION_LEVEL_AD_REVENUE, UNLOCK_ACHIEVEMENT
};

/// App events for the campaigns of the network of short videos.
class ITikTokAppEventsService : public ICoreService {
public:
    using OptionalText = std::optional<std::string>;

    virtual bool SdkInitialized() const = 0;
    virtual void TrackCustomEvent(const std::string& eventName, const OptionalText& eventId = {},
                                  const std::optional<engine::Map<std::string, std::string>>& parameters = {}) = 0;
    virtual void TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId = {}) = 0;
};

}  // namespace Quorvane::TikTokAppEvents
