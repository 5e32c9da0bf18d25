/*
 * Holds what units with pages over the whole screen share: the list of active ads, the flag for a
 * page on display and the handling of page events. A derived controller picks the ad data and
 * calls MakeAd, which lists the ad so that OnAdEvent can find it later.
 */
#pragma once
#include "engine/core/Static.h"
#include "sdk/crosspromo/core/AdUnitControllerBase.h"
#include "sdk/crosspromo/core/IFullscreenAdController.h"
#include "sdk/crosspromo/views/FullscreenAd.h"
#include "sdk/crosspromo/views/WebViewAds.h"

namespace Quorvane::CrossPromo {

/// A unit whose ads are pages over the whole screen.
class FullscreenAdController : public AdUnitControllerBase,
                               public IFullscreenAdController,
                               public std::enable_shared_from_this<FullscreenAdController> {
public:
    void Deinitialize() override { isCurrentlyDisplayingFullscreenAd = false; }
    bool IsCurrentlyDisplayingFullscreenAd() const override { return isCurrentlyDisplayingFullscreenAd; }

    /// On the library's thread.
    void OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);

protected:
    /// Null while it isn't initialized. Any thread.
    using Current = engine::Static<std::atomic<std::weak_ptr<FullscreenAdController>>>;

    /// The name is for the log.
    explicit FullscreenAdController(const char* unitName) : unitName(unitName) {}

    // Ad must derive from FullscreenAd, the type the list holds. The ad is listed before it is
    // returned, so it can't be shown before its events have somewhere to go.
    template <class Ad>
    std::shared_ptr<IAd> MakeAd(const std::shared_ptr<AdData>& adData, const std::string& placement) {
        const auto ad = MakeWebViewAd<Ad>(adData, placement);
        activeAds.Add(ad);
        LogCreation(*adData);
        return ad;
    }

private:
    void LogCreation(const AdData& adData) const;
    void LogMissingAd(const char* event) const;

    // The text isn't copied: it must outlive the controller, as a string literal does.
    const char* const unitName;
    WebViewAds<FullscreenAd> activeAds;
    // Atomic, because OnAdEvent writes it on the library's thread while other threads may read it.
    std::atomic<bool> isCurrentlyDisplayingFullscreenAd = false;
};

}  // namespace Quorvane::CrossPromo
