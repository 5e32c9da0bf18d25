#pragma once
#include "engine/core/Static.h"
#include "sdk/privacy_analytics/remote_config/IFirebaseRemoteConfig.h"

namespace Quorvane::Firebase {

/// Holds the phone's remote values.
class FirebaseRemoteConfigWrapper {
public:
    /// Makes the first described class that implements IFirebaseRemoteConfig on first use. Throws std::runtime_error
    /// without one.
    static const std::shared_ptr<IFirebaseRemoteConfig>& FirebaseRemoteConfig();

private:
    static inline engine::Static<std::shared_ptr<IFirebaseRemoteConfig>> firebaseRemoteConfig;
};

}  // namespace Quorvane::Firebase
