/*
 * Answers questions about picture quality: high quality is reported as on, and the memory checks
 * compare the device's megabytes with fixed limits.
 */
#pragma once
#include "engine/device/Device.h"
#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

/// The quality level of the picture.
class QualityManager : public Utils::SceneSingleton<QualityManager> {
public:
    static inline engine::Static<engine::Event<bool>> QualityChangeEvent;  ///< high quality is on

    bool disableFogIfLQ = false;

    static bool HqEnabled() { return true; }
    // Looks at memory alone, not at the platform: 4608 MB gives true, 4609 false.
    static bool IsAndroidWithRam4GB() { return engine::Device::facts.memoryMb < 4609; }
    static bool IsAndroidWithRam6GB() { return engine::Device::facts.memoryMb < 6913; }
};
