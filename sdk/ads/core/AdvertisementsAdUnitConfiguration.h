#pragma once
#include <string>

namespace Quorvane::Advertisements::Configuration {

/// Settings of one ad unit.
struct AdvertisementsAdUnitConfiguration {
    std::string adUnitName;        ///< for display
    std::string adUnitResultType;  ///< short name of the result type, "IBannerAdResult": the unit is found by it
    std::string selectorType = "Quorvane.Advertisements.Selectors.PatternSelector`1";
    bool autoPrepare = true;               ///< right after the start
    bool autoPrepareOnFinished = true;     ///< after every show; `autoPrepare` brings it, too
    bool autoRetryOnPrepareFailed = true;  ///< after a growing delay

    bool AutoPrepareOnFinished() const { return autoPrepare || autoPrepareOnFinished; }
    bool AutoPrepareOnPrepareFailed() const { return autoRetryOnPrepareFailed; }
};

}  // namespace Quorvane::Advertisements::Configuration
