#pragma once
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/app_events/ITikTokAppEventsService.h"

namespace Quorvane::TikTokAppEvents::Android {

/// Hands the events to the phone's library, which takes them also before it has started.
class AndroidTikTokAppEventsService : public CoreService<ITikTokAppEventsService> {
public:
    bool SdkInitialized() const override { return false; }
    void TrackCustomEvent(const std::string& eventName, const OptionalText& eventId,
                          const std::optional<engine::Map<std::string, std::string>>& parameters) override;
    void TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId) override;

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::TikTokAppEvents::Android
