/*
 * Reads bundles from files and keeps the loaded ones in one list, where they are found by name.
 * Loading runs as a task that yields first, then reads the file and adds its bundle to the list.
 * Unloading takes the bundle out of it.
 */
#include "engine/storage/AssetBundle.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "engine/storage/Files.h"

namespace engine {

static Static<std::vector<Ref<AssetBundle>>> loaded;

AssetBundle* AssetBundle::FindLoaded(std::string_view name) {
    for (AssetBundle* bundle : loaded)
        if (bundle && bundle->name == name) return bundle;
    return nullptr;
}

namespace {
/// Null for a file that is no bundle.
AssetBundle* ReadBundle(const Bytes& bytes) {
    constexpr std::string_view start = "bundle ";
    const std::string_view text = ByteView(bytes).AsText();
    const size_t end = text.find('\n');
    // "bundle a" and a line end give the name "a"; with the line end right after the blank the
    // name would be empty, which is refused.
    if (!text.starts_with(start) || end == std::string_view::npos || end == start.size()) return nullptr;
    const std::string_view name = text.substr(start.size(), end - start.size());
    if (AssetBundle::FindLoaded(name)) return nullptr;
    auto* bundle = Make<AssetBundle>();
    bundle->name = name;
    bundle->bytes.assign(bytes.begin() + std::ptrdiff_t(end) + 1, bytes.end());
    loaded.push_back(bundle);
    return bundle;
}

// The path is taken by value, as the task goes on after the caller's string may be gone.
Task<Ref<AssetBundle>> ReadInLaterFrame(std::string path) {
    co_await Yield();
    try {
        if (const auto bytes = Files::TryRead(path)) co_return ReadBundle(*bytes);
    } catch (const FileError&) {
        // A missing file gives null without this entry; other failures of reading are logged and
        // give null, too.
        Log::Failure("bundle");
    }
    co_return nullptr;
}
}  // namespace

BundleLoad AssetBundle::Load(const std::string& path) {
    return BundleLoad(ReadInLaterFrame(path));
}

void AssetBundle::Unload(bool keepObjects) {
    std::erase(loaded.Value(), Ref<AssetBundle>(this));
    if (!keepObjects) Destroy(this);
}

DESCRIBE(AssetBundle, Asset) {
    FIELD(bytes);
}

}  // namespace engine
