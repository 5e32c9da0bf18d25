#pragma once
#include <optional>
#include <string>

#include "sdk/crosspromo/core/AssetInfo.h"

namespace Quorvane::CrossPromo {

/// One creative file. Shared by all who show or download it; main thread only.
struct Asset {
    std::string LocalUri;  ///< path of the downloaded file; empty until it is there
    std::string RemoteUri;
    std::optional<CrossPromo::AssetInfo> AssetInfo;
};

}  // namespace Quorvane::CrossPromo
