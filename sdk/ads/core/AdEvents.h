#pragma once

/// What the ad units tell each other through AdvertisementsService::RaiseEvent.
namespace Quorvane::Advertisements::Events {

struct IAdEvent {};
struct FullscreenAdShownEvent : IAdEvent {};
struct FullscreenAdHiddenEvent : IAdEvent {};

/// Of a controller that wants to hear of an event; it hears of every one.
template <class AdEvent>
class IAdEventHandler {
public:
    virtual ~IAdEventHandler() = default;
    virtual void OnAdEvent(AdEvent adEvent) = 0;
};

}  // namespace Quorvane::Advertisements::Events
