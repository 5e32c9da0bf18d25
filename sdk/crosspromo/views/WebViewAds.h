#pragma once
#include <map>
#include <mutex>

#include "engine/math/Guid.h"
#include "sdk/crosspromo/core/AdData.h"
#include "sdk/crosspromo/core/DisplayedAdInfo.h"

namespace Quorvane::CrossPromo {

/// The ads of one unit by their ids, until the web-view library has done with them. Any thread.
/// Many are made ready and never shown: those go as soon as nobody else holds them.
template <class Ad>
class WebViewAds {
public:
    void Add(std::shared_ptr<Ad> ad) {
        std::lock_guard guard(lock);
        std::erase_if(ads, [](const auto& one) { return one.second.use_count() == 1 && !one.second->IsOpen(); });
        ads[ad->Identifier()] = ad;
    }
    /// Null without one.
    std::shared_ptr<Ad> Find(const std::string& id) const {
        std::lock_guard guard(lock);
        const auto found = ads.find(id);
        return found == ads.end() ? nullptr : found->second;
    }
    /// False without one.
    bool Remove(const std::string& id) {
        std::lock_guard guard(lock);
        return ads.erase(id) > 0;
    }

private:
    mutable std::mutex lock;
    std::map<std::string, std::shared_ptr<Ad>> ads;
};

/// A new showing of the ad's current creative.
template <class Ad>
std::shared_ptr<Ad> MakeWebViewAd(const std::shared_ptr<AdData>& adData, const std::string& placement) {
    const auto path = [](const std::shared_ptr<Asset>& asset) { return asset ? asset->LocalUri : ""; };
    const Content* content = adData->CurrentContent();
    return std::make_shared<Ad>(engine::NewGuid(), path(content->HtmlAsset()), path(content->VideoAsset()),
                                DisplayedAdInfo::FromAdData(adData, placement));
}

}  // namespace Quorvane::CrossPromo
