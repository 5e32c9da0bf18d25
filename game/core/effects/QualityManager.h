#pragma once
#include "engine/device/Device.h"
#include "game/core/flow/SceneSingleton.h"

/// The quality level of the picture.
class QualityManager : public Utils::SceneSingleton<QualityManager> {
public:
    bool disableFogIfLQ = false;

    static bool HqEnabled() { return true; }
    static bool IsAndroidWithRam4GB() { return engine::Device::facts.memoryMb < 4609; }
    static bool IsAndroidWithRam6GB() { return engine::Device::facts.memoryMb < 6913; }
};
