/*
 * Registers the controller of the banner unit in a static weak pointer, so that code without an
 * instance, such as a static event handler, can find it. Initialize puts the pointer in and
 * Deinitialize empties it.
 */
#pragma once
#include "engine/core/Static.h"
#include "sdk/crosspromo/core/AdUnitControllerBase.h"
#include "sdk/crosspromo/views/Banner.h"
#include "sdk/crosspromo/views/WebViewAds.h"

namespace Quorvane::CrossPromo {

class BannerController : public AdUnitControllerBase, public std::enable_shared_from_this<BannerController> {
public:
    AdUnit SupportedAdUnit() const override { return AdUnit::Banner; }
    // The object must already be owned by a shared_ptr, else weak_from_this is empty and nothing
    // is registered. Being weak, the pointer doesn't keep the controller alive.
    void Initialize() override { controller.store(weak_from_this()); }
    void Deinitialize() override { controller.store({}); }
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override;
    /// Leaves videos out.
    void SetWaterfallsData(std::vector<WaterfallEntry> entries) override;

    /// For the web-view library, on its thread.
    static void HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);

private:
    void OnAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);

    static inline engine::Static<std::atomic<std::weak_ptr<BannerController>>> controller;  ///< the initialized one

    WebViewAds<Banner> banners;
};

}  // namespace Quorvane::CrossPromo
