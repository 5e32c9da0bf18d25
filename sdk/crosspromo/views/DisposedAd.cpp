/*
 * Raises a std::logic_error through Exceptions::Throw, which may return, so callers must leave by
 * themselves afterwards.
 */
#include "sdk/crosspromo/views/DisposedAd.h"

#include "sdk/foundation/config/Exceptions.h"

namespace Quorvane::CrossPromo {

void ReportDisposedAd() {
    Exceptions::Throw(
        std::logic_error("This ad is disposed and should no longer be used. Request new ad through the service."));
}

}  // namespace Quorvane::CrossPromo
