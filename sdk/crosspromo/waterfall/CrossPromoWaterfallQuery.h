#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Quorvane::CrossPromo::WaterfallSource {

/// What the client tells of itself when it asks for ads. Absent fields are sent as null.
struct CrossPromoWaterfallQuery {
    struct Resolution {
        int32_t width = 0, height = 0;  ///< pixels
    };

    std::string productId;  ///< this app
    std::optional<std::string> queueName;
    std::string idfa;
    std::optional<std::string> idfv;
    std::string gaid;  ///< the same advertising id as `idfa`
    std::string userCountry, userRegion;
    Resolution resolution;
    std::string osType;
    std::optional<std::string> osVersion;
    int32_t deviceMemory = 0;
    std::optional<std::string> userAgent;
    std::vector<std::string> supportedClickTargets, adUnits;
    std::string deviceModel;

    /// All but the queue, the units and the version of the system.
    static CrossPromoWaterfallQuery FromDevice(const std::string& appId, const std::string& advertisingId,
                                               const std::optional<std::string>& idfv);
};

}  // namespace Quorvane::CrossPromo::WaterfallSource
