#pragma once
#include <optional>

#include "sdk/privacy_analytics/social_network/FacebookAccessToken.h"

namespace Quorvane::Plugins::Social {

/// Outcome of a log-in through the older social plug-ins.
struct FacebookLoginResult {
    std::optional<FacebookAccessToken> accessToken;
};

}  // namespace Quorvane::Plugins::Social
