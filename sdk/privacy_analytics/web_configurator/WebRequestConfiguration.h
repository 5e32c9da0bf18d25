#pragma once
#include <string>

namespace Quorvane::WebConfigurator::Configuration {

/// The maker's configuration server. The paths follow its address as they are.
struct WebRequestConfiguration {
    std::string requestUrl;  ///< "https://…/api/v1/"
    std::string getDiffEndpoint = "runtime/get-diff";
    std::string getDiffByNameEndpoint = "runtime/get-diff-by-name";
    std::string cancelExperimentDiffDistributionEndpoint = "runtime/cancel-diff-distribution";
    int timeoutSeconds = 10;
};

}  // namespace Quorvane::WebConfigurator::Configuration
