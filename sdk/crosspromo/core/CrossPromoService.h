#pragma once
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::CrossPromo {

/// Offers the maker's other apps. It has none to offer yet.
class CrossPromoService : public CoreService<> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

}  // namespace Quorvane::CrossPromo
