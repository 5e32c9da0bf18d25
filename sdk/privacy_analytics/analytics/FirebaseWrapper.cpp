/*
 * Finds an `IFirebase` implementation by reflection, creates it on first use and returns that same
 * shared instance afterwards.
 */
#include "sdk/privacy_analytics/analytics/FirebaseWrapper.h"

#include <stdexcept>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Firebase {

const std::shared_ptr<IFirebase>& FirebaseWrapper::Firebase() {
    if (!firebase) {
        const auto types = ReflectionUtility::GetInheritingTypes(engine::Types::Of<IFirebase>());
        if (types.empty()) throw std::runtime_error("No Firebase implementation found.");
        // Of several implementations the first listed is taken. If creation throws, `firebase`
        // stays empty and the next call tries again.
        firebase = types.front()->Create<IFirebase>();
        Log::InfoFormat("Created: {0}", types.front()->name);
    }
    return firebase;
}

DESCRIBE(IFirebase) {
    IS_INTERFACE;
}

}  // namespace Quorvane::Firebase
