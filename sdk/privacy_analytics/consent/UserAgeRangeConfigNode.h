#pragma once
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"

namespace Quorvane::Privacy::UserAgeRange::Configuration {

/// How a refusal to state the age counts.
enum class NonStrictAgeResultTreatment { TreatAsUnderRequiredAge, TreatAsGeneralAudience };

/// One place where an app must know that its user is old enough.
struct UserAgeRangeRegulation {
    std::string countryCode;  ///< two letters
    std::string regionCode;   ///< "USTX"; empty: the whole country
    int requiredAge = 0;
    NonStrictAgeResultTreatment nonStrictAgeResultTreatment = NonStrictAgeResultTreatment::TreatAsUnderRequiredAge;
};

class UserAgeRangeConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "UserAgeRangeConfigNode";

    bool usePredefinedSetup = true;  ///< keep the order of the regulations; the first one that fits counts
    bool useFakeAgeSignalsManager = false;
    std::vector<UserAgeRangeRegulation> regulations{
        {"BR", "", 18, NonStrictAgeResultTreatment::TreatAsUnderRequiredAge},
        {"US", "USTX", 13, NonStrictAgeResultTreatment::TreatAsGeneralAudience}};

    std::string Key() const override { return ConfigKey; }
    /// Drops regulations without a country and brings the codes into upper case.
    bool Validate() override;
};

}  // namespace Quorvane::Privacy::UserAgeRange::Configuration
