#pragma once
#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/lsan_interface.h>
#endif

#include "engine/device/Device.h"
#include "engine/render/Render.h"

/// A graphics device without a display, for tests that look at pictures. Opening takes a second: share one.
class OffscreenDevice {
public:
    OffscreenDevice() {
        // What the driver loses at its end is not ours.
#if defined(__SANITIZE_ADDRESS__)
        __lsan_disable();
#endif
        isOpen = engine::Render::Open(engine::Render::Start::Offscreen);
    }
    ~OffscreenDevice() {
        engine::Render::Close();
#if defined(__SANITIZE_ADDRESS__)
        __lsan_enable();
#endif
    }

    bool isOpen;
};
