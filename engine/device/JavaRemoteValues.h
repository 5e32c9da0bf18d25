#pragma once
#include "engine/device/Java.h"

namespace engine {

/// The object in which com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper hands over its values.
/// A test gives it to the listener of that class ("FetchSucceeded", "UpdateValues").
JavaRef RemoteValues(const Map<std::string, std::string>& changed, bool isFetched = true,
                     const std::optional<std::vector<std::string>>& removed = {});

}  // namespace engine
