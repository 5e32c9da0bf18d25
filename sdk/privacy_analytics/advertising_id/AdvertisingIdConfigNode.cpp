#include "sdk/privacy_analytics/advertising_id/AdvertisingIdConfigNode.h"

#include <random>

#include "engine/core/Describe.h"
#include "engine/math/Random.h"

namespace Quorvane::AdvertisingId::Configuration {

AdvertisingIdConfigNode::AdvertisingIdConfigNode() : editorAdvertisingId("xxxxxxxx-xxxx-4xxx-8xxx-xxxxxxxxxxxx") {
    engine::Random random{std::random_device()()};
    for (char& place : editorAdvertisingId)
        if (place == 'x') place = "0123456789abcdef"[random.Range(0, 16)];
}

DESCRIBE(AdvertisingIdConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(maskAdvertisingIdConsentValueWhenNotRequired, editorAdvertisingIdConsentStatus, editorAdvertisingId);
}

}  // namespace Quorvane::AdvertisingId::Configuration
