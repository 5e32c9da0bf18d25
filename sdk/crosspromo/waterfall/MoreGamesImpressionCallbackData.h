#pragma once
#include <string>
#include <vector>

namespace Quorvane::CrossPromo {

/// What the page with all other apps tells when some of them have been seen.
struct MoreGamesImpressionCallbackData {
    std::string type;
    std::vector<std::string> platformIds;  ///< bundle ids of these apps
};

}  // namespace Quorvane::CrossPromo
