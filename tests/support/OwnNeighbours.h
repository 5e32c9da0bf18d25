#pragma once
#include <algorithm>

#include "engine/core/Types.h"
#include "sdk/foundation/config/ReflectionUtility.h"

/// The SDK starts without the services above its foundation, but for those of `tested` and of the test itself, which
/// brings scripted neighbours. Before the first use of Core.
inline void BringOwnNeighbours(const std::string& tested) {
    for (const engine::Type* type : engine::Types::All())
        if (type->module.starts_with("sdk_") && !type->module.starts_with("sdk_foundation_") && type->module != tested)
            Quorvane::Utility::ReflectionUtility::TryRegisterIgnoredAssembly(type->module);
}
