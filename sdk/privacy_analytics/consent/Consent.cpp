/*
 * Gives the consent enums their names; kinds and context flags are described as sets whose values
 * can be combined.
 */
#include "sdk/privacy_analytics/consent/Consent.h"

#include "engine/core/Describe.h"

namespace Quorvane::Privacy {

FLAGS(ConsentType, None, Legal, AdvertisingIdentifier, AgeCompliance, All);
ENUM(ConsentStatus, Unknown, Granted, Denied, Unavailable);
FLAGS(ConsentContextFlags, None, NoStrictAgeSignal);

}  // namespace Quorvane::Privacy
