/*
 * Serves the embedded square unit: it names the unit and makes its ads, null when none is ready.
 */
#pragma once
#include "sdk/crosspromo/core/AdUnitControllerBase.h"

namespace Quorvane::CrossPromo {

class EmbeddedSquareController : public AdUnitControllerBase {
public:
    AdUnit SupportedAdUnit() const override { return AdUnit::EmbeddedSquare; }
    std::shared_ptr<IAd> GetAdForPlacement(const std::string& placement) override;
};

}  // namespace Quorvane::CrossPromo
