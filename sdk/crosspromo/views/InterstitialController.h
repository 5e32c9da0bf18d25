/*
 * Ties the shared fullscreen handling to the interstitial unit and registers the controller for
 * static callbacks between Initialize and Deinitialize.
 */
#pragma once
#include "sdk/crosspromo/views/FullscreenAdController.h"

namespace Quorvane::CrossPromo {

class InterstitialController : public FullscreenAdController {
public:
    InterstitialController() : FullscreenAdController("interstitial") {}

    AdUnit SupportedAdUnit() const override { return AdUnit::Interstitial; }
    void Initialize() override { controller.store(weak_from_this()); }
    void Deinitialize() override;
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override;

    /// For the web-view library, on its thread.
    static void HandleAdEvent(const std::string& adId, const std::string& eventId, const std::string& data);

private:
    // Current is just a type, so this unit needs its own variable to be told apart from other
    // fullscreen units.
    static inline Current controller;
};

}  // namespace Quorvane::CrossPromo
