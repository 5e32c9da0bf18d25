#pragma once
#include <string>
#include <vector>

namespace Quorvane::CrossPromo {

/// What a full-screen page tells of one app on it.
struct WebEventData {
    std::vector<std::string> links;  ///< to be called for the click or the impression
    std::string platformId;          ///< the app
};

/// The apps that a full-screen page has shown.
struct WebAppImpressEvent {
    std::vector<WebEventData> data;
};

}  // namespace Quorvane::CrossPromo
