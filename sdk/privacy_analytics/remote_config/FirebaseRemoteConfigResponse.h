#pragma once
#include <string>

#include "engine/core/Containers.h"

namespace Quorvane::Firebase {

/// Remote values as a record.
struct FirebaseRemoteConfigResponse {
    engine::Map<std::string, std::string> entries;
};

}  // namespace Quorvane::Firebase
