/*
 * Takes clicks and impressions for one app of an ad at a time, each with that app's own list of
 * endpoints.
 */
#pragma once
#include <string>
#include <vector>

namespace Quorvane::CrossPromo {

/// An ad with several apps.
class ISplitAd {
public:
    virtual ~ISplitAd() = default;
    virtual void Click(const std::string& appId, const std::vector<std::string>& clickEndpoints) = 0;
    virtual void Impress(const std::string& appId, const std::vector<std::string>& impressionEndpoints) = 0;
};

}  // namespace Quorvane::CrossPromo
