/*
 * Holds the two misuse warnings of the CoreService template outside it, so its header needs no
 * logging, and describes the base interfaces of services. A warned call changes nothing in the
 * service.
 */
#include "sdk/foundation/core/CoreService.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane {

void detail::WarnOfStart(const engine::Object& service) {
    Log::WarningFormat("Cannot initialize service of type '{0}'. It's already initialized.",
                       service.GetType().fullName);
}
void detail::WarnOfStop(const engine::Object& service) {
    Log::WarningFormat("Cannot deinitialize service of type '{0}'. It is not initialized.", service.GetType().fullName);
}

DESCRIBE(ICoreServiceBase) {
    IS_INTERFACE;
}
DESCRIBE(ICoreService, ICoreServiceBase) {
    IS_INTERFACE;
}

}  // namespace Quorvane
