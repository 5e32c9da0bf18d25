#pragma once
#include <string>
#include <vector>

namespace Quorvane::CrossPromo {

/// Makes the addresses that are called out of those that the server sent.
class ITrackingEvents {
public:
    virtual ~ITrackingEvents() = default;

    virtual std::vector<std::string> ProcessUrls(const std::vector<std::string>& urls) const = 0;
    /// Goes into every address made from now on; replaces an earlier value.
    virtual void AddParameter(const std::string& key, const std::string& value) = 0;
    virtual std::vector<std::string> Clicks() const = 0;
    virtual std::vector<std::string> Impressions() const = 0;
};

}  // namespace Quorvane::CrossPromo
