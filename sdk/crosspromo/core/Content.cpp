/*
 * Builds a creative from a host page and a video, keeps both under fixed keys in one map, and
 * answers questions about it from the page's own description.
 */
#include "sdk/crosspromo/core/Content.h"

namespace Quorvane::CrossPromo {

Content::Content(std::shared_ptr<Asset> host, std::shared_ptr<Asset> video) {
    Assets[HtmlAssetKey] = std::move(host);
    Assets[VideoAssetKey] = std::move(video);
}

static std::shared_ptr<Asset> Find(const Content& content, const char* key) {
    const auto* found = content.Assets.Find(key);
    return found ? *found : nullptr;
}

std::shared_ptr<Asset> Content::HtmlAsset() const {
    return Find(*this, HtmlAssetKey);
}
std::shared_ptr<Asset> Content::VideoAsset() const {
    return Find(*this, VideoAssetKey);
}

bool Content::IsSplitAd() const {
    const auto host = HtmlAsset();
    return host && host->AssetInfo && host->AssetInfo->isSplitScreen;
}

bool Content::IsMoreGames() const {
    const auto host = HtmlAsset();
    return host && host->AssetInfo && host->AssetInfo->isMoreGames;
}

// A page without an address fails even beside a good video. A split-screen or more-games page
// suffices alone; any other creative needs a video with an address.
bool Content::IsValid() const {
    const auto host = HtmlAsset(), video = VideoAsset();
    if (host && host->RemoteUri.empty()) return false;
    return (host && (IsSplitAd() || IsMoreGames())) || (video && !video->RemoteUri.empty());
}

}  // namespace Quorvane::CrossPromo
