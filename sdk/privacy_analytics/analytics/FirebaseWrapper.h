#pragma once
#include <memory>

#include "engine/core/Static.h"
#include "sdk/privacy_analytics/analytics/IFirebase.h"

namespace Quorvane::Firebase {

/// Holds the phone's analytics.
class FirebaseWrapper {
public:
    /// Makes the first described class that implements IFirebase on first use. Throws std::runtime_error without one.
    static const std::shared_ptr<IFirebase>& Firebase();

private:
    static inline engine::Static<std::shared_ptr<IFirebase>> firebase;
};

}  // namespace Quorvane::Firebase
