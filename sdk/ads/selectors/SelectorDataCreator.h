#pragma once
#include "sdk/crosspromo/core/SelectorData.h"

namespace Quorvane::Advertisements::Selectors {

/// The selection rules of units for which neither server nor settings have any.
struct SelectorDataCreator {
    static constexpr int DefaultTimeout = 45000;  ///< ms

    static CrossPromo::SelectorData CreateDefaultSelector();
};

}  // namespace Quorvane::Advertisements::Selectors
