#pragma once
#include <memory>

#include "engine/core/Containers.h"
#include "sdk/crosspromo/core/Asset.h"

namespace Quorvane::CrossPromo {

/// One creative of a promoted app: a page and what it shows.
class Content {
public:
    static constexpr const char* HtmlAssetKey = "Html";
    static constexpr const char* VideoAssetKey = "video";

    engine::Map<std::string, std::shared_ptr<Asset>> Assets;

    Content() = default;
    /// Either may be null.
    Content(std::shared_ptr<Asset> host, std::shared_ptr<Asset> video);

    std::shared_ptr<Asset> HtmlAsset() const;   ///< the host page; may be null
    std::shared_ptr<Asset> VideoAsset() const;  ///< video or picture; may be null
    bool IsSplitAd() const;
    bool IsMoreGames() const;
    /// Whether the server gave all files that it needs.
    bool IsValid() const;
};

}  // namespace Quorvane::CrossPromo
