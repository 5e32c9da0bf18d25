#pragma once
#include <string>

namespace Quorvane::TikTokAppEvents {

/// What the network's library is set up with.
struct TikTokConfigData {
    std::string androidAppId, androidAccessToken, androidTiktokAppId;
    std::string iosAppId, iosAccessToken, iosTiktokAppId;
    bool enableDebugMode = false;
};

}  // namespace Quorvane::TikTokAppEvents
