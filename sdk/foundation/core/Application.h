#pragma once
#include "engine/device/Device.h"
#include "engine/storage/Paths.h"

namespace Quorvane::Engine {

/// What the app runs on. Any thread.
class Application {
public:
    static std::string DataPath() { return engine::Paths::Package(); }
    static std::string PersistentDataPath() { return engine::Paths::Persistent(); }
    static std::string TemporaryCachePath() { return engine::Paths::Cache(); }
    static std::string StreamingAssetsPath() { return engine::Paths::Packed(); }
    /// Without pictures.
    static bool IsBatchMode() { return engine::Device::facts.headless; }
};

}  // namespace Quorvane::Engine
