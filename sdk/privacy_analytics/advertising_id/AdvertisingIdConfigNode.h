#pragma once
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/privacy_analytics/consent/ConsentStatus.h"

namespace Quorvane::AdvertisingId::Configuration {

/// The last two describe an identifier for runs without a phone.
class AdvertisingIdConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "advertising_id";

    /// Makes a new random identifier.
    AdvertisingIdConfigNode();

    bool maskAdvertisingIdConsentValueWhenNotRequired = true;
    Privacy::ConsentStatus editorAdvertisingIdConsentStatus = Privacy::ConsentStatus::Granted;
    std::string editorAdvertisingId;  ///< a GUID

    std::string Key() const override { return ConfigKey; }
};

}  // namespace Quorvane::AdvertisingId::Configuration
