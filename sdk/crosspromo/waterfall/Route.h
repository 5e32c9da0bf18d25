#pragma once
#include <string>

#include "engine/core/Containers.h"

namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking {

/// A path with named gaps, such as "api/Whitelists/{productId}".
class Route {
public:
    std::string Pattern;
    engine::Map<std::string, std::string> Parameters;  ///< by gap with its braces: "{productId}"

    explicit Route(std::string pattern, engine::Map<std::string, std::string> parameters = {})
        : Pattern(std::move(pattern)), Parameters(std::move(parameters)) {}

    /// Throws `std::out_of_range` for a gap without a parameter.
    std::string Build() const;
    std::string ToString() const { return Build(); }
};

}  // namespace Quorvane::CrossPromo::WaterfallSource::ApiConnector::Networking
