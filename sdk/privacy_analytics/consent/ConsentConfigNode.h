#pragma once
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"

namespace Quorvane::Privacy::Configuration {

/// Which view asks for a kind.
struct ConsentTypeViewConfiguration {
    ConsentType consentType = ConsentType::None;
    std::string consentViewTypeName;          ///< full name of the class; empty: nobody asks
    bool askForConsentAutomatically = false;  ///< once, when the service starts
};

class ConsentConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "consent";

    std::vector<ConsentTypeViewConfiguration> consentTypeViewConfigurations;

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::Privacy::Configuration
