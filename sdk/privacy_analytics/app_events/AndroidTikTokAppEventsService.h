/*
 * Fills in the platform's part of TikTokAppEventsService by calls to Java, and gives outsiders the
 * two events that tell how the start has ended.
 */
#pragma once
#include "sdk/privacy_analytics/app_events/AndroidTikTokEventsProxy.h"
#include "sdk/privacy_analytics/app_events/TikTokAppEventsService.h"

namespace Quorvane::TikTokAppEvents::Android {

/// Speaks to the phone's library, which takes events also before it has started.
class AndroidTikTokAppEventsService : public TikTokAppEventsService {
public:
    engine::Event<int, std::string>& SDKInitializationFailed() { return eventsProxy->SDKInitializationFailed; }
    // The same event object the service itself subscribes to; the reference holds as long as the
    // proxy lives.
    engine::Event<>& SDKInitializationSucceeded() { return eventsProxy->SDKInitializationSucceeded; }

    void TrackCustomEvent(const std::string& eventName, const OptionalText& eventId = {},
                          const std::optional<Parameters>& parameters = {}) override;
    void TrackStandardEvent(TikTokStandardEventName eventName, const OptionalText& eventId = {}) override;

protected:
    void CreateTikTokConfig(const TikTokConfigData& data) override;
    void DisableTrack() override;
    void Identify(const std::string& userIdentifier) override;
    void InitializeSDKNative() override;
    void Logout() override;
    void StartTrack() override;

private:
    void HandleSuccess();
    void HandleFailure(int code, std::string message);
    void StopListening();

    // Must be owned by a shared_ptr: MakeListener takes weak_from_this, which would be empty for a
    // plain member, and no report would get through.
    const std::shared_ptr<AndroidTikTokEventsProxy> eventsProxy = std::make_shared<AndroidTikTokEventsProxy>();
};

}  // namespace Quorvane::TikTokAppEvents::Android
