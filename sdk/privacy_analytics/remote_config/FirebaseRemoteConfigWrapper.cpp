/*
 * Finds an implementation of the remote values through the type descriptions and keeps one
 * instance for all callers, so this code names no platform class.
 */
#include "sdk/privacy_analytics/remote_config/FirebaseRemoteConfigWrapper.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Firebase {

const std::shared_ptr<IFirebaseRemoteConfig>& FirebaseRemoteConfigWrapper::FirebaseRemoteConfig() {
    if (!firebaseRemoteConfig) {
        const auto types = ReflectionUtility::GetInheritingTypes(engine::Types::Of<IFirebaseRemoteConfig>());
        // Nothing is stored before the throw, so the next call searches again.
        if (types.empty()) throw std::runtime_error("No Firebase Remote Config implementation found.");
        // Among several implementations the first in the list is taken; the others are not created
        // here.
        firebaseRemoteConfig = types.front()->Create<IFirebaseRemoteConfig>();
        Log::InfoFormat("Created: {0}", types.front()->name);
    }
    return firebaseRemoteConfig;
}

DESCRIBE(IFirebaseRemoteConfig) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Firebase
