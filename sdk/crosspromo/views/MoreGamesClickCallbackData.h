#pragma once
#include <string>

namespace Quorvane::CrossPromo {

/// What the page with all other apps tells when one of them has been tapped.
struct MoreGamesClickCallbackData {
    std::string type;
    std::string platformId;  ///< bundle id of the app
};

}  // namespace Quorvane::CrossPromo
