#pragma once
#include <string>

namespace Quorvane::CrossPromo {

/// What the server tells of a creative file.
struct AssetInfo {
    std::string adUnitFormat;  ///< which place and size it was made for
    std::string assetId, originalName, size;
    bool isSplitScreen = false;  ///< a page with several apps
    bool isMoreGames = false;
};

}  // namespace Quorvane::CrossPromo
