/*
 * Gives a new node a random GUID as its editor identifier and describes the node's fields to the
 * engine.
 */
#include "sdk/privacy_analytics/advertising_id/AdvertisingIdConfigNode.h"

#include <random>

#include "engine/core/Describe.h"
#include "engine/math/Guid.h"

namespace Quorvane::AdvertisingId::Configuration {

AdvertisingIdConfigNode::AdvertisingIdConfigNode() {
    // Seeded from `std::random_device`, so the identifier doesn't come from a fixed seed.
    engine::Random random{std::random_device()()};
    editorAdvertisingId = engine::NewGuid(random);
}

DESCRIBE(AdvertisingIdConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(maskAdvertisingIdConsentValueWhenNotRequired, editorAdvertisingIdConsentStatus, editorAdvertisingId);
}

}  // namespace Quorvane::AdvertisingId::Configuration
