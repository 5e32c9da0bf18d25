#pragma once
#include <string>

namespace Quorvane::Privacy::Usercentrics {

/// Where the user is: codes, or an error.
struct UsercentricsLocalizationResult {
    std::string countryCode, regionCode;
    std::string error;

    UsercentricsLocalizationResult() = default;
    UsercentricsLocalizationResult(std::string countryCode, std::string regionCode)
        : countryCode(std::move(countryCode)), regionCode(std::move(regionCode)) {}
    explicit UsercentricsLocalizationResult(std::string error) : error(std::move(error)) {}
};

}  // namespace Quorvane::Privacy::Usercentrics
