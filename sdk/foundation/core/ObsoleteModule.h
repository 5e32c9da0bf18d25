#pragma once
#include "engine/core/Describe.h"
#include "sdk/foundation/core/ServiceAttributes.h"

/// Services were called modules once. A dependency on one of the old names means the service of today.
#define OBSOLETE_MODULE(Module, Service) \
    class Module : public Service {};    \
    DESCRIBE(Module, Service) {          \
        IS_INTERFACE;                    \
        MARK(ObsoleteAttribute());       \
    }                                    \
    static_assert(true)
