#pragma once
#include <optional>
#include <set>
#include <string>

namespace Quorvane::CrossPromo {

/// Addresses that could not be called for want of a connection, to be called later in this run.
class CachedRequests {
public:
    static constexpr size_t Size = 15;  ///< what comes on top is dropped

    void AddRequest(const std::string& url) {
        if (requests.size() < Size) requests.insert(url);
    }
    void Forget(const std::string& url) { requests.erase(url); }
    /// Takes one out; nothing when none is left.
    std::optional<std::string> ConsumeRequest() {
        if (requests.empty()) return {};
        return std::move(requests.extract(requests.begin()).value());
    }

private:
    std::set<std::string> requests;
};

}  // namespace Quorvane::CrossPromo
