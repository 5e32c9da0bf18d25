/*
 * Describes the two older service names to the engine as interfaces and marks both as obsolete,
 * with no behaviour of their own.
 */
#include "sdk/foundation/localization/ObsoleteLocale.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

namespace Quorvane::Localization {

DESCRIBE(ILocaleService, ILocalizationService) {
    IS_INTERFACE;
    MARK(ObsoleteAttribute());
}
DESCRIBE(LocaleService, ILocaleService) {
    IS_INTERFACE;
    MARK(ObsoleteAttribute());
}

}  // namespace Quorvane::Localization
