#pragma once
#include <deque>

#include "engine/outside/ImmersiveAds.h"

class GoogleImmersiveAdsPlacement;

/// Loads the ads of one unit for all its placements. The network doesn't say for whom an ad is, so requests are
/// answered in their order, each by one ad.
class GoogleImmersiveAdsLoader : public engine::Object {
public:
    engine::Event<> Clicked;

    GoogleImmersiveAdsLoader(const std::string& adUnitID, engine::ImmersiveKind kind, int width, int height);

    void Load(GoogleImmersiveAdsPlacement* placement);
    /// It wants none any more.
    void Forget(GoogleImmersiveAdsPlacement* placement);

private:
    /// Null when nobody waits.
    GoogleImmersiveAdsPlacement* TakeNext();
    void Loaded(engine::Ref<engine::ImmersiveAd> ad);
    void LoadFailed(std::string error);
    void TellClick() { Clicked.Raise(); }
    void Paid(int64_t micros, std::string currency);

    engine::ImmersiveLoader loader;
    std::deque<engine::Ref<GoogleImmersiveAdsPlacement>> waiting;
};
