#pragma once
#include <string>

namespace Quorvane::Plugins::PushNotifications {

/// A push notification as the older plug-in interface hands it over.
struct Push {
    std::string text, additionalData, when, type;
};

}  // namespace Quorvane::Plugins::PushNotifications
