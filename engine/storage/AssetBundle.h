#pragma once
#include <string>
#include <string_view>

#include "engine/core/Asset.h"
#include "engine/core/Ref.h"
#include "engine/core/Task.h"
#include "engine/storage/Bytes.h"

namespace engine {

class BundleLoad;

/// A named file of bytes that is loaded once and found by its name. Its first line is `bundle <name>`.
class AssetBundle : public Asset {
public:
    Bytes bytes;

    static BundleLoad Load(const std::string& path);
    /// Null when no bundle of that name is loaded.
    static AssetBundle* FindLoaded(std::string_view name);
    /// Its name is free again. Without `keepObjects` the bundle itself goes, too.
    void Unload(bool keepObjects);
};

/// A bundle on its way; copies share it. Done on a later frame.
class BundleLoad {
public:
    explicit BundleLoad(Task<Ref<AssetBundle>> task) : task(std::move(task)) {}
    bool IsDone() const { return task.IsDone(); }
    float Progress() const { return IsDone() ? 1 : 0; }
    /// Null when the file is missing or malformed, or a bundle of its name is loaded already.
    AssetBundle* Result() const { return task.Result(); }

private:
    Task<Ref<AssetBundle>> task;
};

}  // namespace engine
