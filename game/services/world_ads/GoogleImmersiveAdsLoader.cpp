/*
 * Shares one ad loader among several placements by keeping them in a queue. Load adds an entry and
 * sends a request; every answer, ad or failure, goes to the first placement still there.
 */
#include "game/services/world_ads/GoogleImmersiveAdsLoader.h"

#include "game/services/world_ads/GoogleImmersiveAdsPlacement.h"
#include "sdk/ads/legacy/TQSDK.h"

using namespace engine;

GoogleImmersiveAdsLoader::GoogleImmersiveAdsLoader(const std::string& adUnitID, ImmersiveKind kind, int width,
                                                   int height)
    : loader(adUnitID, kind, width, height) {
    loader.Loaded.Subscribe(this, &GoogleImmersiveAdsLoader::Loaded);
    loader.LoadFailed.Subscribe(this, &GoogleImmersiveAdsLoader::LoadFailed);
    loader.Clicked.Subscribe(this, &GoogleImmersiveAdsLoader::TellClick);
    loader.Paid.Subscribe(this, &GoogleImmersiveAdsLoader::Paid);
}

void GoogleImmersiveAdsLoader::Load(GoogleImmersiveAdsPlacement* placement) {
    // Queued before the request, so that even an immediate answer finds its placement.
    waiting.emplace_back(placement);
    loader.Load();
}

void GoogleImmersiveAdsLoader::Forget(GoogleImmersiveAdsPlacement* placement) {
    // The request already sent isn't recalled. Its answer goes to the next in the queue, and an ad
    // that finds nobody waiting is destroyed in Loaded.
    std::erase(waiting, placement);
}

GoogleImmersiveAdsPlacement* GoogleImmersiveAdsLoader::TakeNext() {
    while (!waiting.empty()) {
        GoogleImmersiveAdsPlacement* next = waiting.front();
        waiting.pop_front();
        // Entries whose reference has become empty are skipped without using up the answer.
        if (next) return next;
    }
    return nullptr;
}

void GoogleImmersiveAdsLoader::Loaded(Ref<ImmersiveAd> ad) {
    if (auto* placement = TakeNext())
        placement->AdLoaderInGameAdLoaded(ad);
    else
        ad->Destroy();
}
void GoogleImmersiveAdsLoader::LoadFailed(std::string) {
    if (auto* placement = TakeNext()) placement->AdLoaderInGameAdLoadFailed();
}
void GoogleImmersiveAdsLoader::Paid(int64_t micros, std::string) {
    // Only the amount is reported; the currency is dropped.
    Halvorn::DozirIzurav::TQSDK::TrackImmersiveAd(micros);
}
