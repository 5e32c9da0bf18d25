/*
 * Describes the consent settings to the engine: the node holds a list, and each entry ties a kind
 * of consent to its view.
 */
#include "sdk/privacy_analytics/consent/ConsentConfigNode.h"

#include "engine/core/Describe.h"

namespace Quorvane::Privacy::Configuration {

DESCRIBE(ConsentTypeViewConfiguration) {
    FIELDS(consentType, consentViewTypeName, askForConsentAutomatically);
}
DESCRIBE(ConsentConfigNode, Quorvane::Config::ConfigNode) {
    FIELDS(consentTypeViewConfigurations);
}

}  // namespace Quorvane::Privacy::Configuration
